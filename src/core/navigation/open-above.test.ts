import { provideLocationMocks } from '@angular/common/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { ABOVE, openAboveOthers } from './open-above';
import { RoutingState } from './routing-state';

describe('a page that opens above all others', () => {
  beforeEach(() => {
    const children = ['main', 'payment', 'form'].map((path) => ({ path, children: [] }));
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          {
            path: 'cabinet',
            canActivateChild: [openAboveOthers],
            children: [{ path: '', pathMatch: 'full', redirectTo: 'main' }, ...children],
          },
        ]),
        provideLocationMocks(),
      ],
    });
    TestBed.inject(RoutingState).loadRouting();
  });

  it.each<[left: string[], address: string, history: string[]]>([
    [['main'], '/cabinet/payment', ['main', 'payment']],
    [['main', 'form'], '/cabinet/main?x=1', ['main', 'form', 'main;visit=2?x=1']],
    [['main', 'form'], '/cabinet', ['main', 'form', 'main;visit=2']],
    [['main', 'payment'], '/cabinet/payment?x=1', ['main', 'payment?x=1']],
    [['main', 'form', 'main;visit=2'], '/cabinet', ['main', 'form', 'main;visit=2']],
    [
      ['main', 'form', 'main;visit=2', 'payment'],
      '/cabinet/main',
      ['main', 'form', 'main;visit=2', 'payment', 'main;visit=3'],
    ],
  ])('leaves %j as it is when a message leads to %s', async (left, address, history) => {
    const router = TestBed.inject(Router);
    for (const page of left) await router.navigateByUrl(`/cabinet/${page}`);
    await router.navigateByUrl(address, { info: ABOVE });
    const visited = TestBed.inject(RoutingState).getHistory();
    expect(visited).toEqual(history.map((page) => `/cabinet/${page}`));
  });
});
