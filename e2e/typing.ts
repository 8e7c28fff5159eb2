import type { Locator } from '@playwright/test';

/** The text of a field with its caret as "|". */
export const shown = (field: Locator): Promise<string> =>
  field.evaluate((element: HTMLInputElement) => {
    const { value, selectionStart } = element;
    return `${value.slice(0, selectionStart ?? 0)}|${value.slice(selectionStart ?? 0)}`;
  });

/** Pastes a text over all that stands in a field. */
export async function paste(field: Locator, text: string): Promise<void> {
  const page = field.page();
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await page.evaluate((copied) => navigator.clipboard.writeText(copied), text);
  await field.press('ControlOrMeta+a');
  await field.press('ControlOrMeta+v');
}

/** Fills a field as the browser's memory does: without the focus and without keys. */
export function autofill(field: Locator, text: string): Promise<void> {
  return field.evaluate((element: HTMLInputElement, value) => {
    element.value = value;
    element.dispatchEvent(new Event('input', { bubbles: true }));
  }, text);
}
