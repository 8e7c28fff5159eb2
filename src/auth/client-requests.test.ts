import { TestBed } from '@angular/core/testing';
import { firstValueFrom, Observable } from 'rxjs';
import { HttpError } from '@bank/core/requests/http-error';
import { actionReply, providePhone, ScriptedBank } from './testing/scripted-bank';
import { UserService } from './user.service';

type Ask = (user: UserService) => Observable<unknown> | undefined;

interface Exchange {
  ask: Ask;
  sent?: object;
  reply?: object;
  result?: unknown;
  kept?: Partial<UserService>;
}

const aliases = (Alias?: object[]) => ({ mcp: { Body: { SelectRs: { Alias } } } });
const verdict = (Result: string) => ({ mcp: { Body: { ActionRs: { ActionResult: { Result } } } } });
const alias = { Pid: { Id: '0079215554418' } };
const answers = [{ QUESTIONID: '1', ANSWERID: '3' }];

describe("the requests about a client's profile", () => {
  let bank: ScriptedBank;
  let user: UserService;

  beforeEach(async () => {
    bank = new ScriptedBank();
    TestBed.configureTestingModule({ providers: [bank.providers, providePhone()] });
    user = TestBed.inject(UserService);
    user.resetUser();
    await firstValueFrom(user.createSession());
    await firstValueFrom(user.getUserInfo());
  });

  async function run({ ask, result, kept = {} }: Exchange): Promise<void> {
    const answer$ = ask(user);
    const answer = answer$ && (await firstValueFrom(answer$));
    if (result !== undefined) expect(answer).toEqual(result);
    expect(user).toMatchObject(kept);
  }

  it.each<[string, string | undefined, Exchange]>([
    [
      'CB_REQUESTMAILCONFIRMATION',
      'CB',
      {
        ask: (user) => user.requestMailConfirmationCB('p@bank.test', 1),
        sent: { MAIL: 'p@bank.test', ADVERTAGREE: 1 },
        reply: { ERRORCODE: 0, RESULTSTATUS: 2, RESULTTEXT: 'Отправлено' },
        result: { errorCode: 0, resultStatus: 2, resultText: 'Отправлено' },
      },
    ],
    [
      'CB_GETCLIENT_BASE',
      undefined,
      {
        ask: (user) => user.getClientBaseInfo(),
        reply: { ERRORCODE: 1, PHONENO: '9215554418' },
      },
    ],
    [
      'CB_GETCLIENTRECLAMEINFO',
      'CB',
      {
        ask: (user) => user.getClientReclameInfoCB(),
        reply: { ERRORCODE: 1 },
        result: { errorCode: 1 },
      },
    ],
    [
      'CB_GETACTUALVERSION',
      undefined,
      {
        ask: (user) => user.getClientVolatileInfo(),
        sent: { OS: 'android' },
        reply: { VERSION: '2.0', TEXTMODAL: 'В окне', TEXTMENU: 'В меню' },
        kept: { version: '2.0', userModalText: 'В окне', userMenuText: 'В меню' },
      },
    ],
    [
      'SN_GETLASTTRANSFERS',
      undefined,
      {
        ask: (user) => user.getLastTransfer(),
        reply: { ERRORCODE: 1, OPERATIONS: [{ ID: '1' }] },
        result: { operations: [] },
      },
    ],
    [
      'SN_GETLASTTRANSFERS',
      undefined,
      {
        ask: (user) => user.getLastTransfer(),
        reply: { ERRORCODE: 0, OPERATIONS: { ID: '1', FIO: 'Анна' } },
        result: { operations: [{ id: '1', fio: 'Анна' }] },
      },
    ],
    [
      'CB_CW_CHECKSMSCODE',
      'CB',
      {
        ask: (user) => user.checkSmsCode('4821', 2),
        sent: { CODE: 4821, TRYING: 2 },
        reply: { ATTEMPTLEFT: 1, ERRORMESSAGE: 'Неверный код' },
        result: { ATTEMPTLEFT: 1, errorMessage: 'Неверный код' },
      },
    ],
    [
      'CB_GETCLIENTTESTQUESTIONS',
      'CB',
      {
        ask: (user) => user.getClientTestQuestions(),
        reply: {
          COUNTANSWER: 1,
          QUESTIONLIST: [
            {
              QUESTION: 'Кому?',
              QUESTIONID: 1,
              CORRECRTANSWER: 3,
              ANSWER2: { ANSWERID: 3, ANSWERTEXT: 'Никому' },
            },
          ],
        },
        result: {
          countAnswer: 1,
          questionList: [
            {
              question: 'Кому?',
              questionId: 1,
              correctAnswer: 3,
              answer2: { answerId: 3, answerText: 'Никому' },
            },
          ],
        },
      },
    ],
    [
      'CB_CHECKCLIENTTESTQUESTION',
      'CB',
      {
        ask: (user) => user.checkClientTestQuestion(answers),
        sent: { TESTANSWERS: answers },
        reply: { CHECKRESULT: 0, RESULTLIST: [{ QUESTIONID: 1, CHECKRESULT: 1 }] },
        result: { checkResult: 0, resultList: [{ questionId: 1, checkResult: 1 }] },
      },
    ],
  ])('asks the service %s', async (SERVICE, infoType, exchange) => {
    bank.replies[SERVICE] = actionReply({ Value: exchange.reply });
    await run(exchange);
    const [{ data }] = bank.sent(SERVICE);
    expect([data?.['token'], data?.['infoType']]).toEqual(['7', infoType]);
    expect(JSON.parse(String(data?.['parameters']))).toEqual({
      SERVICE,
      IDCLIENT: '7',
      LANG: 'RU',
      ...exchange.sent,
    });
  });

  it.each<[string, string, Exchange]>([
    [
      'models/lyvPromoService',
      'getResponse',
      {
        ask: (user) => user.getPromoInfo(),
        sent: { method: 'promo_data', clientId: '7' },
        reply: { promoId: '5' },
        result: { promoId: '5' },
      },
    ],
    [
      'models/lyvPromoService',
      'getResponse',
      {
        ask: (user) => user.getPromoSuccess('5', 'N'),
        sent: { method: 'success_data', clientId: '7', promoId: '5', isAgree: 'N' },
        reply: { result: 'OK' },
        result: { result: 'OK' },
      },
    ],
    [
      'models/lyvFcmService',
      'initAuthData',
      {
        ask: (user) => user.initPushToken('', '79215554418', false, 2, 'another session'),
        sent: { token: '', phone: '79215554418', switch: 'false', type: 2 },
        reply: { success: 'false', appIdSD: 'app', tokenSD: 'bearer', tbCustomerPan: '220' },
        result: { success: false, appIdSD: 'app', tokenSD: 'bearer' },
        kept: { tbCustomerPan: '220' },
      },
    ],
    [
      'models/user',
      'setAvatar',
      {
        ask: (user) => user.setUserAvatar('AAAA'),
        sent: { avatar: { data: 'AAAA', type: 'image/jpeg' } },
      },
    ],
    [
      'models/user',
      'setAlias',
      {
        ask: (user) => user.setUserAlias('', '77'),
        sent: { numeric: '77' },
        reply: verdict('Approved'),
      },
    ],
    [
      'models/cards',
      'setPIN',
      {
        ask: (user) => user.setUserPin('2200', '1234'),
        sent: { pan: '2200', newCardPIN: '#bm#MTIzNA==#em#' },
        reply: verdict('Approved'),
      },
    ],
    [
      'payments/FpsNspk/Model',
      'getAliasList',
      {
        ask: (user) => user.getAliasList(),
        reply: aliases([alias, {}]),
        result: alias,
        kept: { clientFPSPhone: alias.Pid.Id },
      },
    ],
    [
      'payments/FpsNspk/Model',
      'getAliasInfo',
      {
        ask: (user) => user.getAliasInfo('007921'),
        sent: { alias: '007921', service: 'fps-nspk-c2c' },
        reply: aliases([alias]),
        result: alias,
      },
    ],
    [
      'payments/FpsNspk/Model',
      'setAliasPermission',
      {
        ask: (user) => user.setAliasPermission('007921', false, ['044525225']),
        sent: { alias: '007921', permissions: ['Me2Me'], action: false, bicList: ['044525225'] },
        reply: verdict('Approved'),
        result: 'Approved',
      },
    ],
  ])('asks %s for %s', async (module, action, exchange) => {
    bank.replies[action] = { data: { response: exchange.reply } };
    await run(exchange);
    const [envelope] = bank.sent(action);
    expect(envelope).toMatchObject({ module, sessionId: 'session' });
    expect(envelope.data).toEqual(exchange.sent);
  });

  it('takes a missing list of aliases for none, but fails for one alias asked by name', async () => {
    bank.replies['getAliasList'] = bank.replies['getAliasInfo'] = { data: { response: aliases() } };
    expect(await firstValueFrom(user.getAliasList())).toBeUndefined();
    await expect(firstValueFrom(user.getAliasInfo('007921'))).rejects.toBeInstanceOf(HttpError);
  });
});
