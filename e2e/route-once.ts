import type { BrowserContext, Page, Route } from '@playwright/test';

/**
 * Handles the first request to an address and lets later ones through. The route itself stays: one
 * that ends (`times`) while the page is asking for other files can strand those requests.
 */
export async function routeOnce(
  within: Page | BrowserContext,
  address: string,
  handle: (route: Route) => unknown,
): Promise<void> {
  let isUsed = false;
  await within.route(address, (route) => {
    if (isUsed) return route.fallback();
    isUsed = true;
    return handle(route);
  });
}
