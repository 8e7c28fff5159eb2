/*
 * Draws the small widgets with given inputs and checks the text that appears, the route that a tap
 * opens and whether the service or the parent hears of it. Two tables run through the sums and the
 * initials; the last two tests set up a router or a go-back service before they draw.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { Drawn } from '../testing/drawn';
import { BackButtonNavigationComponent } from './back-button-navigation';
import { ContactComponent } from './contact';
import { ItemComponent } from './item';
import { NavItemComponent } from './nav-item';

// Sums get two decimals and the sign of their currency; code 392 shows none here, and a sum of 0
// gives way to the value.
it.each([
  [{ sum: 1500 }, '1 500,00₽'],
  [{ sum: '12.5', currency: '840' }, '12,50$'],
  [{ sum: 7, currency: '392' }, '7,00'],
  [{ sum: 0 }, 'Без комиссии'],
])('lyv-item with %j shows %s', async (inputs, text) => {
  const drawn = await Drawn.of(ItemComponent, { value: 'Без комиссии', ...inputs });
  expect(drawn.texts('.value')).toEqual([text]);
});

it.each([
  [{ name: 'иван петрович сидоров' }, 'ИП'],
  [{ name: 'Иван  Петров' }, 'И'],
  [{ name: 'Иван', initials: 'ооо' }, 'ооо'],
  [{ name: 'Иван', logoType: 'smile' }, ''],
  [{}, ''],
])('the avatar of the contact %j says "%s"', async (inputs, letters) => {
  // The type "phone" is only a default: a case with its own logoType, such as "smile", overrides
  // it and draws no letters.
  const drawn = await Drawn.of(ContactComponent, { logoType: 'phone', ...inputs });
  expect(drawn.texts('.contact__logo')).toEqual([letters]);
});

it('nav-item leads to its route, and runs nothing of its description', async () => {
  // The wildcard route accepts whatever address the tap leads to; without a matching route the
  // navigation would fail.
  TestBed.configureTestingModule({ providers: [provideRouter([{ path: '**', children: [] }])] });
  const drawn = await Drawn.of(NavItemComponent, {
    label: 'Почта',
    description: '<b onclick="steal()">Не подтверждена</b>',
    routerLink: '/settings/mail',
  });
  // The markup of the description is kept, but its handler attribute must be gone.
  expect([drawn.texts('b'), drawn.has('[onclick]')]).toEqual([['Не подтверждена'], false]);
  await drawn.tap('.nav-item');
  expect(TestBed.inject(Router).url).toBe('/settings/mail');
  await drawn.set({ formControl: true });
  expect(drawn.has('.nav-item')).toBe(false);
});

it('the back arrow goes back, or only tells its parent', async () => {
  const heard: string[] = [];
  const back = { goBack: () => heard.push('back') };
  TestBed.configureTestingModule({ providers: [{ provide: GoBackEventService, useValue: back }] });
  const drawn = await Drawn.of(BackButtonNavigationComponent);
  drawn.component.clickArrowBackButton.subscribe(() => heard.push('parent'));
  await drawn.tap('button');
  await drawn.set({ disabled: true });
  await drawn.tap('button');
  // One shared list keeps the order, and a tap that reached both listeners would show up as an
  // extra entry.
  expect(heard).toEqual(['back', 'parent']);
});
