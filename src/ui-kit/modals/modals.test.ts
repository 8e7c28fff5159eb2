import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { SystemErrorModel } from '@bank/core/errors/system-error.service';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalOpenOptions, ModalService } from '@bank/core/modal/modal.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { AsResult } from '@bank/core/modal/open-modal';
import { Layers } from '@bank/core/navigation/layers';
import { SessionEnds } from '@bank/core/reactive/session-end';
import { HttpError } from '@bank/core/requests/http-error';
import { provideUiKit } from '../provide-ui-kit';
import { ModalPlacesComponent } from './modal-places';

@Component({ selector: 'code-modal', template: '<h2>Код</h2>' })
class CodeModal extends ModalComponentBase<string> {}

@Component({ selector: 'list-modal', template: '<h2>Список</h2>' })
class ListModal extends ModalComponentBase<string> {}

describe('what lies over the page', () => {
  let modals: ModalService;
  let screen: HTMLElement;

  /** Lets time pass and the views follow. */
  const pass = async (time = 0): Promise<void> => {
    TestBed.tick();
    await vi.advanceTimersByTimeAsync(time);
    TestBed.tick();
  };
  /** The titles on the screen, the topmost last. */
  const shown = (): string[] =>
    Array.from(screen.querySelectorAll('.modal h2'), (title) => title.textContent ?? '');
  const tap = (selector: string): void =>
    Array.from(screen.querySelectorAll<HTMLElement>(selector)).at(-1)?.click();
  const open = async (type: typeof CodeModal, options?: ModalOpenOptions) => {
    const container = modals.showModal(type);
    if (!container) throw new Error('There is no place for it');
    void container.open(options);
    await pass(300);
    return container;
  };

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideUiKit(), provideRouter([])] });
    modals = TestBed.inject(ModalService);
  });

  afterEach(() => {
    vi.useRealTimers();
  });

  it('shows nothing before it has its places', () => {
    expect(modals.showError('Нет связи')).toBeNull();
    expect(modals.showModal(CodeModal)).toBeNull();
    expect(modals.IsOpenModal).toBe(false);
  });

  describe('in its places', () => {
    beforeEach(async () => {
      const fixture = TestBed.createComponent(ModalPlacesComponent);
      screen = fixture.nativeElement;
      document.body.append(screen);
      await pass();
    });

    it('goes away one layer a step back, the topmost first', async () => {
      await open(CodeModal);
      void modals.showControlModal(ListModal)?.open();
      modals.showError('Нет связи');
      await pass(300);
      expect(shown()).toEqual(['Код', 'Список', 'Операция не удалась']);

      const layers = TestBed.inject(Layers);
      for (const left of [['Код', 'Список'], ['Код'], []]) {
        expect(layers.goBack()).toBe(true);
        expect(modals.IsOpenModal).toBe(left.length > 0);
        await pass(300);
        expect(shown()).toEqual(left);
      }
      expect(layers.goBack()).toBe(false);
    });

    it('keeps the modal from which a document was opened, and the document under its question', async () => {
      await open(CodeModal);
      for (const type of [ListModal, ListModal]) {
        void modals.showModal(type, { isAbove: true })?.open();
        await pass(300);
      }
      for (const left of [['Код', 'Список', 'Список'], ['Код', 'Список'], ['Код']]) {
        expect(shown()).toEqual(left);
        TestBed.inject(Layers).goBack();
        await pass(300);
      }
    });

    it('leaves an order its place when a result comes while a question lies over the order', async () => {
      await open(CodeModal);
      for (const place of [{ isHint: true }, { isAbove: true }, { isAbove: true }]) {
        void modals.showModal(ListModal, place)?.open();
        await pass(300);
      }
      expect(shown()).toEqual(['Код', 'Список', 'Список']);
    });

    it('closes the sheet of a page that the client leaves from above it, and keeps a result', async () => {
      await open(CodeModal);
      void modals.showModal(ListModal, AsResult)?.open();
      await pass(300);
      modals.showError('Нет связи');
      TestBed.inject(Router)
        .navigateByUrl('/elsewhere')
        .catch(() => undefined);
      await pass(300);
      expect(shown()).toEqual(['Список', 'Операция не удалась']);
    });

    it('catches the second half of a double tap while it fades', async () => {
      await open(CodeModal);
      tap('.modal__close');
      await pass();
      expect(screen.querySelector('.modalContainer')?.hasAttribute('inert')).toBe(false);
      expect(screen.querySelector('.modal')?.hasAttribute('inert')).toBe(true);
    });

    it('tells its caller once when the client closes it, and not when the caller does', async () => {
      const container = await open(CodeModal);
      const closed = vi.fn();
      container.onClose.subscribe(closed);
      tap('.modal__close');
      expect(closed).not.toHaveBeenCalled();
      await pass(300);
      expect(closed).toHaveBeenCalledTimes(1);

      const again = await open(CodeModal);
      again.onClose.subscribe(closed);
      again.InnerComponent?.instance.cancel.next(null);
      await pass(300);
      expect(shown()).toEqual([]);
      expect(closed).toHaveBeenCalledTimes(1);
    });

    it('opens the next modal from the end of the last one, and while that still fades', async () => {
      const first = await open(CodeModal);
      const ends: string[] = [];
      first.onClose.subscribe(() => {
        ends.push('first');
        const second = modals.showModal(ListModal);
        second?.onClose.subscribe(() => ends.push('second'));
        void second?.open();
      });
      tap('.modal__close');
      await pass(600);
      expect(shown()).toEqual(['Список']);
      tap('.modal__close');
      await pass(300);
      expect(ends).toEqual(['first', 'second']);
    });

    it('names an open frame anew for its next modal, which takes no taps at first', async () => {
      await open(CodeModal);
      void modals.showModal(ListModal)?.open();
      await pass();
      const title = screen.querySelector('[role="dialog"]')?.getAttribute('aria-labelledby');
      expect(document.getElementById(title ?? '')?.textContent).toBe('Список');
      expect(screen.querySelector('.is-opening')).not.toBeNull();
      await pass(300);
      expect([shown(), screen.querySelector('.is-opening')]).toEqual([['Список'], null]);
    });

    it('shows the next modal from its top after the last one was read to its end', async () => {
      await open(CodeModal);
      const body = screen.querySelector('.modal__container');
      if (body) body.scrollTop = 161;
      await open(ListModal);
      expect(screen.querySelector('.modal__container')?.scrollTop).toBe(0);
    });

    it('calls a question without a title by its words', async () => {
      modals.showConfirmNew(null, new ButtonModel('Да'), null, 'Сбросить код приложения?');
      await pass();
      const name = screen.querySelector('[role="dialog"]')?.getAttribute('aria-labelledby');
      expect(document.getElementById(name ?? '')?.textContent).toBe('Сбросить код приложения?');
    });

    it('keeps a component that was put in its place during the fade and is opened later', async () => {
      const container = await open(CodeModal);
      container.close();
      await pass(100);
      const next = modals.showModal(ListModal);
      await pass(500);
      expect(shown()).toEqual([]);
      void next?.open();
      await pass(300);
      expect(shown()).toEqual(['Список']);
    });

    it.each([
      ['a tap on the cross while it is still coming', '.modal__close', undefined, 0],
      [
        'a tap beside it when that is switched off',
        '.modalOverlay',
        { offOverlayClose: true },
        300,
      ],
    ])('stays after %s', async (_what, target, options, time) => {
      void modals.showModal(CodeModal)?.open(options);
      await pass(time);
      tap(target);
      await pass(600);
      expect(shown()).toEqual(['Код']);
    });

    it('leaves the dialog of a lost connection to its opener', async () => {
      void modals.showModal(CodeModal, { isHttpError: true })?.open();
      await pass(300);
      await modals.closeAll();
      expect(TestBed.inject(Layers).goBack()).toBe(false);
      await pass(300);
      expect(shown()).toEqual(['Код']);
    });

    it('lays the dialog of a lost connection over what is open, not in its place', async () => {
      await open(CodeModal);
      const question = modals.showModal(ListModal, { isHttpError: true });
      void question?.open();
      await pass(300);
      expect(TestBed.inject(Layers).goBack()).toBe(false);
      expect(shown()).toEqual(['Код', 'Список']);
      question?.close();
      await pass(300);
      expect(shown()).toEqual(['Код']);
    });

    it('takes away what a client had open when the session ends, but not the message about it', async () => {
      await open(CodeModal);
      modals.showConfirm('Закрыть счёт?', new ButtonModel('Да'), null);
      await pass(300);
      TestBed.inject(SessionEnds).end('session');
      await pass(300);
      expect(shown()).toEqual([]);

      modals.showInfo('Время сеанса истекло', 'Вход');
      await pass(300);
      TestBed.inject(SessionEnds).end('session');
      await pass(300);
      expect(shown()).toEqual(['Вход']);
    });

    it.each([
      ['a text', 'Нет связи', 'Нет связи'],
      ['an error of the bank', HttpError.create('Лимит исчерпан'), 'Лимит исчерпан'],
      ['an error of the bank without a text', new HttpError(), 'Возможно, случилась перегрузка'],
      ['a fault of the application', new TypeError('x is not a function'), 'x is not a function'],
      [
        'a part that cannot be fetched',
        new TypeError('Failed to fetch dynamically imported module: chunk.js'),
        'Проверьте подключение к интернету',
      ],
      ['a system error', SystemErrorModel.create(), 'Что-то пошло не так. Уже исправляем.'],
      ['anything else', {}, 'Возможно, случилась перегрузка сервера, попробуйте позже'],
      ['markup from outside', 'Нет <img src=x onerror=alert(1)><b>связи</b>', 'Нет связи'],
    ])('says what went wrong: %s', async (_kind, error, text) => {
      modals.showError(error);
      await pass();
      expect(screen.querySelector('.message .modal__text')?.textContent).toContain(text);
      expect(screen.querySelector('[onerror]')).toBeNull();
    });

    it('turns an error that asks for it into a toast that stays', async () => {
      const error = HttpError.create('Внутренний сбой');
      error.ShowToast = true;
      expect(modals.showError(error)).toBeUndefined();
      await pass(5000);
      expect(screen.querySelector('.toast')?.textContent).toContain('Попробуйте позже');
      expect(modals.IsOpenModal).toBe(false);
    });

    describe('a question', () => {
      const ask = async (): Promise<{ heard: string[]; gone: () => boolean }> => {
        const heard: string[] = [];
        const [yes, no] = [new ButtonModel('Да'), new ButtonModel('Нет')];
        yes.onClick = () => heard.push('yes');
        no.onClick = () => heard.push('no');
        const dialog = modals.showConfirmNew('Удалить шаблон', yes, no);
        dialog?.instance.close.subscribe((value) => heard.push(`close ${value}`));
        let isGone = false;
        dialog?.onDestroy(() => (isGone = true));
        await pass(300);
        return { heard, gone: () => isGone };
      };

      it.each([
        ['the first answer', () => tap('.ui-btn-primary'), ['yes', 'close false']],
        ['the cross, as the second answer', () => tap('.modal__close'), ['no', 'close false']],
        ['a step back, without an answer', () => TestBed.inject(Layers).goBack(), []],
      ])('ends with %s', async (_how, end, expected) => {
        const { heard, gone } = await ask();
        end();
        end();
        await pass(300);
        expect(heard).toEqual(expected);
        expect(gone()).toBe(true);
        expect(modals.IsOpenModal).toBe(false);
      });
    });
  });
});
