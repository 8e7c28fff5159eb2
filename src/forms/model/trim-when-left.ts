import { TextControlModel } from './text-control-model';

/** A copied text, or a word that the phone has suggested, brings a blank along which nobody sees. */
export function trimWhenLeft(control: TextControlModel): void {
  control.OnBlur.subscribe(() => trimText(control));
}

/** For a form that the Enter key sends: its client is still in the field. */
export function trimText(control: TextControlModel): void {
  const text = control.CurrentValue ?? '';
  if (text !== text.trim()) control.setValue(text.trim());
}
