/*
 * Serves a client's banners, personal offers and one campaign. Banners are constants chosen by
 * login, while offers and campaign answers live in the bank's state, reached by passing `offers`
 * or `campaignAnswers` to `bank.state`. Closing an offer and using it both remove it from that
 * state, so the next list no longer has it. The campaign goes from being shown to being answered
 * once, after which it is not shown to that client again.
 */
import type { ClientBannerDto } from '@bank/dashboard/model/client-banner';
import type { PersonalOfferRecord } from '@bank/dashboard/model/personal-offer-model';
import type { PromoRecord, PromoSuccessRecord } from '@bank/dashboard/model/promo-model';
import type { Area } from '../calls/area.ts';
import type { Call } from '../calls/call.ts';
import { plainResponse } from '../calls/replies.ts';
import { Refusal } from '../refusals.ts';
import { programs } from './loan-applications/programs.ts';

/**
 * The name has to be a colour, a hyphen and a ground or symbol, since the artwork area draws the
 * picture from those two parts.
 */
const artwork = (name: string) => `resources/Artwork/${name}.svg`;

function banner(
  ID: number,
  title: string,
  subtitle: string,
  link: string,
  picture: string,
): ClientBannerDto {
  // The background takes its colour from the picture's name: 'green-savings' gives
  // `green-pale.svg` behind `green-savings.svg`. Mobile and direct fields get the same values.
  const [ground, logo] = [artwork(`${picture.split('-')[0]}-pale`), artwork(picture)];
  return {
    ID,
    ...{ TITLEMOBILE: title, SUBTITLEMOBILE: subtitle, LINKMOBILE: link },
    ...{ TITLEDIRECT: title, SUBTITLEDIRECT: subtitle, LINKDIRECT: link },
    ...{ IMGBGMOBILE: ground, IMGMOBILE: logo, IMGBGDIRECT: ground, IMGDIRECT: logo },
  };
}

/**
 * Kept apart because two clients' lists share this banner.
 */
const bonuses = banner(
  3,
  'Бонусы за покупки',
  'Впятеро больше в ресторанах',
  '/loyalty',
  'violet-redeem',
);

/** By login. All lists bear one date. */
const banners: Partial<Record<string, ClientBannerDto[]>> = {
  demo: [
    banner(
      1,
      'Доход каждый месяц',
      'До 15\u00a0% годовых на свободные деньги',
      '/cabinet/main/deposit-create-list',
      'green-savings',
    ),
    bonuses,
  ],
  second: [
    banner(
      2,
      'Квитанции без очередей',
      'Свет, вода и связь за пару касаний',
      '/cabinet/payment',
      'orange-bolt',
    ),
  ],
  novice: [bonuses],
};

/** Those that have been neither closed nor used, by login. */
const offers = (): Partial<Record<string, PersonalOfferRecord[]>> => {
  // Identifier and rate are taken from the first loan programme, so the offer and its subtitle
  // follow any change there. The sum and period are fixed below and repeated as words in TITLE and
  // SUBTITLE, so both places have to be changed together.
  const [loan] = programs;
  const cash = {
    OFFER_ID: 7001,
    OFFER_TYPE: 'CREDIT',
    CREDIT_PROGRAM: loan.id,
    CREDIT_SUM: 450_000,
    CREDIT_PERIOD: 36,
    CREDIT_RATE: loan.rate,
    TITLE: 'Вам одобрено 450&nbsp;000&nbsp;₽',
    SUBTITLE: `На три года под&nbsp;${loan.rate.toLocaleString('ru-RU')}&nbsp;%, без справок`,
    COLOR: '#0072b5',
    COLOR_S: '#dff3fd',
    LOGO: artwork('blue-payments'),
    LOGO_S: artwork('blue-payments'),
  };
  // The list is built anew on each call of `offers`, because `withdrawOffer` cuts entries out of
  // it; a shared constant would carry one bank's withdrawals into another.
  return { demo: [cash] };
};

function withdrawOffer(call: Call): object {
  // A client without offers gets a throwaway empty list, so the search fails and the call is
  // refused.
  const own = call.bank.state(offers)[call.client.login] ?? [];
  // The field is turned into a number so that "7001" matches 7001. A missing field becomes NaN,
  // which equals nothing and leads to the refusal.
  const place = own.findIndex(({ OFFER_ID }) => OFFER_ID === Number(call.fields['OFFER_ID']));
  if (place < 0) throw new Refusal(-20404, 'Предложение не найдено');
  // The list is changed in place, so a second call for the same offer is refused.
  own.splice(place, 1);
  return {};
}

/**
 * `promo` spreads these fields into its reply and compares `promo_id` with the answer's `promoId`.
 * The link to the rules is not here because it depends on the address of the request.
 */
const campaign = {
  promo_id: 'restaurants',
  promo_title: 'Месяц двойных бонусов',
  promo_info:
    '<p>Платите картой, как обычно, а мы удвоим бонусы за все покупки.</p><ul><li>участие бесплатное;</li><li>до 3&nbsp;000&nbsp;бонусов сверх обычных;</li><li>бонусы можно перевести в рубли.</li></ul>',
  promo_image: artwork('violet-redeem'),
  promo_bgcolor: '#d8d1fb',
  promo_button_text: 'Участвовать',
  promo_button_rule_text: 'Правила акции',
  promo_type: 'Y',
  promo_view_success: 'Y',
  promo_window_fullsize: 'Y',
} satisfies PromoRecord;

const joined = {
  success_title: 'Вы участвуете',
  success_info: 'Двойные бонусы начнут приходить со следующей покупки.',
  success_image_link: artwork('green-verified'),
  success_bgcolor: '#bfedd8',
  success_but_text: 'Отлично',
  success_fullsize: 'N',
} satisfies PromoSuccessRecord;

/** "Y" or "N" by login. */
const campaignAnswers = () => new Map<string, string>();

/** It is offered until it is answered; a `response` of "OK" means that there is none. */
function promo(call: Call): Record<string, unknown> {
  // The method "promo_data" asks for the campaign; any other method is taken as the client's
  // answer to it.
  const answers = call.bank.state(campaignAnswers);
  const { login } = call.client;
  if (call.text('method') === 'promo_data') {
    const promo_button_rule_link = `${call.incoming.origin}/api/resources/Documents/LoyaltyRules.pdf`;
    return answers.has(login) ? { response: 'OK' } : { ...campaign, promo_button_rule_link };
  }
  // The first answer stands: a second one, or one for another campaign, gets "ERROR" and changes
  // nothing.
  if (call.text('promoId') !== campaign.promo_id || answers.has(login)) return { result: 'ERROR' };
  // The answer is stored as sent. Since `has` looks only at the login, "N" ends the offering just
  // as "Y" does.
  answers.set(login, call.text('isAgree'));
  return { result: 'OK', ...joined };
}

/** What the bank offers to one client. Stories and teasers, the same for all, lie in `resources/`. */
export const advertising: Area = {
  services: {
    CB_GETCLIENTBANNERLIST: ({ client }) => ({
      UPDATEDATE: '01.12.26',
      BANNERLIST: banners[client.login] ?? [],
    }),
    CB_GETPERSONALOFFERS: ({ bank, client }) => ({
      PERSONALOFFERS: bank.state(offers)[client.login] ?? [],
    }),
    CB_CLOSEPERSONALOFFER: withdrawOffer,
    CB_CASEBYPERSONALOFFER: withdrawOffer,
  },
  actions: { 'models/lyvPromoService server/getResponse': (call) => plainResponse(promo(call)) },
  controls: {
    /** What the clients have answered to the campaign. */
    'campaign-answers': (bank) => Object.fromEntries(bank.state(campaignAnswers)),
  },
};
