const breaks = /(?:\r\n|\n\r|\r|\n)|(?:\\r\\n|\\n\\r|\\r|\\n)/g;

/** Turns line breaks into markup, also those that arrive as a backslash and a letter; such a tab becomes four blanks. */
export function breakLines(text: string): string {
  return text.replaceAll('\\t', '    ').replace(breaks, '<br/>');
}
