import type { BrowserContext } from '@playwright/test';
import { iconTable } from '../scripts/sprite.ts';

/** Turns an icon without a drawing, whose name only a run can tell, into an error in the console. */
export async function reportMissingIcons(context: BrowserContext): Promise<void> {
  await context.addInitScript(`{
    const known = new Set(${JSON.stringify(Object.keys(iconTable()))});
    const icons = document.getElementsByTagName('use');
    new MutationObserver(() => {
      for (const icon of icons) {
        const name = icon.href.baseVal.split('sprite.svg#')[1];
        if (name === undefined || known.has(name)) continue;
        known.add(name);
        console.error('The icon "' + name + '" has no drawing');
      }
    }).observe(document, { childList: true, subtree: true, attributeFilter: ['href'] });
  }`);
}
