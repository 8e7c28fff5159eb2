import {
  booleanAttribute,
  Component,
  computed,
  input,
  linkedSignal,
  OnInit,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { SvgComponent } from '../icon/svg';
import { oneOf } from '../one-of';

export enum ButtonType {
  Primary = 'primary',
  Secondary = 'secondary',
  Link = 'link',
}

export enum ButtonSize {
  XL = 'xl',
  L = 'l',
  M = 'm',
  S = 's',
  XS = 'xs',
}

export enum IconPosition {
  Null = '',
  Right = 'right',
  Left = 'left',
  Center = 'center',
}

/** What a button says and what its tap delivers. */
export interface UiButtonModel {
  Title: string;
  Action?: unknown;
}

export interface UiButtonIcon {
  /** A name of the icon table. */
  iconName: string;
  iconPosition: `${IconPosition}`;
}

/** The application's push button. */
@Component({
  selector: 'tv-ui-button, [tv-ui-button]',
  imports: [SvgComponent],
  templateUrl: './button.html',
  styleUrl: './button.scss',
  encapsulation: ViewEncapsulation.None,
})
export class UiButtonComponent implements OnInit {
  readonly type = input(ButtonType.Primary, { transform: oneOf(Object.values(ButtonType)) });
  readonly size = input(ButtonSize.M, { transform: oneOf(Object.values(ButtonSize)) });
  /** Without a model the button shows the content put into it. */
  readonly model = input<UiButtonModel | null>();
  readonly enabled = input(true, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });
  readonly icon = input<UiButtonIcon | null>();
  readonly withoutText = input(false, { transform: booleanAttribute });
  /** For a button on a coloured ground. */
  readonly inversion = input(false, { transform: booleanAttribute });
  readonly cssClass = input('');
  /** Every button fills its container; screens may still say so. */
  readonly fullSize = input(false, { transform: booleanAttribute });

  /** A tap, with the model's action. */
  readonly onClick = output<unknown>();

  /** A button created loading stays disabled until `enabled` is set anew. */
  protected readonly isEnabled = linkedSignal(() => this.enabled());
  private _fixedClasses = '';

  protected readonly classes = computed(() => {
    const type = `ui-btn-${this.type()}`;
    return `ui-btn ${type} ${type}_${this.size()} ${this._fixedClasses} ${this.cssClass()}`;
  });
  protected readonly iconPosition = computed(() => this.icon()?.iconPosition);
  protected readonly iconPath = computed(() => `sprite.svg#${this.icon()?.iconName}`);

  ngOnInit(): void {
    const type = `ui-btn-${this.type()}`;
    const position = this.iconPosition();
    this._fixedClasses =
      (this.loading() ? `${type}_with-loader ` : '') + (position ? `${type}_icon-${position}` : '');
    if (this.loading()) this.isEnabled.set(false);
  }

  protected buttonClick(): void {
    this.onClick.emit(this.model()?.Action);
  }
}
