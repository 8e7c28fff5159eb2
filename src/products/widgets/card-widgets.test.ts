import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { firstValueFrom, of } from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import { CardManagerService } from '@bank/cards/card-manager.service';
import { CardModel } from '@bank/cards/model/card-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { CreditService } from '@bank/loans/credit.service';
import { CreditModel } from '@bank/loans/model/credit-model';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { ProductRenameComponent } from '../pages/rename-page/product-rename';
import { ProductChangePinModalComponent } from './change-pin/product-change-pin-modal';

const SET_PIN = 'models/cards server/setPIN';

describe('what the pages of a card build on', () => {
  const cabinet = new Cabinet();
  const firstCard = async () => (await firstValueFrom(TestBed.inject(CardService).getCards()))[0];

  beforeEach(() => cabinet.enter('demo', '/cabinet/main/deposit-create-list'));

  async function typePin(pin: string, repeated: string): Promise<boolean[]> {
    const answers: boolean[] = [];
    await cabinet.sees('Вклады');
    const modal = TestBed.inject(ModalService).showModal(ProductChangePinModalComponent);
    modal?.InnerComponent?.instance.initialize(await firstCard());
    modal?.InnerComponent?.instance.submit.subscribe((answer) => answers.push(answer));
    await modal?.open();
    await cabinet.fill('Введите новый', pin);
    await cabinet.fill('Повторите', repeated);
    return answers;
  }

  it('sends a PIN once, and only when both fields agree', async () => {
    const answers = await typePin('1112', '1111');
    await cabinet.sees('PIN-коды не совпадают');
    expect(cabinet.button('Сменить PIN-код')?.disabled).toBe(true);

    await cabinet.fill('Введите новый', '11a11');
    await Promise.all([cabinet.tap('Сменить PIN-код'), cabinet.tap('Сменить PIN-код')]);
    await cabinet.sees('PIN-код успешно изменен');
    expect(answers).toEqual([true]);
    expect(await cabinet.bank.received('server/setPIN')).toBe(1);
  });

  it("tells a refused PIN in the bank's words", async () => {
    const answers = await typePin('4906', '4906');
    await cabinet.bank.next({ match: SET_PIN, answer: 'declined', errorText: 'Карта под арестом' });
    await cabinet.tap('Сменить PIN-код');
    await cabinet.sees('Карта под арестом');
    expect(answers).toEqual([false]);
  });

  it("renames a card once its name has been edited, and tells the card's page", async () => {
    const router = TestBed.inject(Router);
    router.resetConfig([
      { path: 'rename/:id', component: ProductRenameComponent },
      ...router.config,
    ]);
    await cabinet.open(`/rename/${(await firstCard()).Id.toLowerCase()}`);
    await cabinet.until(() => expect(cabinet.button('Сохранить')?.disabled).toBe(true));
    await cabinet.fill('Новое название карты', 'Для кофе');
    await cabinet.tap('Сохранить');
    await cabinet.sees('Имя карты успешно изменено');
    expect((await firstCard()).Title).toBe('Для кофе');
    expect(TestBed.inject(CardManagerService).reinitializeCard.value).toBe(true);
  });

  it.each([
    ['CC1', 'cc1'],
    ['C12', 'cc12'],
    ['', undefined],
    ['other', undefined],
  ])('finds for the contract "%s" the loan %s', async (CONTRACT, id) => {
    const loans = ['CC12', 'CC1'].map((ID) => new CreditModel({ ID }));
    vi.spyOn(TestBed.inject(CreditService), 'getCredits').mockReturnValue(of(loans));
    const card = new CardModel({ HASH_PAN: 'A', PAN: '1', TYPE: 'Credit', CONTRACT });
    expect(
      (await firstValueFrom(TestBed.inject(CardManagerService).initCardData(card))).Credit?.Id,
    ).toBe(id);
  });
});
