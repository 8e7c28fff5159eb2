import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { openerState } from './opener-state';

@Component({ template: '' })
class Page {
  readonly read = openerState<{ id: number }>();
}

it("a page takes each state that is meant for it once, and none of another page's", async () => {
  const paths = ['list', 'form'];
  TestBed.configureTestingModule({
    providers: [provideRouter(paths.map((path) => ({ path, component: Page })))],
  });
  const harness = await RouterTestingHarness.create();
  const open = (url: string, id: number) =>
    TestBed.inject(Router).navigateByUrl(url, { state: { id } });

  await open('/list', 1);
  const { read } = harness.routeDebugElement?.componentInstance as Page;
  expect([read(), read()]).toEqual([{ id: 1 }, {}]);
  await open('/form', 2);
  expect(read()).toEqual({});
  await open('/list?from=form', 3);
  expect([read(), read()]).toEqual([{ id: 3 }, {}]);
});
