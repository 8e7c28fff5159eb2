/*
 * Keeps a code word on the client record and scores a quiz on safe behaviour. A client sets the
 * word with one call and proves it with another. Taking it away needs two calls in order: the
 * first texts a code and notes it in `sent`, the second compares the code and clears the word.
 * `sent` is keyed by the client object itself, so both calls must get the same object.
 */
import { randomInt } from 'node:crypto';
import type { Client } from '../books/records.ts';
import { safetyTest } from '../books/seed/safety-test.ts';
import type { Area } from '../calls/area.ts';
import { Refusal } from '../refusals.ts';

/**
 * In seconds: it goes out as LifeTime and is multiplied by 1000 before it is compared with
 * milliseconds.
 */
const lifetime = 180;
/** Codes that have been sent to take a code word away, by client. */
const sent = new WeakMap<Client, { code: number; at: Date; attemptsLeft: number }>();

/** The code word for talks with the contact centre, and the test on safe behaviour. */
export const security: Area = {
  services: {
    CB_ADDCODEWORD: (call) => {
      const word = call.text('CODEWORD').trim();
      if (word.length < 3 || word.length > 30) {
        throw new Refusal(-20771, 'В кодовом слове должно быть от 3 до 30 символов');
      }
      call.client.codeWord = word;
      return { INFOMESSAGE: 'Кодовое слово установлено' };
    },

    CB_GETCLIENTCODEWORD: (call) => {
      const { codeWord } = call.client;
      if (!codeWord || call.text('CODEWORD').toLowerCase() !== codeWord.toLowerCase()) {
        throw new Refusal(-20772, 'Неверное кодовое слово');
      }
      return {};
    },

    /** Sends a code by SMS; the word is taken away when the code comes back. */
    CB_DELETECODEWORD: ({ bank, client }) => {
      if (!client.codeWord) throw new Refusal(-20773, 'Кодовое слово не установлено');
      // A client without an entry starts from 4, so the first code leaves 3 and reports TRYING 1,
      // the fourth leaves 0, and a fifth would give -1 and is refused.
      const attemptsLeft = (sent.get(client)?.attemptsLeft ?? 4) - 1;
      if (attemptsLeft < 0) throw new Refusal(-20775, 'Новые коды закончились. Попробуйте завтра');
      // The code travels as a number, which would lose a leading zero.
      const code = randomInt(1000, 10_000);
      // A new code replaces the one before it, so an earlier SMS stops working.
      sent.set(client, { code, at: bank.now(), attemptsLeft });
      bank.sms(client, `Код ${code} для удаления кодового слова. Никому его не сообщайте`);
      return { TRYING: 4 - attemptsLeft, LifeTime: lifetime, ATTEMPTLEFT: attemptsLeft };
    },

    CB_CW_CHECKSMSCODE: (call) => {
      const { bank, client } = call;
      const last = sent.get(client);
      // At exactly 180 seconds the code still works. A missing entry counts as expired, which lets
      // the next line read `last` without a check.
      const expired = !last || bank.now().getTime() - last.at.getTime() > lifetime * 1000;
      if (expired || call.text('CODE') !== String(last.code)) {
        throw new Refusal(-20774, 'Неверный код');
      }
      // A code works once. The count of codes goes with the entry, so the next removal starts from
      // 4 again.
      sent.delete(client);
      client.codeWord = undefined;
      return { INFOMESSAGE: 'Кодовое слово удалено' };
    },

    // Questions and answers are numbered from 1, and `right` is such a number: with `right` 2, the
    // answer at index 1 becomes ANSWER2 and is marked 'Верно'.
    CB_GETCLIENTTESTQUESTIONS: () => {
      return {
        COUNTANSWER: safetyTest.length,
        UPDATEDATE: '2026-01-15',
        QUESTIONLIST: safetyTest.map(({ question, answers, right, comment }, index) => ({
          QUESTIONID: String(index + 1),
          QUESTION: question,
          CORRECRTANSWER: String(right),
          ...Object.fromEntries(
            answers.map((text, answer) => [
              `ANSWER${answer + 1}`,
              {
                ANSWERID: String(answer + 1),
                ANSWERTEXT: text,
                CHECKMESSAGE: answer + 1 === right ? 'Верно' : 'Неверно',
                COMMENTTEXT: comment,
              },
            ]),
          ),
        })),
      };
    },

    CB_CHECKCLIENTTESTQUESTION: (call) => {
      const given = (call.fields['TESTANSWERS'] ?? []) as {
        QUESTIONID: string;
        ANSWERID: string;
      }[];
      // An unknown question number finds no entry and scores 0 instead of failing.
      const results = given.map(({ QUESTIONID, ANSWERID }) => ({
        QUESTIONID,
        CHECKRESULT: safetyTest[Number(QUESTIONID) - 1]?.right === Number(ANSWERID) ? 1 : 0,
      }));
      const right = results.filter(({ CHECKRESULT }) => CHECKRESULT).length;
      // A later attempt with mistakes leaves the flag set.
      if (right === safetyTest.length) call.client.passedTest = true;
      return { CHECKRESULT: right === safetyTest.length ? '1' : '0', RESULTLIST: results };
    },
  },
};
