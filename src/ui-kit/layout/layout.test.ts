/*
 * Checks content projection through the three layout components nested in one another. `Form`
 * hands the same `off` list to each of them, and the test reads the paragraphs in document order,
 * before and after parts are switched off.
 */
import { Component, input } from '@angular/core';
import { Drawn } from '../testing/drawn';
import { FormBodyComponent } from './form-body';
import { FormGroupComponent } from './form-group';
import { LayoutFormWrapperComponent } from './layout-form-wrapper';

/**
 * The children are written in another order than the areas, so the expected order can come only
 * from the slots. `unmarked` fits no slot of the form body, which has no catch-all one, and is not
 * drawn.
 */
@Component({
  imports: [FormBodyComponent, FormGroupComponent, LayoutFormWrapperComponent],
  template: `
    <tv-layout-form-wrapper [disabledParts]="off()">
      <p layout-form-aside>aside</p>
      <tv-form-body layout-form-body [disabledParts]="off()">
        <p form-body-footer>footer</p>
        <p>unmarked</p>
        <tv-form-group form-body-content [disabledParts]="off()">
          <p>field</p>
          <p form-group-title>title</p>
        </tv-form-group>
        <p form-body-header>header</p>
      </tv-form-body>
    </tv-layout-form-wrapper>
  `,
})
class Form {
  readonly off = input<string[]>();
}

it('a form puts what is marked in its order, without the parts that are switched off', async () => {
  const drawn = await Drawn.of(Form);
  expect(drawn.texts('p')).toEqual(['header', 'title', 'field', 'footer', 'aside']);
  await drawn.set({ off: ['Header', 'Footer', 'Title', 'Aside'] });
  // The selector also proves that the body takes its full-width class once "Aside" is off.
  expect(drawn.texts('.layout-form-wrapper__body_full p')).toEqual(['field']);
  expect(drawn.text).toBe('field');
});
