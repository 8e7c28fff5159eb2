import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { ModalService } from '../modal/modal.service';
import { goingOn } from './going-on';

@Component({ template: '' })
class Page {
  readonly goOn = goingOn();
}

it('tells a client who has gone elsewhere, and lets the page go on once they are back', async () => {
  const { showSuccess, page, nativeElement, whenStable } = open();
  const goOn = vi.fn();
  nativeElement.dispatchEvent(new Event('ionViewDidLeave'));
  page.goOn(goOn, 'Готово');
  await whenStable();
  expect(showSuccess).toHaveBeenCalledExactlyOnceWith('Готово');
  expect(goOn).not.toHaveBeenCalled();
  nativeElement.dispatchEvent(new Event('ionViewWillEnter'));
  await whenStable();
  expect(goOn).toHaveBeenCalledOnce();
  page.goOn(goOn, 'Готово');
  expect(goOn).toHaveBeenCalledTimes(2);
  expect(showSuccess).toHaveBeenCalledOnce();
});

it('fetches nobody back whose next page is just coming in', async () => {
  const { showSuccess, page, nativeElement, whenStable } = open();
  const router = TestBed.inject(Router);
  const goOn = vi.fn();
  await router.navigateByUrl('/elsewhere');
  page.goOn(goOn, 'Готово');
  await whenStable();
  expect(showSuccess).toHaveBeenCalledExactlyOnceWith('Готово');
  expect(goOn).not.toHaveBeenCalled();

  nativeElement.dispatchEvent(new Event('ionViewDidLeave'));
  await router.navigateByUrl('/');
  nativeElement.dispatchEvent(new Event('ionViewWillEnter'));
  await whenStable();
  expect(goOn).toHaveBeenCalledOnce();
});

it('leaves a client alone whose next page is still loading, and goes on when that fails', async () => {
  const { showSuccess, page, whenStable, loading } = open();
  const goOn = vi.fn();
  const way = TestBed.inject(Router).navigateByUrl('/far');
  page.goOn(goOn, 'Готово');
  expect(showSuccess).toHaveBeenCalledOnce();
  expect(goOn).not.toHaveBeenCalled();

  loading.error(new Error('No connection'));
  await expect(way).rejects.toThrow();
  await whenStable();
  expect(goOn).toHaveBeenCalledOnce();
});

function open() {
  const showSuccess = vi.fn();
  const loading = new Subject<never>();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'far', loadChildren: () => loading },
        { path: '**', children: [] },
      ]),
      { provide: ModalService, useValue: { showSuccess } },
    ],
  });
  const fixture = TestBed.createComponent(Page);
  return {
    showSuccess,
    loading,
    page: fixture.componentInstance,
    nativeElement: fixture.nativeElement as HTMLElement,
    whenStable: () => fixture.whenStable(),
  };
}
