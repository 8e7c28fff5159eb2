import { Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AccordeonComponent } from './accordeon';

@Component({
  imports: [AccordeonComponent],
  template: `
    <tv-accordeon [(Opened)]="isOpened" (OpenedChangeFinished)="finished($event)">
      <b tv-accordeon-header>Лимиты</b>
      <p tv-accordeon-content>Снятие наличных</p>
    </tv-accordeon>
  `,
})
class Screen {
  readonly isOpened = signal(true);
  readonly finished = vi.fn();
  readonly accordeon = viewChild.required(AccordeonComponent);
}

it('opens and closes by a tap or a key on its header, unless it is locked', async () => {
  const fixture = TestBed.createComponent(Screen);
  await fixture.whenStable();
  const { isOpened, finished, accordeon } = fixture.componentInstance;
  const header: HTMLElement = fixture.nativeElement.querySelector('[role=button]');
  const isShown = (): boolean =>
    !fixture.nativeElement.querySelector('.accordeon__content').hasAttribute('inert');
  expect(isShown()).toBe(true);
  await vi.waitFor(() => expect(finished.mock.calls).toEqual([[true]]));

  fixture.nativeElement.querySelector('b').click();
  await fixture.whenStable();
  expect([isOpened(), isShown(), accordeon().AnimationRunning]).toEqual([false, false, true]);
  await vi.waitFor(() => expect(finished).toHaveBeenLastCalledWith(false));
  expect(accordeon().AnimationRunning).toBe(false);

  header.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  await fixture.whenStable();
  expect([isOpened(), isShown()]).toEqual([true, true]);

  accordeon().isAllowToggle = false;
  header.click();
  expect(isOpened()).toBe(true);
});
