/*
 * Serves a few fixed texts as PDF documents, laid out anew for each request. The last part of the
 * path names the paper, `papers` gives its title and paragraphs, and `pdf` turns them into the
 * body of the reply.
 */
import { bank } from '../books/numbers.ts';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { Reply } from '../calls/replies.ts';
import { pdf } from '../web/pdf.ts';

/** The bank's printed papers by their file name: a title, then paragraphs. */
const papers: Record<string, readonly [string, ...string[]]> = {
  Tariff: [
    'Тарифы для частных клиентов',
    'Открытие и обслуживание счёта в рублях и долларах: бесплатно.',
    'Дебетовая и виртуальная карта: выпуск и обслуживание бесплатно.',
    'Переводы между своими счетами и клиентам банка: бесплатно.',
    'Переводы по номеру телефона: до 100 000 ₽ в месяц бесплатно, далее 0,5%, не больше 1500 ₽ за перевод.',
    'Переводы по реквизитам: 30 ₽.',
    'СМС об операциях: 69 ₽ в месяц за счёт со всеми его картами. Push-уведомления бесплатно.',
  ],
  Deposit: [
    'Условия вкладов',
    'Вклад открывается на имя клиента в день поступления денег. Проценты начисляются за каждый день со следующего дня.',
    'Вклады застрахованы государством на сумму до 1 400 000 ₽.',
  ],
  Soglasie: [
    'Согласие на обработку персональных данных',
    `Я разрешаю ${bank.name} обрабатывать мои персональные данные, чтобы заключить и исполнять договор.`,
    'Согласие действует до его отзыва. Отозвать его можно в любом отделении банка.',
  ],
  Pamyatka_PP_new: [
    'Как заполнить платёжное поручение',
    'Укажите ИНН, КПП и счёт получателя, БИК его банка, сумму и назначение платежа.',
    'Для платежей в бюджет понадобятся ещё КБК, ОКТМО, основание и период.',
  ],
};

/**
 * A paper added to `papers` is served at once under its key, with no other change here.
 */
export const papersOfBank: Area = {
  paths: {
    'GET /api/resources/Documents/*': async ({ incoming }: Call) => {
      // One pattern cuts both ends, which is why it needs the `g` flag: all up to the last slash,
      // then a closing `.pdf`. `/api/resources/Documents/Tariff.pdf` gives `Tariff`, and so does
      // the path without the extension. Case matters.
      const name = incoming.path.replace(/^.*\/|\.pdf$/g, '');
      const paper = papers[name];
      // An unknown name gets no reply from this handler, neither a page nor a refusal.
      if (!paper) return undefined;
      const [title, ...paragraphs] = paper;
      return new Reply(200, await pdf(title, paragraphs), 'application/pdf');
    },
  },
};
