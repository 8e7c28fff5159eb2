import { newGuid } from '@bank/core/utils/values';

/** Tells screen readers a frame's name: its own title, else its text, or that of its list or calendar. */
export function nameByTitle(panel: HTMLElement): void {
  const title = panel.querySelector('h1, h2, h3, .modal__message, [class*=modal__text]');
  if (title) {
    title.id ||= `title-${newGuid()}`;
    panel.setAttribute('aria-labelledby', title.id);
    panel.removeAttribute('aria-label');
  } else {
    panel.removeAttribute('aria-labelledby');
    const content = panel.querySelector('[role="listbox"][aria-label], .calendar[aria-label]');
    panel.setAttribute('aria-label', content?.getAttribute('aria-label') || 'Окно');
  }
}
