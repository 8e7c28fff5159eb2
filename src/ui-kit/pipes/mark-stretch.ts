import { escapeMarkup } from '@bank/core/markup/escape';

/** Markup of a text with the stretch from `start` up to `end` inside a `mark`; without one for a start below 0. */
export function markStretch(text: string, start: number, end: number): string {
  if (start < 0) return escapeMarkup(text);
  const [before, match, after] = [text.slice(0, start), text.slice(start, end), text.slice(end)];
  return `${escapeMarkup(before)}<mark>${escapeMarkup(match)}</mark>${escapeMarkup(after)}`;
}
