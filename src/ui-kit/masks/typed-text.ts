/** A field's text and the place of its caret. */
export interface TypedText {
  text: string;
  caret: number;
}

/**
 * What a client has made of a number whose signs come by themselves. Who deletes nothing but those
 * means the digit next to them: if it stayed, the next one typed would push the others on, and a
 * friend's phone become a stranger's.
 */
export function readEdit(event: Event, before: string, signs = /^[ ().-]+$/): TypedText {
  const { value, selectionEnd } = event.target as HTMLInputElement;
  const caret = selectionEnd ?? value.length;
  const [head, tail] = [value.slice(0, caret), value.slice(caret)];
  const deleted = before.slice(caret, before.length - tail.length);
  if (!signs.test(deleted) || before !== head + deleted + tail) return { text: value, caret };

  if (/Forward$/.test((event as InputEvent).inputType)) {
    return { text: head + tail.replace(/^[ ().-]*\d/, ''), caret };
  }
  // The 7 of "+7" has come by itself, too.
  const left = head.replace(/(?<!\+)\d[ ().-]*$/, '');
  return { text: left + tail, caret: left.length };
}

/**
 * By itself a double click, or a long press on a phone, takes one group of a number's digits. The
 * next number, typed into that, would be a stranger's, and 1 522 typed over by 1000 be 11 000. What
 * a mouse opens its menu for was selected before.
 */
export function selectWhole(event: Event): void {
  const field = event.target as HTMLInputElement;
  const isMouseMenu = (event as PointerEvent).pointerType === 'mouse';
  if (!isMouseMenu && field.selectionStart !== field.selectionEnd) field.select();
}
