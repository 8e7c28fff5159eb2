/*
 * Draws the three alert components and checks their looks, icons, parts and closing. The table
 * creates them directly with inputs; the small host components serve the cases that need projected
 * content, such as a title or an aside.
 */
import { Component, input, Type } from '@angular/core';
import { Drawn } from '../testing/drawn';
import { AlertComponent } from './alert';
import { AlertAccordionComponent } from './alert-accordion';
import { AlertProductComponent } from './alert-product';

@Component({
  imports: [AlertComponent],
  template: `
    <tv-alert withClose [disabledParts]="off()" (closeAlert)="closed($event)">
      <b alert-header>Долг </b><span>Погасите </span><i alert-aside>600 ₽</i>
    </tv-alert>
  `,
})
class Notice {
  /**
   * Names of the parts to switch off; with the empty list both the title and the aside are drawn.
   */
  readonly off = input<string[]>([]);
  readonly closed = vi.fn();
}

@Component({
  selector: 'app-folded',
  imports: [AlertAccordionComponent],
  template: `<tv-alert-accordion><b alert-header>Условия</b> Ставка</tv-alert-accordion>`,
})
class Folded {}

// Each row gives the component, its type, a selector for the look and the icons in drawn order.
// `loading` expects none although `withIcon` is on. For `error` the plain alert has its own icon,
// while the folding one reuses `attention` and adds its arrow.
it.each<[Type<unknown>, string, string, string[]]>([
  [AlertComponent, 'default', '.alert', ['attention']],
  [AlertComponent, 'error', '.alert_error[role=alert]', ['error-new']],
  [AlertComponent, 'attention', '.alert_attention', ['attention-alert']],
  [AlertComponent, 'loading', '.alert_loading.alert_with-icon', []],
  [AlertAccordionComponent, 'error', '.alert_error', ['attention', 'arrow_down']],
  [AlertAccordionComponent, 'success', '.alert_success', ['success', 'arrow_down']],
  [AlertProductComponent, 'blocked', '.alert-product_blocked', ['attention']],
])('alert %#, of the type %s, has its look and icon', async (alert, type, look, icons) => {
  const drawn = await Drawn.of(alert, { type, withIcon: true });
  expect([drawn.has(look), drawn.icons]).toEqual([true, icons]);
});

// The `type` transform throws on a name outside the block's list, so drawing itself rejects.
it("an alert refuses a type that only a product's has", async () => {
  await expect(Drawn.of(AlertComponent, { type: 'blocked' })).rejects.toThrow(
    'Нет типа - нет алерта',
  );
});

it('tv-alert drops the parts that are switched off, and leaves for good by its cross', async () => {
  const drawn = await Drawn.of(Notice);
  expect(drawn.text).toBe('Долг Погасите 600 ₽');
  await drawn.set({ off: ['Header', 'Aside'] });
  expect([drawn.text, drawn.has('.alert__body_with-title')]).toEqual(['Погасите', false]);
  await drawn.tap('[aria-label=Закрыть]');
  // One call with the single argument `true`: the cross emits once, and the whole notice goes, not
  // just its text.
  expect([drawn.text, drawn.component.closed.mock.calls]).toEqual(['', [[true]]]);
});

it('tv-alert-accordion opens and closes by its arrow', async () => {
  const drawn = await Drawn.of(Folded);
  // The body's text is absent while folded, so the title is all that is left.
  expect(drawn.text).toBe('Условия');
  await drawn.tap('[aria-expanded=false]');
  expect(drawn.texts('.is-open .alert__body')).toEqual(['Ставка']);
  await drawn.tap('[aria-expanded=true]');
  expect(drawn.text).toBe('Условия');
});

it('alert-product can be closed only when it is asked to be', async () => {
  const drawn = await Drawn.of(AlertProductComponent);
  expect(drawn.has('button')).toBe(false);
  await drawn.set({ withClose: true });
  await drawn.tap('button');
  expect(drawn.has('.alert-product')).toBe(false);
});
