import { Component, inject, ViewEncapsulation } from '@angular/core';
import { filter, map } from 'rxjs';
import { ClientTestCheckReply, TestAnswer } from '@bank/auth/model/security-replies';
import { UserService } from '@bank/auth/user.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { OperationSuccessCss } from '@bank/ui-kit/result/operation-success-css';
import { ClientTestQuestion } from '../../model/security-test-form-model';

/** Has the bank judge the answers, and shows its verdict. */
@Component({
  selector: 'security-test-result-modal',
  imports: [LoadComponent, OperationSuccessCss, SvgComponent, UiButtonComponent],
  templateUrl: './security-test-result-modal.html',
  styleUrl: './security-test-result-modal.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SecurityTestResultModalComponent extends ModalComponentBase<'finish' | 'again'> {
  private readonly _user = inject(UserService);
  private _questions: readonly ClientTestQuestion[] = [];
  private _answers: readonly TestAnswer[] = [];

  protected readonly verdict = new Load(() =>
    this._user.checkClientTestQuestion(this._answers).pipe(
      // A reply without a verdict is a failed check.
      filter((reply): reply is ClientTestCheckReply => /^[01]$/.test(String(reply?.checkResult))),
      map((reply) => this._read(reply)),
    ),
  );

  override initialize(
    questions: readonly ClientTestQuestion[],
    answers: readonly TestAnswer[],
  ): void {
    this._questions = questions;
    this._answers = answers;
    this.verdict.load();
  }

  private _read({ checkResult, resultList = [] }: ClientTestCheckReply) {
    return {
      isPassed: isRight(checkResult),
      right: resultList.filter((result) => isRight(result.checkResult)).length,
      all: this._questions.length,
      rows: this._questions.flatMap(({ questionId, question }) =>
        resultList
          .filter((result) => String(result.questionId) === String(questionId))
          .map((result) => ({ question, isRight: isRight(result.checkResult) })),
      ),
    };
  }
}

function isRight(mark: unknown): boolean {
  return Number(mark) === 1;
}
