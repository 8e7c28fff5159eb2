/** The kit's settings, one set for the application. */
export class UiKitOptions {
  static readonly Instance = new UiKitOptions();

  /** In px. */
  ShiftForScrollToFirstInvalidField = 0;

  setOptions(options?: { shiftForScrollToFirstInvalidField?: number }): void {
    const shift = options?.shiftForScrollToFirstInvalidField;
    if (typeof shift === 'number') this.ShiftForScrollToFirstInvalidField = shift;
  }
}
