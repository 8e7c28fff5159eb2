import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { judgeOrder, refusal } from '@bank/core/requests/judge-order';
import { unknownOutcome } from '@bank/core/requests/lost-answer';
import { ConfirmationStep } from './confirmation-step';
import { isApproved, itemsOf, OperationAnswer } from './protocol';

export type NextStepKind = 'OTP' | 'OTPAddress' | 'CustomerConfirmation' | 'invalidDynamicPassword';

/**
 * Reads the bank's reply to a step: the same step, now confirmed, or the next one. Whatever is
 * neither is thrown, so that it can never pass for a success.
 */
export function judgeAnswer<Step extends ConfirmationStep>(
  step: Step,
  answer: OperationAnswer | undefined,
  nextStep: (request: ConfirmationRequest, kind: NextStepKind) => Step,
): Step {
  step.Success = false;
  if (isApproved(answer)) {
    // The platform approves a call that its service has turned down, with a code as without one.
    judgeOrder(answer, answer, {});
    step.Success = true;
    step.TransactionId = answer?.TransactionId;
    step.response = answer;
    return step;
  }
  // A request for an address also comes as a customer confirmation: the order matters.
  for (const kind of ['OTP', 'OTPAddress', 'CustomerConfirmation'] as const) {
    const request = answer?.[kind];
    if (request && itemsOf(request).length) return nextStep(request, kind);
  }
  if (answer?.invalidDynamicPassword) {
    const again = new ConfirmationRequest(answer.ThisTranId ?? step.ThisTranId, answer.ConfirmData);
    return nextStep(again, 'invalidDynamicPassword');
  }
  if (answer instanceof HttpError) throw answer.NeedsConfirmation ? notAsked(answer) : answer;
  // The bank has taken the answer and names no result: that is no refusal.
  throw answer?.Result ? refusal(answer) : unknownOutcome();
}

/** A reply in the form of a question that asks nothing is a no, but not one about the code. */
function notAsked(error: HttpError): HttpError {
  return refusal(error.CustomerConfirmation?.ConfirmData, error.ErrorText);
}
