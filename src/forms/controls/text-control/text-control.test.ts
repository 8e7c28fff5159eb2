import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { By } from '@angular/platform-browser';
import { provideRouter, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { CheckboxControlModel } from '../../model/checkbox-control-model';
import { PasswordShowMode } from '../../model/control-type';
import { TextControlModel, TextControlModelOptions } from '../../model/text-control-model';
import { ControlFrame } from '../control-frame/control-frame';
import { TextControl } from './text-control';

@Component({
  imports: [TextControl],
  template: `
    @if (isDrawn()) {
      @for (model of models; track model) {
        <text-control [model]="model" [options]="options" hideKeyBoardOnEnter />
      }
    }
  `,
})
class Host {
  readonly isDrawn = signal(true);
  models: TextControlModel[] = [];
  options: TextControlModelOptions | undefined;
}

let fixture: ComponentFixture<Host>;

async function draw(...models: TextControlModel[]): Promise<HTMLInputElement[]> {
  fixture = TestBed.createComponent(Host);
  fixture.componentInstance.models = models;
  document.body.append(fixture.nativeElement);
  await fixture.whenStable();
  return [...fixture.nativeElement.querySelectorAll('input')];
}

function type(input: HTMLInputElement, text: string): void {
  input.value = text;
  input.setSelectionRange(text.length, text.length);
  input.dispatchEvent(new InputEvent('input', { bubbles: true }));
}

const find = <T extends HTMLElement>(selector: string): T | null =>
  fixture.nativeElement.querySelector(selector);

describe('text-control', () => {
  it('ties label and message to its input', async () => {
    const model = new TextControlModel('Name', null, { label: 'Имя', required: true });
    const [input] = await draw(model);
    expect(input.labels?.[0].textContent).toContain('Имя');
    expect(input.ariaInvalid).toBeNull();
    input.focus();
    input.blur();
    await fixture.whenStable();
    expect(input.getAttribute('aria-invalid')).toBe('true');
    const message = document.getElementById(input.getAttribute('aria-describedby') ?? '');
    expect(message?.textContent?.trim()).toBe('Поле "Имя" обязательно для заполнения');
    type(input, 'Мария');
    await fixture.whenStable();
    expect(message?.textContent?.trim()).toBe('');
  });

  it('shows a secret only as long as the client wants to see it', async () => {
    const model = new TextControlModel('Password', 'x', { inputType: 'password' });
    const [input] = await draw(model);
    const press = async (event: string): Promise<string> => {
      find('.text-control__action')?.dispatchEvent(new Event(event));
      await fixture.whenStable();
      return (fixture.nativeElement.querySelector('input') as HTMLInputElement).type;
    };
    expect([input.type, input.autocomplete]).toEqual(['password', 'current-password']);
    expect(await press('click')).toBe('text');
    expect(await press('click')).toBe('password');
    await press('click');
    fixture.componentInstance.isDrawn.set(false);
    await fixture.whenStable();
    fixture.componentInstance.isDrawn.set(true);
    await fixture.whenStable();
    expect(find<HTMLInputElement>('input')?.type).toBe('password');

    model.ViewPasswordType = PasswordShowMode.OnMouseDown;
    expect(await press('click')).toBe('password');
    expect(await press('pointerdown')).toBe('text');
    expect(await press('pointerup')).toBe('password');
  });

  it('cleans what is typed before the form hears of it, caret kept', async () => {
    const model = new TextControlModel('Account', null, { regexpReplaceMask: /\D/ });
    const heard: unknown[] = [];
    model.ValueChanges.subscribe((value) => heard.push(value));
    const [input] = await draw(model);
    input.focus();
    input.value = '40a7';
    input.setSelectionRange(3, 3);
    input.dispatchEvent(new InputEvent('input', { bubbles: true }));
    expect([input.value, input.selectionStart, ...heard]).toEqual(['407', 2, '407']);
  });

  it.each([
    ['+996 555 21-43-65', '996555214365'],
    ['40817.810.0.0000.1234567', '40817810000001234567'],
  ])('reads %s in a field of digits', async (typed, digits) => {
    const options = { inputType: 'number', regexpReplaceMask: /\D/, maxLength: 20 };
    const model = new TextControlModel('Number', '', options);
    const [input] = await draw(model);
    input.focus();
    type(input, typed);
    expect([input.value, model.CurrentValue]).toEqual([digits, digits]);
  });

  it.each([
    ['', 0, '77 12 345678', '7712345678'],
    ['7712345678', 3, '9', '7712345678'],
    ['77345678', 2, '12 999', '7712345678'],
    ['771234567890', 3, '9', '771234567890'],
  ])(
    'takes of a text that a keyboard puts in at once what fits: into "%s" at %d "%s"',
    async (...given) => {
      const [before, place, text, after] = given;
      const model = new TextControlModel('Inn', before, { regexpReplaceMask: /\D/, maxLength: 10 });
      const [input] = await draw(model);
      input.focus();
      // A browser leaves out what an attribute of the field forbids.
      const room = input.maxLength < 0 ? Infinity : input.maxLength - before.length;
      input.setRangeText(text.slice(0, room), place, place, 'end');
      input.dispatchEvent(new InputEvent('input', { bubbles: true }));
      expect([input.value, model.CurrentValue]).toEqual([after, after]);
    },
  );

  it('says that a foreign number was not taken', async () => {
    const tvMask = { mask: '+7 (999) 999-99-99', unMask: true, printMask: '+7' };
    const model = new TextControlModel('Phone', '9001112233', { tvMask, label: 'Телефон' });
    const [input] = await draw(model);
    input.focus();
    type(input, '+375 29 111 22 33');
    await fixture.whenStable();
    expect([input.value, model.CurrentValue]).toEqual(['+7 (900) 111-22-33', '9001112233']);
    expect(find('.form__validation')?.textContent?.trim()).toBe('Неверный формат номера телефона');
  });

  it.each(['+7 916 123-45-67', '8 (916) 123-45-67', '9161234567'])(
    'takes the national digits of %s into ten places, pasted or picked',
    async (number) => {
      const options = { tvMask: { mask: '(999) 999-99-99', unMask: true }, showContactsIcon: true };
      const [pasted, picked] = [1, 2].map(() => new TextControlModel('a3_NUMBER', '', options));
      const [input] = await draw(pasted, picked);
      input.focus();
      type(input, number);
      const control = fixture.debugElement.queryAll(By.directive(TextControl))[1];
      control.componentInstance.selectedPhone(number);
      expect([pasted.CurrentValue, picked.CurrentValue]).toEqual(['9161234567', '9161234567']);
    },
  );

  it('goes back through the boxes of a code', async () => {
    const boxes = ['OTP0', 'OTP1'].map((name) => new TextControlModel(name, '1'));
    new FormGroup(Object.fromEntries(boxes.map((model) => [model.Name, model.Control])));
    const [first, second] = await draw(...boxes);
    expect(first.autocomplete).toBe('one-time-code');
    const back = (input: HTMLInputElement): boolean =>
      input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Backspace', cancelable: true }));
    expect([back(second), boxes[0].CurrentValue]).toEqual([true, '1']);
    type(second, '');
    expect([back(second), boxes[0].CurrentValue]).toEqual([false, '']);
    expect(back(first)).toBe(true);
  });

  it('takes and gives the focus as its screen and the Enter key ask', async () => {
    const model = new TextControlModel('Code', 'ab', { selectOnFocus: true });
    const [input] = await draw(model);
    model.OnRequireChangeFocus.next(true);
    await vi.waitFor(() => expect([input.selectionStart, input.selectionEnd]).toEqual([0, 2]));
    input.dispatchEvent(new KeyboardEvent('keyup', { key: 'Enter' }));
    expect(document.activeElement).not.toBe(input);
  });

  it('lets nobody type into what is locked', async () => {
    const [disabled, readonly] = await draw(
      new TextControlModel('Name', null, { disabled: true }),
      new TextControlModel('Name', null, { readonly: true }),
    );
    expect([disabled.readOnly, readonly.readOnly]).toEqual([true, true]);
  });
});

describe('the frame of a field', () => {
  const detail = { initialize: vi.fn(), submit: new Subject<void>(), cancel: new Subject() };
  const container = { InnerComponent: { instance: detail }, open: vi.fn(), close: vi.fn() };
  // As the service does.
  detail.cancel.subscribe(container.close);

  async function askForDetail(): Promise<CheckboxControlModel> {
    vi.clearAllMocks();
    TestBed.configureTestingModule({
      providers: [
        { provide: ModalService, useValue: { showModal: () => container } },
        provideRouter([{ path: 'other', component: ControlFrame }]),
      ],
    });
    const model = new CheckboxControlModel('Agree', false, {
      detail: 'Условия',
      label: 'Согласие',
      validationReadonly: true,
    });
    model.setReadonly(true);
    const frame = TestBed.createComponent(ControlFrame);
    frame.componentRef.setInput('model', model);
    await frame.whenStable();
    frame.nativeElement.querySelector('.form__detail-link').click();
    return model;
  }

  it.each([
    ['submit' as const, [false, true]],
    ['cancel' as const, [true, false]],
  ])('on %s of the detail leaves a consent read-only or given: %s', async (answer, state) => {
    const model = await askForDetail();
    // Its code is fetched first.
    const isShown = () => expect(detail.initialize).toHaveBeenCalledWith('Условия', 'Согласие');
    await vi.waitFor(isShown, { timeout: 4000 });
    detail[answer].next(undefined);
    expect([model.Readonly, model.CurrentValue]).toEqual(state);
    expect(container.close).toHaveBeenCalled();
  });

  it('opens no detail over the page that the client has gone to meanwhile', async () => {
    await askForDetail();
    await TestBed.inject(Router).navigateByUrl('/other');
    await import('@bank/ui-kit/dialogs/detail-modal');
    expect(detail.initialize).not.toHaveBeenCalled();
  });
});
