/*
 * Exercises the base form through a small order form with a required text, an amount of at least
 * 10 and a free note. The cases build their own forms, set fields by name and read back the
 * object, the validity, the change streams or the underlying group. Timers are faked around each
 * case, so a debounce passes when the clock is advanced by hand.
 */
import { effect } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AmountControlModel } from './amount-control-model';
import { ControlModel } from './control-model';
import { FormModel } from './form-model';
import { TextControlModel } from './text-control-model';

interface Order {
  Name?: string;
  Amount?: number;
}

class OrderForm extends FormModel<Order | null> {
  constructor(order: Order | null = {}) {
    // The factory hands out the same object at every call, so `toModel` writes into the one given
    // here; null comes back as null, without `updateModel` being called.
    super(() => order);
    this.initialize();
  }

  protected override getControls(): ControlModel[] {
    return [
      new TextControlModel('Name', null, { required: true }),
      new AmountControlModel('Amount', null, { minValue: 10 }),
      new TextControlModel('Note'),
    ];
  }

  override updateModel(order: Order): void {
    order.Name = this.getFormValue('Name');
    order.Amount = this.getFormValue('Amount');
  }
}

describe('FormModel', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('describes an object by what stands in its fields', () => {
    const form = new OrderForm();
    form.setFormValue('Name', 'Мария');
    form.setFormValue('Amount', '1 500,50');
    form.setFormValue('Unknown', 1);
    expect(form.toModel()).toEqual({ Name: 'Мария', Amount: 1500.5 });
    expect(new OrderForm(null).toModel()).toBeNull();
    form.reset();
    expect(form.toModel()).toEqual({ Name: null, Amount: 0 });
  });

  it('is valid or not by the controls that it holds now, at every moment', () => {
    const form = new OrderForm();
    const seen: boolean[] = [];
    TestBed.runInInjectionContext(() => effect(() => seen.push(form.Valid)));
    // Compares a direct reading with the last one the effect saw; the tick comes first so that a
    // pending effect has run.
    const expectValid = (valid: boolean): void => {
      TestBed.tick();
      expect([form.Valid, seen.at(-1)]).toEqual([valid, valid]);
    };
    expectValid(false);
    form.setFormValue('Name', 'Мария', false);
    form.setFormValue('Amount', 10, false);
    expectValid(true);
    form.setFormValue('Amount', 5, false);
    expectValid(false);
    form.setFormValue('Amount', 10, false);
    expectValid(true);

    const added = new TextControlModel('Code', null, { required: true });
    form.AddControl(added);
    expectValid(false);
    // `AddControl` puts the control into the group and the map by name, not into `Controls`, which
    // `getControl` searches.
    expect(form.getControl('Code')).toBeNull();
    form.RemoveControls(['Code', 'Unknown']);
    expectValid(true);

    // Held disabled by the form, but its errors count.
    const amount = form.getControl<AmountControlModel>('Amount');
    if (amount) amount.ignoreEnableValidation = true;
    amount?.setEnableState(false);
    expectValid(true);
    // A disabled control drops out of the group's own validity, so 5, below the bound of 10,
    // counts only through the model's ignored errors.
    amount?.setValue(5);
    expectValid(false);
  });

  it('names the fields that changed once they have come to rest', () => {
    const form = new OrderForm();
    const lists: string[][] = [];
    form.formValueChanges({ excludeFields: ['Note'] }).subscribe((names) => lists.push(names));
    form.setFormValue('Note', 'x');
    vi.advanceTimersByTime(100);
    form.setFormValue('Name', 'М');
    // One millisecond short of the 100 of quiet: the next change starts the wait anew, so `Name`
    // is not told alone. Its second change is merged into the first, which keeps it ahead of
    // `Amount`.
    vi.advanceTimersByTime(99);
    form.setFormValue('Amount', 1);
    form.setFormValue('Name', 'Ма');
    vi.advanceTimersByTime(100);
    expect(lists).toEqual([['Name', 'Amount']]);
  });

  it('ticks for generic and own fields, for the last one who asked', () => {
    const form = new OrderForm();
    const field = new TextControlModel('Field');
    form.GenericControls = [field];
    let ticks = 0;
    // The second call ends this first watch; with both alive, each change would tick twice and the
    // count would be 4.
    form.formChanges();
    form.formChanges().subscribe(() => ticks++);
    form.setGenericControlValue('Field', 'x');
    form.setFormValue('Name', 'y');
    expect([field.CurrentValue, ticks]).toEqual(['x', 2]);
  });

  it('holds repeated blocks, also under names with a point', () => {
    const form = new OrderForm();
    form.AddArrayForm('Plan.1', new OrderForm());
    form.AddArrayForm('Plan.1', new OrderForm());
    expect(form.Form.value['Plan.1']).toHaveLength(2);
    form.markAsTouched();
    expect(form.Form.controls['Plan.1'].touched).toBe(true);
    form.RemoveArrayForm('Plan.1', 0);
    expect(form.Form.value['Plan.1']).toHaveLength(1);
    form.RemoveArrayForm('Plan.1');
    expect(form.Form.controls['Plan.1']).toBeUndefined();
  });

  it('tells latecomers that it is built', () => {
    const seen: unknown[] = [];
    // The constructor has already built the form, so both the value and the completion are
    // replayed to this subscriber.
    new OrderForm().OnInit.subscribe({
      next: (value) => seen.push(value),
      complete: () => seen.push('end'),
    });
    expect(seen).toEqual([true, 'end']);
  });
});
