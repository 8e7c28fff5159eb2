/*
 * Takes a client from an approved case to a signed contract. The notice, if the contract has one,
 * must be signed first, which removes it from the contract's documents; then the contract is
 * checked, a code is sent, and the right code marks it signed. The steps share nothing but the
 * case with its contract and the codes held in `bank.signings`, so each call looks up the case and
 * tests it again.
 */
import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { Refusal } from '../../refusals.ts';
import { type CreditCase, NOTICE, ownCase, ownContract } from './cases.ts';

const isNotice = ({ DOCEXTID }: { DOCEXTID: string }) => DOCEXTID === NOTICE;

/** A contract that may be signed now. */
function signableContract(call: Call, one: CreditCase) {
  const { contract } = one;
  // A case without a contract and a number that belongs to another case get the same refusal, so
  // `CASEID` and `CONTRACTNO` of a request have to agree.
  if (!contract || contract.no !== call.text('CONTRACTNO')) {
    throw new Refusal(-20686, 'Кредитный договор не найден');
  }
  if (contract.isSigned) throw new Refusal(-20687, 'Кредитный договор уже подписан');
  if (contract.documents.some(isNotice)) {
    throw new Refusal(-20688, 'Сначала подпишите уведомление о показателе долговой нагрузки');
  }
  return contract;
}

/**
 * Sending, accepting and spending must all name the same type and subject, or a code would not be
 * found under the key it was sent for.
 */
const signed = ({ id }: CreditCase) => ({ type: 'CREDITCONTRACT', subject: id });

/** The client's signatures between an approval and the money. */
export const loanSigning: Area = {
  signings: {
    /** Once it is signed, the notice no longer waits among the documents. */
    NOTIFICATIONPDN: {
      purpose: 'для подписания уведомления о долговой нагрузке',
      subject: (call, { CASEID }) => {
        const one = ownCase(call, String(CASEID));
        // The absence of the notice is what marks it as signed, so a second attempt stops here.
        if (!one.contract?.documents.some(isNotice)) {
          throw new Refusal(-20689, 'Уведомление уже подписано');
        }
        return one.id;
      },
      signed: (call, id) => {
        const { contract } = ownCase(call, id);
        // Only the notice goes and the other papers stay. From then on `signableContract` lets the
        // contract through.
        if (contract) contract.documents = contract.documents.filter((paper) => !isNotice(paper));
      },
    },
  },

  services: {
    CB_CONTRACTCHECKAVAILABLESIGN: (call) => {
      const contract = signableContract(call, ownContract(call, call.text('CONTRACTNO')));
      // Stored before the signature, and a repeated check overwrites it. Any answer other than `1`
      // counts as a refusal of assignment.
      contract.mayBeAssigned = call.text('ASSIGNMENTRIGHTS') === '1';
      return { RESULT: '1', PHONE: `7${call.client.phone}` };
    },

    CB_CONTRACTSENDSMS: (call) => {
      const { bank, client } = call;
      const one = ownCase(call, call.text('CASEID'));
      signableContract(call, one);
      // The client's number is kept without the leading 7, so the last ten characters are
      // compared: 70001112233 is matched as 0001112233.
      if (call.text('PHONE').slice(-10) !== client.phone) {
        throw new Refusal(-20626, 'Подписать договор можно только кодом на ваш номер телефона');
      }
      const purpose = 'для подписания кредитного договора';
      const { ATTEMPTLEFT } = bank.signings.send(client, signed(one), purpose);
      return { RESULT: '1', ATTEMPTLEFT };
    },

    /** The money follows once the bank has looked at the signed contract. */
    CB_CONTRACTCHECKSMSCODE: (call) => {
      const { bank, client } = call;
      const one = ownCase(call, call.text('CASEID'));
      const contract = signableContract(call, one);
      if (!bank.signings.accept(client, signed(one), call.text('CODE'))) {
        throw new Refusal(-20681, 'Неверный код подтверждения');
      }
      // Reached only with an accepted code; a wrong one has left the case untouched. Once
      // `isSigned` is set below, further attempts are refused.
      bank.signings.spend(client, signed(one));
      contract.isSigned = true;
      one.status = 'НА ОФОРМЛЕНИИ';
      return {
        RESULT: '1',
        HINT: '<p>Деньги поступят на ваш счёт не позднее следующего рабочего дня.</p>',
      };
    },
  },
};
