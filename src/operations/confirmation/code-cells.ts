import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  input,
  output,
  viewChildren,
  ViewEncapsulation,
} from '@angular/core';

/**
 * A code as one field a digit, filled from the left without gaps. A whole code that is pasted or
 * offered by the keyboard lands in one field and is spread over all of them.
 */
@Component({
  selector: 'code-cells',
  template: `
    @for (digit of digits(); track $index) {
      <input
        #cell
        class="code-cells__cell"
        inputmode="numeric"
        enterkeyhint="done"
        [class.code-cells__cell_filled]="digit && !wrong()"
        [attr.autocomplete]="$first ? 'one-time-code' : 'off'"
        [attr.aria-label]="'Цифра ' + ($index + 1) + ' из ' + length()"
        [attr.aria-invalid]="wrong() || null"
        [value]="digit"
        [readOnly]="readonly()"
        (focus)="cell.select()"
        (click)="focusCell($index)"
        (input)="typed($index, $event)"
        (keydown.backspace)="eraseBefore($index, $event)"
        (keydown.arrowleft)="focusCell($index - 1); $event.preventDefault()"
        (keydown.arrowright)="focusCell($index + 1); $event.preventDefault()"
      />
    }
  `,
  styleUrl: './code-cells.scss',
  encapsulation: ViewEncapsulation.None,
  host: { role: 'group', 'aria-label': 'Код', '[class.code-cells_wrong]': 'wrong()' },
})
export class CodeCells {
  readonly length = input.required<number>();
  readonly code = input.required<string>();
  readonly readonly = input(false);
  readonly wrong = input(false);
  readonly codeChange = output<string>();

  protected readonly digits = computed(() =>
    Array.from({ length: this.length() }, (_, index) => this.code()[index] ?? ''),
  );
  private readonly _refs = viewChildren<ElementRef<HTMLInputElement>>('cell');
  private readonly _cells = computed(() => this._refs().map((ref) => ref.nativeElement));

  constructor() {
    afterNextRender(() => this.focus());
  }

  /** Goes to the first empty field. On a very low screen the keyboard would cover the whole dialog. */
  focus(): void {
    const isRoomy = !screen.availHeight || screen.availHeight > 360;
    if (isRoomy && !this.readonly() && this._shown().length < this.length()) {
      this.focusCell(this.length() - 1);
    }
  }

  /** The field itself, or the first empty one before it. */
  protected focusCell(index: number): void {
    const cell = this._cells()[Math.min(index, this._shown().length)];
    cell?.focus({ preventScroll: true });
    cell?.select();
  }

  protected typed(index: number, event: Event): void {
    const cell = this._cells()[index];
    const { data, inputType } = event as Partial<InputEvent>;
    const entered = (inputType === 'insertText' && data ? data : cell.value).replace(/\D/g, '');
    const code = this._shown(index);
    if (entered.length >= this.length()) return this._write(entered, this.length());
    // Something that is no digit leaves the field as it was.
    if (!entered && cell.value) return this._write(this.code(), index);
    const before = code.slice(0, index) + entered;
    this._write(before + code.slice(index + Math.max(0, entered.length - 1)), before.length);
  }

  protected eraseBefore(index: number, event: Event): void {
    if (this.readonly() || !index || this._cells()[index].value) return;
    event.preventDefault();
    this._write(this._shown().slice(0, -1), index - 1);
  }

  /** What the fields hold. Keys may come faster than the view is drawn, so `code` may be behind. */
  private _shown(without?: number): string {
    return this._cells()
      .map((cell, index) => (index === without ? '' : cell.value))
      .join('');
  }

  private _write(digits: string, nextIndex: number): void {
    const code = digits.slice(0, this.length());
    const cells = this._cells();
    cells.forEach((cell, index) => (cell.value = code[index] ?? ''));
    this.focusCell(Math.min(nextIndex, cells.length - 1));
    // A phone's keyboard makes way for the button; a real one is still needed for Enter.
    if (nextIndex >= cells.length && window.matchMedia?.('(pointer: coarse)').matches) {
      cells.at(-1)?.blur();
    }
    this.codeChange.emit(code);
  }
}
