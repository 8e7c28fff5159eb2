/** An answer of a confirmation dialog. */
export class ButtonModel {
  /** Runs when the answer is tapped; the dialog reports its answer in no other way. */
  onClick: () => void = () => {};

  constructor(public title: string) {}
}
