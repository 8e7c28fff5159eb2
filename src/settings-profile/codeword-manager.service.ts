import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { CodeWordOperationReply } from '@bank/auth/model/security-replies';
import { UserService } from '@bank/auth/user.service';
import { log } from '@bank/core/diagnostics/log';
import { ModalService } from '@bank/core/modal/modal.service';
import { refusal } from '@bank/core/requests/judge-order';
import { CodeSigning } from '@bank/operations/signing/code-signing.service';

type Approval = Partial<CodeWordOperationReply>;

/** Sets and deletes the code word. Both are orders for a guard, and deliver the bank's words of approval. */
@Service()
export class CodewordManagerService {
  private readonly _user = inject(UserService);
  private readonly _signing = inject(CodeSigning);
  private readonly _modals = inject(ModalService);

  set(codeword: string): Observable<Approval> {
    return this._user.addNewCodeword(codeword).pipe(map(approved));
  }

  /** The accepted code is itself the deletion. */
  delete(): Observable<Approval> {
    return this._signing.sign({
      send: () =>
        this._user.deleteCodeword().pipe(
          map(approved),
          map(({ trying, ATTEMPTLEFT, lifeTime }) => ({
            ATTEMPTNO: trying,
            ATTEMPTLEFT,
            lifeTime,
          })),
        ),
      check: (code, { trying }) => this._user.checkSmsCode(code, trying).pipe(map(approved)),
      wrongCodes: [-20774],
      firstTrying: 'bank',
      lastTrying: 4,
      texts: { exhausted: 'Вы исчерпали все попытки для ввода кода. Повторите попытку позднее.' },
      onGivenUp: () => this._modals.showError('Удаление кодового слова не подтверждено!'),
    });
  }

  /** A sign-in by PIN answers with letters of the word stored on the phone: a former word would be a wrong answer. */
  forgetStored(): void {
    this._user.setUserCredentials({ CodeWord: undefined }).subscribe({ error: log });
  }
}

/** An order that delivers nothing was approved without a word. */
function approved(reply: CodeWordOperationReply | undefined): Approval {
  if (reply && reply.result !== 'Approved') throw refusal(reply, reply.errorMessage);
  return reply ?? {};
}
