import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalService } from '@bank/core/modal/modal.service';
import { goingOn } from './section-navigation';

@Component({ template: '' })
class Page {
  readonly goOn = goingOn();
}

it('tells a client who has gone elsewhere, and lets the page go on once they are back', async () => {
  const showSuccess = vi.fn();
  TestBed.configureTestingModule({
    providers: [{ provide: ModalService, useValue: { showSuccess } }],
  });
  const { componentInstance: page, nativeElement, whenStable } = open();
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

function open() {
  const fixture = TestBed.createComponent(Page);
  const nativeElement = fixture.nativeElement as HTMLElement;
  return {
    componentInstance: fixture.componentInstance,
    nativeElement,
    whenStable: () => fixture.whenStable(),
  };
}
