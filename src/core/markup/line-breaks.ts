/** Line breaks, real ones and those written as \n and \r; a pair counts as one. */
const breaks = /\\r\\n|\\n\\r|\\r|\\n|\r\n|\n\r|\r|\n/g;

/** A message as markup: its line breaks as elements, a written \t as four blanks. */
export function withLineBreaks(text: string, clean: (markup: string) => string): string {
  return clean(text.replaceAll('\\t', '    ').replace(breaks, '\n')).replaceAll('\n', '<br/>');
}
