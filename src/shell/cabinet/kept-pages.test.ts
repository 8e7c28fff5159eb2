// The toolkit's queue stalls for good on a frame that another file's fake timers have swallowed.
// Options of its own give this file a worker of its own.
// @vitest-environment-options { "url": "http://localhost:3001" }
import { provideLocationMocks } from '@angular/common/testing';
import { Component, DestroyRef, inject } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { ActivatedRoute, provideRouter, Router, RouteReuseStrategy } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { NavController } from '@ionic/angular/nav-controller';
import { ABOVE } from '@bank/core/navigation/open-above';
import { steerPageStack } from '../root/page-stack';
import { CabinetLayoutTabService, CabinetTab } from './cabinet-layout-tab.service';
import { KeptPagesDirective } from './kept-pages.directive';

/** The pages that are alive, each named by its path and by how often one was built there. */
let alive: string[];
let built: string[];
/** The path of the page that was told last that the client sees it. */
let entered: string | undefined;

@Component({ template: '' })
class Page {
  private readonly _path = inject(ActivatedRoute).routeConfig?.path ?? '';
  readonly isBegun = this._path === 'begun';

  constructor() {
    built.push(this._path);
    const name = `${this._path}#${built.filter((other) => other === this._path).length}`;
    alive.push(name);
    inject(DestroyRef).onDestroy(() => {
      alive.splice(alive.indexOf(name), 1);
      if (this._path === 'broken') throw new Error('of a page at its end');
    });
  }

  ionViewDidEnter(): void {
    entered = this._path;
  }
}

@Component({
  selector: 'test-cabinet',
  imports: [IonRouterOutlet, KeptPagesDirective],
  template: '<ion-router-outlet keptPages [animated]="false" [swipeGesture]="true" />',
})
class Cabinet {}

@Component({
  selector: 'test-root',
  imports: [IonRouterOutlet],
  template: '<ion-router-outlet [animated]="false" />',
})
class Root {
  constructor() {
    steerPageStack();
  }
}

async function start(address: string): Promise<ComponentFixture<Root>> {
  [alive, built] = [[], []];
  const pages = (...paths: string[]) => paths.map((path) => ({ path, component: Page }));
  const framed = pages(
    'main',
    'payment',
    'payment/help',
    'transfer',
    'transfer/form',
    'begun',
    'broken',
  );
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        ...pages('login'),
        {
          path: 'cabinet',
          children: [{ path: '', component: Cabinet, children: framed }, ...pages('search')],
        },
      ]),
      provideLocationMocks(),
      { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    ],
  });
  const fixture = TestBed.createComponent(Root);
  await TestBed.inject(Router).navigateByUrl(address);
  await fixture.whenStable();
  return fixture;
}

describe('the pages of the cabinet', () => {
  const step = {
    open: (url: string) => TestBed.inject(Router).navigateByUrl(url),
    cover: (url: string) => TestBed.inject(Router).navigateByUrl(url, { info: ABOVE }),
    back: (url: string) => TestBed.inject(NavController).navigateBack(url, { replaceUrl: true }),
    root: (url: string) => TestBed.inject(NavController).navigateRoot(url),
    tab: (tab: string) =>
      TestBed.inject(CabinetLayoutTabService).changeActiveTab(tab as CabinetTab),
  };

  // prettier-ignore
  it.each<[string, string[], string[]]>([
    ['keep a form beneath a page of another area', ['open /cabinet/transfer/form', 'open /cabinet/payment/help', 'back /cabinet/transfer/form'], ['main#1', 'transfer/form#1']],
    ['open a form empty after it was left by a step back', ['open /cabinet/transfer/form', 'back /cabinet/main', 'open /cabinet/transfer/form'], ['main#1', 'transfer/form#2']],
    ['keep a long form that the client has begun over a step back', ['open /cabinet/begun', 'back /cabinet/main', 'open /cabinet/begun'], ['main#1', 'begun#1']],
    ['keep a form that a message has covered, whichever way the client goes on', ['open /cabinet/transfer/form', 'cover /cabinet/payment', 'tab main', 'open /cabinet/transfer/form'], ['main#1', 'transfer/form#1', 'payment#1']],
    ['end a finished flow, but no tab', ['tab payment', 'open /cabinet/transfer/form', 'root /cabinet/main'], ['main#1', 'payment#1']],
    ['put a tab that is opened from a form above it', ['tab payment', 'open /cabinet/transfer/form', 'open /cabinet/main', 'back /cabinet/transfer/form'], ['main#1', 'payment#1', 'transfer/form#1']],
    ['keep a page left through the bar until it has been shown and left again', ['open /cabinet/transfer', 'tab payment', 'back /cabinet/transfer', 'back /cabinet/main'], ['main#1', 'payment#1']],
    ['are stacked as usual after a navigation that changed no page', ['open /cabinet/transfer/form', 'root /cabinet/transfer/form', 'open /cabinet/payment/help'], ['main#1', 'transfer/form#1', 'payment/help#1']],
    ['live on beneath a page outside the frame', ['open /cabinet/transfer/form', 'open /cabinet/search', 'back /cabinet/transfer/form'], ['main#1', 'transfer/form#1']],
    ['end as usual after one of them has thrown at its end', ['open /cabinet/broken', 'back /cabinet/main', 'open /cabinet/transfer', 'back /cabinet/main'], ['main#1']],
    ['all end when the cabinet is left in any way', ['tab payment', 'open /cabinet/transfer/form', 'open /login', 'open /cabinet/main'], ['main#2']],
  ])('%s', async (_what, steps, expected) => {
    const fixture = await start('/cabinet/main');
    for (const [how, target] of steps.map((one) => one.split(' '))) {
      await step[how as keyof typeof step](target);
      await fixture.whenStable();
      // The outlet clears up in the frame after a transition.
      for (let frame = 0; frame < 4; frame++) await new Promise(requestAnimationFrame);
    }
    await vi.waitFor(() => expect(alive).toEqual(expected));
  });
  const outletOf = (fixture: ComponentFixture<Root>) =>
    (fixture.nativeElement as Element).querySelector('[keptPages]') as HTMLIonRouterOutletElement;

  it('change one after the other, however quickly the client goes on', async () => {
    const outlet = outletOf(await start('/cabinet/main'));
    const commit = outlet.commit.bind(outlet);
    const running: number[] = [0];
    outlet.commit = async (...change) => {
      running.push(running.at(-1)! + 1);
      const done = await commit(...change);
      running.push(running.at(-1)! - 1);
      return done;
    };
    for (const url of ['transfer', 'payment', 'transfer/form', 'payment/help'])
      await step.open(`/cabinet/${url}`);
    await vi.waitFor(() => expect(running).toEqual([0, 1, 0, 1, 0, 1, 0, 1, 0]));
  });

  it.each(['before', 'after'])(
    'show the tab that is tapped just %s a swipe back has come to its end',
    async (when) => {
      const { swipeHandler } = outletOf(await start('/cabinet/main'));
      await step.open('/cabinet/transfer');
      await step.open('/cabinet/transfer/form');
      await vi.waitFor(() => expect(swipeHandler!.canStart()).toBe(true));
      swipeHandler!.onStart();
      if (when === 'before') await step.tab('payment');
      await vi.waitFor(() => expect(entered).toBe(when === 'before' ? 'payment' : 'transfer'));
      swipeHandler!.onEnd(true);
      if (when === 'after') await step.tab('payment');
      await vi.waitFor(() => expect(entered).toBe('payment'));
      await step.open('/cabinet/payment/help');
      await vi.waitFor(() => expect(entered).toBe('payment/help'));
    },
  );
});
