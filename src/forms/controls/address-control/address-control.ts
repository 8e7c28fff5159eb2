import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  linkedSignal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, defaultIfEmpty, map, of, Subject, switchMap, timer } from 'rxjs';
import { DadataService, Suggestions } from '@bank/core/lookups/dadata.service';
import { TvTextAutoSizeDynamicDirective } from '@bank/ui-kit/directives/text-auto-size-dynamic.directive';
import { ControlModel } from '../../model/control-model';
import { observed } from '../../model/observed-control';
import { FormControlComponentBase } from '../../registry/form-control-component-base';
import { ControlField } from '../control-frame/control-field.directive';
import { ControlFrame } from '../control-frame/control-frame';

type Suggestion = Suggestions['suggestions'][number];

const TYPING_PAUSE = 300;

/** An address with suggestions under it. Its value is the typed text, or the whole suggestion picked. */
@Component({
  selector: 'dadata-address-form-control',
  imports: [ControlField, ControlFrame, TvTextAutoSizeDynamicDirective],
  templateUrl: './address-control.html',
  styleUrl: './address-control.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DadataAddressFormControl extends FormControlComponentBase {
  private readonly _dadataService = inject(DadataService);
  /** An empty text closes the list and drops the request under way. */
  private readonly _queries = new Subject<string>();
  private readonly _panel = viewChild<ElementRef<HTMLElement>>('panel');

  protected readonly autocompleteOptions = toSignal(
    this._queries.pipe(switchMap((query) => (query ? this._suggest(query) : of([])))),
    { initialValue: [] },
  );
  /** The suggestion that the arrow keys have come to; -1 is the typed text. */
  protected readonly marked = linkedSignal({
    source: this.autocompleteOptions,
    computation: () => -1,
  });
  protected readonly text = computed(() => {
    const model = this.model();
    return model ? this.displayFn(observed(model.Control).value) : '';
  });

  constructor() {
    super();
    afterRenderEffect(() => {
      const panel = this._panel()?.nativeElement;
      (panel?.children[this.marked()] ?? panel)?.scrollIntoView?.({ block: 'nearest' });
    });
  }

  displayFn(value: Suggestion | string | null | undefined): string {
    return (typeof value === 'string' ? value : value?.value) ?? '';
  }

  protected type(model: ControlModel, text: string): void {
    this._write(model, text);
    this._queries.next(text.trim());
  }

  protected pick(model: ControlModel, suggestion: Suggestion): void {
    if (!model.isLocked) this._write(model, suggestion);
    this._queries.next('');
  }

  protected keyboardInput(model: ControlModel, event: KeyboardEvent): void {
    const options = this.autocompleteOptions();
    const marked = this.marked();
    // An address is one line, however it wraps.
    if (event.key === 'Enter') event.preventDefault();
    if (!options.length) return;
    switch (event.key) {
      case 'ArrowDown':
        this.marked.set(Math.min(marked + 1, options.length - 1));
        break;
      case 'ArrowUp':
        this.marked.set(Math.max(marked - 1, -1));
        break;
      case 'Enter':
      case 'Escape':
        if (event.key === 'Enter' && marked >= 0) this.pick(model, options[marked]);
        else this._queries.next('');
        break;
      default:
        return;
    }
    event.preventDefault();
  }

  protected override onblur(): void {
    super.onblur();
    this._queries.next('');
  }

  private _write(model: ControlModel, value: Suggestion | string): void {
    model.Control.markAsDirty();
    model.Control.setValue(value);
  }

  /** Without suggestions the client simply types on; the next letter asks again. */
  private _suggest(query: string) {
    return timer(TYPING_PAUSE).pipe(
      switchMap(() => this._dadataService.getData(query, 'address')),
      map(({ suggestions }) => suggestions),
      catchError(() => of([])),
      defaultIfEmpty([]),
    );
  }
}
