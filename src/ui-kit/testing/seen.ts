/** An element's text as a client reads it: every run of blanks is one. */
export function plainText(element: Element): string {
  return (element.textContent ?? '').replace(/\s+/g, ' ').trim();
}

/** For tests: what a client sees of an element. Every stage reads its screen this way. */
export abstract class Seen {
  protected abstract get root(): HTMLElement;

  /** Everything that it says. */
  get text(): string {
    return plainText(this.root);
  }

  /** The names of the icons that it shows. */
  get icons(): string[] {
    return this.all('use').map((use) => use.getAttribute('xlink:href')?.split('#')[1] ?? '');
  }

  all<Found extends HTMLElement = HTMLElement>(selector: string): Found[] {
    return [...this.root.querySelectorAll<Found>(selector)];
  }

  has(selector: string): boolean {
    return this.all(selector).length > 0;
  }

  texts(selector: string): string[] {
    return this.all(selector).map(plainText);
  }

  /** The first button of exactly this name. */
  button(name: string): HTMLButtonElement | undefined {
    return this.all<HTMLButtonElement>('button').find(
      (button) => (button.getAttribute('aria-label') ?? plainText(button)) === name,
    );
  }
}
