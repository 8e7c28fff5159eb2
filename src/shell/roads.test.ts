/*
 * Walks the route tree, loading lazy branches on the way, and compares its pages with those the
 * journey lists in roads or withoutRoad. A page that stands on one side alone fails the test.
 */
import { Route, Routes } from '@angular/router';
import { roads, withoutRoad } from '../../e2e/roads';
import { cabinetRoutes } from './cabinet/cabinet.routes';

/** The addresses of all pages, with the names of their parameters. */
async function pages(among: Routes, above: string): Promise<string[]> {
  const found = await Promise.all(
    among.map(async (route: Route) => {
      const address = route.path ? `${above}/${route.path}` : above;
      const children = route.children ?? ((await route.loadChildren?.()) as Routes | undefined);
      if (children) return pages(children, address);
      // Reached only by a route without children; one that shows no component, such as a redirect,
      // is no page.
      return route.component || route.loadComponent ? [address] : [];
    }),
  );
  return found.flat();
}

describe('the journey along all roads', () => {
  it('knows every page of the cabinet', async () => {
    const main = cabinetRoutes.filter(({ path }) => path !== 'mainpage');
    const known = [...Object.keys(roads), ...withoutRoad];
    expect((await pages(main, '/cabinet')).sort()).toEqual(known.sort());
  });
});
