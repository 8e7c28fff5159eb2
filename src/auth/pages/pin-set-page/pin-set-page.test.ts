import { TestBed } from '@angular/core/testing';
import { delay } from 'rxjs';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import { SecurityService } from '../../security.service';
import { PinStage } from '../../testing/pin-stage';
import { actionReply } from '../../testing/scripted-bank';
import { PinCodeSetPageComponent } from './pin-set-page';

const codeWordReply = (ERRORCODE: number) =>
  actionReply({ Result: 'Approved', Value: { ERRORCODE } });

describe('choosing a PIN', () => {
  let stage: PinStage;

  const open = () => stage.open(PinCodeSetPageComponent);

  describe('for the first time', () => {
    beforeEach(async () => {
      stage = new PinStage({});
      await open();
      await stage.enter('1379');
    });

    it('asks only for the repetition again when that differs', async () => {
      await stage.enter('1378');
      expect(stage.text).toContain('Код введен неверно');
      expect(stage.record?.Pin).toBeUndefined();
      await stage.pass(500);
      expect(stage.text).toMatch(/Повторите код доступа.*Введено цифр: 0/);
      await stage.enter('1379');
      expect(stage.record).toEqual({
        Login: 'demo',
        Password: 'secret',
        Pin: '1379',
        PinLength: 4,
      });
      expect(stage.url).toBe('/cabinet');
    });

    it('starts anew on "Забыли код?"', async () => {
      await stage.tap('1', 'Забыли код?');
      expect(stage.text).toMatch(/Придумайте код доступа.*Введено цифр: 0/);
      await stage.enter('0000');
      await stage.enter('0000');
      expect(stage.record?.Pin).toBe('0000');
    });

    it('does not call a PIN saved that the store has not taken', async () => {
      stage.refuseWrites();
      await stage.enter('1379');
      expect(stage.text).toMatch(/Придумайте код доступа.*Не удалось сохранить/);
      expect(stage.url).toBe('/page');
    });
  });

  describe('where the bank asks for a letter of the code word at each sign-in', () => {
    beforeEach(async () => {
      stage = new PinStage({ IsCodeWordAuth: true });
      TestBed.inject(SessionIdStoreService).setCustomerId('7').subscribe();
      await open();
      await stage.enter('1379');
      await stage.enter('1379');
      await stage.pass(500);
    });

    it('keeps the whole word, once the bank has called it right', async () => {
      const field = document.querySelector<HTMLInputElement>('codeword-modal input');
      Object.assign(field ?? {}, { value: 'Ромашка' });
      field?.dispatchEvent(new Event('input'));
      stage.bank.replies['CB_GETCLIENTCODEWORD'] = codeWordReply(1);
      await stage.tap('Продолжить');
      await stage.pass(500);
      expect(stage.text).toContain('Запрос проверки корректности кодового слова не прошел');
      expect(stage.record?.CodeWord).toBeUndefined();
      await stage.tap('Ок');
      stage.bank.replies['CB_GETCLIENTCODEWORD'] = codeWordReply(0);
      await stage.tap('Продолжить');
      await stage.pass(500);
      expect([stage.record?.CodeWord, stage.url]).toEqual(['Ромашка', '/cabinet']);
    });

    it('lets a client in who would rather type letters', async () => {
      await stage.tap('Отмена');
      await stage.pass(500);
      expect([stage.record?.CodeWord, stage.url]).toEqual([undefined, '/cabinet']);
    });
  });

  describe('in place of another', () => {
    /** `WayOut` leads to the sign-in then. */
    let signOuts: number;

    beforeEach(async () => {
      stage = new PinStage({ Pin: '2580', PinLength: 4 });
      signOuts = 0;
      TestBed.inject(GlobalEventService)
        .onUnauthorization()
        .subscribe(() => signOuts++);
      await open();
    });

    it('signs out at the third wrong current PIN, however often the page is opened', async () => {
      await stage.enter('1111');
      expect(stage.text).toContain('Код введен неверно');
      await stage.enter('2222');
      expect(stage.record?.Pin).toBe('2580');
      await open();
      await stage.enter('3333');
      await stage.pass();
      expect([stage.record, signOuts]).toEqual([null, 1]);
    });

    it.each([
      ['1111', 'Код введен неверно'],
      ['2580', 'Придумайте код доступа'],
    ])('tells nothing about %s before a slow store has counted it', async (pin, answer) => {
      const security = TestBed.inject(SecurityService);
      const check = security.checkPinCode.bind(security);
      security.checkPinCode = (typed) => check(typed).pipe(delay(1000));
      await stage.enter(pin);
      expect(stage.text).toMatch(/Введите старый код.*Введено цифр: 4/);
      await stage.pass(1000);
      expect(stage.text).toContain(answer);
    });

    it('signs out a client who has forgotten the current PIN', async () => {
      await stage.tap('Забыли код?');
      await stage.pass();
      expect([stage.record, signOuts]).toEqual([null, 1]);
    });
  });
});
