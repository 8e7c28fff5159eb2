/*
 * Draws an accordion item, then checks through header taps and through inputs whether its content
 * block is in the DOM.
 */
import { Drawn } from '../testing/drawn';
import { AccordionItemComponent } from './accordion-item';

it('accordion-item opens by its header; a locked one has none and follows its caller', async () => {
  const drawn = await Drawn.of(AccordionItemComponent, { Title: 'Периоды', counter: 0 });
  const isOpen = (): boolean => drawn.has('.accordion-item__content');
  expect([drawn.text, isOpen()]).toEqual(['Периоды 0', false]);
  await drawn.tap('button');
  expect(isOpen()).toBe(true);
  // Closes it again, so the locked item starts from a closed state.
  await drawn.tap('button');
  await drawn.set({ isLocked: true });
  expect([drawn.has('button'), isOpen()]).toEqual([false, false]);
  await drawn.set({ Show: true });
  expect(drawn.has('.accordion-item__content.locked')).toBe(true);
});
