/*
 * Builds lazy locators for the tests: string names of buttons and headings must match exactly,
 * text may match in part, and `text` and `shown` skip hidden elements.
 */
import type { Locator, Page } from '@playwright/test';

export const button = (within: Page | Locator, name: string | RegExp) =>
  within.getByRole('button', { name, exact: true });

export const heading = (page: Page, name: string) =>
  page.getByRole('heading', { name, exact: true });

export const text = (page: Page, words: string | RegExp) =>
  page.getByText(words).filter({ visible: true });

/** What the client sees of these elements. */
export const shown = (within: Page | Locator, selector: string) =>
  within.locator(selector).filter({ visible: true });
