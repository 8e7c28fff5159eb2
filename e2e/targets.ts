import type { Page } from '@playwright/test';

/** What can be tapped on the page or the dialog that lies on top. */
export interface Target {
  /** Its `data-walk` attribute, for this moment alone. */
  id: string;
  /** What a screen reader says, with "#" for every number. */
  name: string;
  /** Rows of one kind look the same here. */
  kind: string;
}

/** The one of this name, or else the first whose name begins so. */
export function named(name: string, targets: readonly Target[]): Target | undefined {
  return (
    targets.find((one) => one.name === name) ?? targets.find((one) => one.name.startsWith(name))
  );
}

const TAPPED =
  'a[href], button, [role=button], [role=link], [role=tab], [role=checkbox], [role=switch], [role=radio], .ion-activatable, summary';
/** With the fields of a form and what they offer. */
export const TAPPED_OR_FILLED = `${TAPPED}, input, textarea, [role=combobox], [role=option]`;

export function targetsOn(page: Pick<Page, 'evaluate'>, kinds = TAPPED): Promise<Target[]> {
  return page.evaluate((selector) => {
    const visible = (one: Element) =>
      one.checkVisibility({ visibilityProperty: true, opacityProperty: true }) &&
      one.getBoundingClientRect().width > 0;
    // What is held still, such as a card on its way, takes no taps: a browser that insists would push it along.
    const takesTaps = (one: Element) => getComputedStyle(one).pointerEvents !== 'none';
    const dialogs = [
      ...document.querySelectorAll('[role=dialog], [role=alertdialog], ion-modal, ion-popover'),
    ].filter(visible);
    const pages = [
      ...document.querySelectorAll('.ion-page:not(.ion-page-hidden):not([aria-hidden])'),
    ].filter(visible);
    const root = dialogs.at(-1) ?? pages.at(-1) ?? document.body;
    for (const old of document.querySelectorAll('[data-walk]')) old.removeAttribute('data-walk');
    return [...root.querySelectorAll<HTMLElement>(selector)]
      .filter(
        (one) =>
          visible(one) &&
          takesTaps(one) &&
          !one.matches(':disabled, [aria-disabled=true], [aria-hidden=true] *'),
      )
      .map((one, index) => {
        const id = `${index}`;
        one.dataset['walk'] = id;
        const label = (one as HTMLInputElement).labels?.[0];
        const name = (one.getAttribute('aria-label') ?? (label ?? one).textContent).trim();
        let owner: Element | null = one;
        while (owner && !owner.localName.includes('-')) owner = owner.parentElement;
        return {
          id,
          name: name.replace(/\s+/g, ' ').replace(/\d+/g, '#').slice(0, 50),
          kind: `${owner?.localName} ${one.localName}.${one.classList[0] ?? ''}`,
        };
      });
  }, kinds);
}
