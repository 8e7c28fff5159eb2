/*
 * Checks in one pass how taps on links and the Enter key reach the device services, which are
 * replaced by mocks. The paragraph takes its address from the tapped anchor, while the button
 * brings its own and names another target.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { InAppBrowser } from '@bank/device/in-app-browser';
import { Keyboard } from '@bank/device/keyboard';
import { InAppBrowserDirective } from './in-app-browser.directive';
import { TabOnGoDirective } from './tab-on-go.directive';

@Component({
  imports: [InAppBrowserDirective, TabOnGoDirective],
  template: `
    <p inAppBrowser>
      Я ознакомлен с <a href="https://bank.example/rates"><b>тарифами</b></a>
    </p>
    <button inAppBrowser="https://bank.example/rules" regime="pureUrl" target="_blank">
      <i>Правила</i>
    </button>
    <input tabOnGo />
  `,
})
class Screen {}

it('hands links to the browser and puts the keyboard away', async () => {
  const open = vi.fn();
  const hide = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: InAppBrowser, useValue: { open } },
      { provide: Keyboard, useValue: { hide } },
    ],
  });
  const fixture = TestBed.createComponent(Screen);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  document.body.append(page);
  // A selector that finds nothing gives true and so fails the expectation of false below.
  const tap = (selector: string): boolean =>
    page
      .querySelector(selector)
      ?.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true })) ?? true;

  // The page itself never follows a link, also where nothing opens.
  expect([tap('b'), tap('a'), tap('i')]).toEqual([false, false, false]);
  // Three taps open two addresses: the first hits the `b` inside the anchor, and the event's
  // target is then no anchor, so there is no address to open.
  expect(open.mock.calls).toEqual([
    ['https://bank.example/rates', '_system'],
    ['https://bank.example/rules', '_blank'],
  ]);

  // The field can take the focus because the page was attached to the document above.
  const field = page.querySelector('input');
  field?.focus();
  field?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  expect(document.activeElement).not.toBe(field);
  expect(hide).toHaveBeenCalledTimes(1);
  page.remove();
});
