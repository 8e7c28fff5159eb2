import { TestBed } from '@angular/core/testing';
import { ControlType, ExtraControlType } from '@bank/forms/model/control-type';
import { FormControlFactoryService } from '@bank/forms/registry/form-control-factory.service';
import { provideFormControls } from '@bank/forms/registry/provide-form-controls';
import { SampleFormModel } from './sample-form-model';

it('holds a control of every type name that can be drawn, and of no other', () => {
  TestBed.configureTestingModule({ providers: [provideFormControls()] });
  const factory = TestBed.inject(FormControlFactoryService);
  const drawn = [...Object.values(ControlType), ...Object.values(ExtraControlType)].filter((type) =>
    factory.isRegistered(type),
  );
  expect(new SampleFormModel().Controls.map(({ Type }) => Type).sort()).toEqual(drawn.sort());
});
