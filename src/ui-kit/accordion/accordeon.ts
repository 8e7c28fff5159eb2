import {
  Component,
  DestroyRef,
  effect,
  inject,
  input,
  linkedSignal,
  model,
  output,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { tracked } from '@bank/core/reactive/tracked';

/** How long its styles take to open and close the block, in ms. */
const ANIMATION_TIME = 300;

/** A block that opens and closes under a header of its own. */
@Component({
  selector: 'tv-accordeon',
  template: `
    <div
      class="accordeon__header"
      role="button"
      tabindex="0"
      [attr.aria-expanded]="isOpen()"
      (click)="toggle($event)"
      (keydown.enter)="toggleByKey($event)"
      (keydown.space)="toggleByKey($event)"
    >
      <ng-content select="[tv-accordeon-header]" />
    </div>
    <div
      class="accordeon__content"
      [class.accordeon__content_opened]="isOpen()"
      [attr.inert]="isOpen() ? null : ''"
    >
      <div class="accordeon__content-inner">
        <ng-content select="[tv-accordeon-content]" />
      </div>
    </div>
  `,
  styleUrl: './accordeon.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AccordeonComponent {
  /** `OpenedChange` tells the new state after a tap on the header. */
  readonly Opened = model(false);
  /** Opens or closes the block when it changes. */
  readonly State = input<'opened' | 'closed'>('closed');
  /** The block has come to rest, also after its first appearance. */
  readonly OpenedChangeFinished = output<boolean>();
  @tracked accessor AnimationRunning = false;
  /** False locks the block as it is; taps on the header then go on to outer elements. */
  isAllowToggle = true;

  protected readonly isOpen = linkedSignal<{ opened: boolean; state: string }, boolean>({
    source: () => ({ opened: this.Opened(), state: this.State() }),
    computation: ({ opened, state }, former) =>
      former && former.source.state !== state ? state === 'opened' : opened,
  });
  private _rest?: ReturnType<typeof setTimeout>;

  constructor() {
    let time = 0;
    effect(() => {
      const isOpen = this.isOpen();
      untracked(() => this._comeToRest(isOpen, time));
      time = ANIMATION_TIME;
    });
    inject(DestroyRef).onDestroy(() => clearTimeout(this._rest));
  }

  protected toggle(event: Event): void {
    if (!this.isAllowToggle) return;
    event.stopPropagation();
    this.Opened.update((isOpened) => !isOpened);
  }

  protected toggleByKey(event: Event): void {
    // A key pressed in something that stands inside the header is meant for that.
    if (event.target !== event.currentTarget) return;
    event.preventDefault();
    this.toggle(event);
  }

  private _comeToRest(isOpen: boolean, time: number): void {
    clearTimeout(this._rest);
    this.AnimationRunning = true;
    this._rest = setTimeout(() => {
      this.AnimationRunning = false;
      this.OpenedChangeFinished.emit(isOpen);
    }, time);
  }
}
