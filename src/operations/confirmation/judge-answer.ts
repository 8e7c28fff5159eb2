import { ConfirmationRequest, HttpError } from '@bank/core/requests/http-error';
import { refusal } from '@bank/core/requests/judge-order';
import { unknownOutcome } from '@bank/core/requests/lost-answer';
import { ConfirmationStep } from './confirmation-step';
import { isApproved, OperationAnswer } from './protocol';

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
  step.Success = isApproved(answer);
  if (step.Success) {
    step.TransactionId = answer?.TransactionId;
    step.response = answer;
    return step;
  }
  // A request for an address also comes as a customer confirmation: the order matters.
  for (const kind of ['OTP', 'OTPAddress', 'CustomerConfirmation'] as const) {
    const request = answer?.[kind];
    if (request) return nextStep(request, kind);
  }
  if (answer?.invalidDynamicPassword) {
    const again = new ConfirmationRequest(answer.ThisTranId ?? step.ThisTranId, answer.ConfirmData);
    return nextStep(again, 'invalidDynamicPassword');
  }
  // The bank has taken the answer and names no result: that is no refusal.
  if (!answer) throw unknownOutcome();
  throw answer instanceof HttpError ? answer : refusal(answer);
}
