import { defaultControls } from '@bank/forms/registry/default-controls';
import { SampleFormModel } from './sample-form-model';

it('holds a control of every type name that can be drawn, and of no other', () => {
  const types = new SampleFormModel().Controls.map(({ Type }) => Type);
  expect(types.sort()).toEqual(Object.keys(defaultControls).sort());
});
