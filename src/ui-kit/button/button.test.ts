/*
 * Checks the push button's action, loading, naming and classes. The cases turn on what `ngOnInit`
 * fixes once and what keeps following the inputs.
 */
import { Drawn } from '../testing/drawn';
import { UiButtonComponent } from './button';

/**
 * Draws a button and collects each action it emits from then on, so `taps` shows both how many
 * taps got through and what they delivered.
 */
async function button(inputs: Record<string, unknown>) {
  const drawn = await Drawn.of(UiButtonComponent, inputs);
  const taps: unknown[] = [];
  drawn.component.onClick.subscribe((action) => taps.push(action));
  return { drawn, taps };
}

const model = { Title: 'Перевести', Action: 'send' };

describe('tv-ui-button', () => {
  it("delivers its model's action while it is enabled", async () => {
    const { drawn, taps } = await button({ model });
    await drawn.tap('button');
    await drawn.set({ enabled: false });
    await drawn.tap('button');
    expect([drawn.text, taps]).toEqual(['Перевести', ['send']]);
  });

  it('created loading, stays disabled until it is enabled anew', async () => {
    const { drawn, taps } = await button({ model, type: 'link', loading: true });
    expect(drawn.has('.ui-btn-link_with-loader .ui-btn-loader_link')).toBe(true);
    await drawn.set({ loading: false });
    await drawn.tap('button');
    expect([drawn.has('.ui-btn-loader'), taps]).toEqual([false, []]);
    // `enabled` was true all along, and setting true again would change nothing. Passing through
    // false makes the linked `isEnabled` compute anew and drop the false set at creation.
    await drawn.set({ enabled: false });
    await drawn.set({ enabled: true });
    await drawn.tap('button');
    expect(taps).toEqual(['send']);
  });

  it('that starts loading later shows it, and leaves the disabling to its screen', async () => {
    const { drawn, taps } = await button({ model });
    await drawn.set({ loading: true });
    await drawn.tap('.ui-btn_with-loader[aria-busy]');
    // The type's loader class is built in `ngOnInit` only, so it is absent here, and `isEnabled`
    // was not touched, so the tap still delivers.
    expect([drawn.has('.ui-btn-primary_with-loader'), taps]).toEqual([false, ['send']]);
  });

  it('without its text is still named for a screen reader', async () => {
    const icon = { iconName: 'plus', iconPosition: 'center' };
    const { drawn } = await button({ model, icon, withoutText: true });
    expect([drawn.text, drawn.icons]).toEqual(['', ['plus']]);
    // The title moves to `aria-label` when the text is left out.
    expect(drawn.has('[aria-label="Перевести"].ui-btn-primary_icon-center')).toBe(true);
  });

  it('follows its type and size, and refuses unknown ones', async () => {
    const { drawn } = await button({ cssClass: 'own' });
    await drawn.set({ type: 'secondary', size: 'xl' });
    // The list is exact: the old type and size classes must be gone.
    expect([...drawn.all('button')[0].classList].sort()).toEqual([
      'own',
      'ui-btn',
      'ui-btn-secondary',
      'ui-btn-secondary_xl',
    ]);
    await expect(drawn.set({ type: 'red' })).rejects.toThrow();
    await expect(drawn.set({ size: 'xxl' })).rejects.toThrow();
  });
});
