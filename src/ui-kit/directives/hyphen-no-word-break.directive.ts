/*
 * Once, after the first render in a browser, splits the element's text at its spaces and puts each
 * word with a hyphen into a span that doesn't wrap; the text has to be final by then.
 */
import { afterNextRender, Directive, ElementRef, inject } from '@angular/core';
import { log } from '@bank/core/diagnostics/log';

/** Keeps words with a hyphen on one line. For elements that hold nothing but a text. */
@Directive({ selector: '[hyphenNoWordBreak]' })
export class HyphenNoWordBreakDirective {
  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      if (host.childNodes.length !== 1 || !(host.firstChild instanceof Text)) {
        log('Директива предназначена для единственного дочернего текстового элемента');
        return;
      }
      const words = host.firstChild.data.split(' ');
      // 'a b-c' becomes 'a', a space and a span with 'b-c': a space goes before each word but the
      // first, so the text reads as before.
      host.replaceChildren(
        ...words.flatMap((word, index) => [
          index ? ' ' : '',
          word.includes('-') ? whole(word) : word,
        ]),
      );
    });
  }
}

function whole(word: string): HTMLElement {
  const span = document.createElement('span');
  span.style.whiteSpace = 'nowrap';
  span.textContent = word;
  return span;
}
