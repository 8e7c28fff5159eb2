/*
 * Checks how `ControlModel` keeps the text of a field and the value for the application in step,
 * and how options, validators and views follow a change. `PercentModel` makes the two forms
 * differ, so that a mix-up shows. `View` renders a model that is never replaced, so what it
 * redraws comes from changes inside the model. The last tests cover a group of controls and the
 * `visible` option.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Validators } from '@angular/forms';
import { ControlGroupValue } from './control-group-value';
import { ControlModel } from './control-model';
import { ControlType } from './control-type';
import { TextControlModel } from './text-control-model';

/** The form sends hundredths of what the field shows. */
class PercentModel extends ControlModel<number | null> {
  /**
   * Set after the base constructor has run; the first value is written silently there, so
   * `onChangeValue` doesn't need the array yet.
   */
  readonly changes: (number | null)[] = [];

  protected override modelFormat(view: unknown): number | null {
    // '75' gives 0.75; an empty field gives null, not 0.
    return view ? Number(view) / 100 : null;
  }
  protected override viewFormat(value: number | null | undefined): string {
    return value ? String(value * 100) : '';
  }
  protected override onChangeValue(value: number | null): void {
    this.changes.push(value);
  }
}

@Component({
  template: `{{ model().Label }}: {{ model().CurrentValue }}, {{ model().showErrorMessage }}`,
})
class View {
  readonly model = signal(new TextControlModel('Name', 'Мария', { label: 'Имя', required: true }));
}

describe('ControlModel', () => {
  it.each([true, false])('keeps field and value together (announced: %s)', (announced) => {
    const model = new PercentModel('Rate', ControlType.Text, 0.1);
    const heard: unknown[] = [];
    model.ValueChanges.subscribe((value) => heard.push(value));
    expect([model.Control.value, model.CurrentValue, model.Control.touched]).toEqual([
      '10',
      0.1,
      false,
    ]);

    // `touch` keeps its default, so the silent write marks the field as touched, too.
    model.setValue(0.5, announced);
    expect([model.Control.value, model.CurrentValue, model.Control.touched]).toEqual([
      '50',
      0.5,
      true,
    ]);
    expect(heard).toEqual(announced ? [0.5] : []);
    // The hook is as quiet as the stream: both hang on the control's `valueChanges`.
    expect(model.changes).toEqual(heard);

    // Goes past the model; the subscription made in the base constructor reads the value back.
    model.Control.setValue('75');
    expect(model.CurrentValue).toBe(0.75);
    model.resetValue();
    expect([model.CurrentValue, model.Control.touched]).toEqual([null, false]);
  });

  it('is followed by views, silent changes included', async () => {
    const fixture = TestBed.createComponent(View);
    const { nativeElement } = fixture;
    const model = fixture.componentInstance.model();
    await fixture.whenStable();
    expect(nativeElement.textContent).toBe('Имя: Мария, false');
    // Breaks `required`, but the field is untouched, so no message shows yet.
    model.setValue('', false, false);
    await fixture.whenStable();
    expect(nativeElement.textContent).toBe('Имя: , false');
    model.Control.markAsTouched();
    await fixture.whenStable();
    expect(nativeElement.textContent).toBe('Имя: , true');
    model.replaceOptions({ required: false, label: 'Кому' });
    await fixture.whenStable();
    expect(nativeElement.textContent).toBe('Кому: , false');
  });

  it('lays new options over the former ones and rebuilds its validators', () => {
    const options = { required: true, label: 'Имя', hint: 'Как в паспорте', autofocus: true };
    const model = new ControlModel('Name', ControlType.Text, null, options);
    expect(model.IsRequired).toBe(true);
    model.setReadonly(true);
    expect([model.Readonly, model.Label, model.Hint, model.Autofocus]).toEqual([
      true,
      'Имя',
      'Как в паспорте',
      true,
    ]);
    // The base constructor builds no validators from the options; `setReadonly()` does, through
    // `updateOptions()`, and null then fails `required`.
    expect(model.errors).toEqual({ required: true });
    // Replaces `required`, and Angular's `minLength` lets an empty value pass.
    model.setValidators(Validators.minLength(2));
    expect(model.errors).toBeNull();
  });

  it('disables its control only when told how to announce it', () => {
    const model = new ControlModel('Name', ControlType.Text);
    model.updateOptions({ disabled: true });
    expect(model.Control.disabled).toBe(false);
    // Only with the second argument does `setOptions()` reach `setEnableState()`.
    model.updateOptions({ disabled: true }, { emitEvent: false });
    expect([model.Enabled, model.isLocked]).toEqual([false, true]);
  });
});

it('ControlGroupValue follows several controls as one', () => {
  const name = new TextControlModel('Name', 'Мария', { required: true });
  const note = new TextControlModel('Note');
  // With no controls the defaults stand; `initialize()` supplies the controls later and skips the
  // null.
  const group = new ControlGroupValue([]);
  expect([group.Valid, group.CurrentValue]).toEqual([true, {}]);
  group.initialize([name, null, note]);
  expect(group.CurrentValue).toEqual({ Name: 'Мария', Note: null });
  name.setValue('');
  expect([group.Valid, group.CurrentValue]).toEqual([false, { Name: '', Note: null }]);
});

it('follows the option `visible` when it changes, and leaves a control hidden by its screen alone', () => {
  const model = new ControlModel('Field', 'Text', '', { visible: false });
  expect(model.Visible).toBe(false);
  model.replaceOptions({ visible: true });
  expect(model.Visible).toBe(true);
  model.Visible = false;
  // Applies the options again with `visible: true`, which equals the remembered option and so
  // doesn't bring the control back.
  model.setReadonly(true);
  expect(model.Visible).toBe(false);
});
