/*
 * Runs a multiple-choice test as a form with one radio control per question. The constructor's
 * list gives the controls, named `TestAnswer1`, `TestAnswer2` and so on, and `step` picks both the
 * question and its control. At a step a choice is made, `check` locks it and reveals the verdict,
 * and `next` moves on and hides the verdict again. `updateModel` gathers the choices.
 */
import { ClientTestQuestionsReply, TestAnswer } from '@bank/auth/model/security-replies';
import { tracked } from '@bank/core/reactive/tracked';
import { ControlModel } from '@bank/forms/model/control-model';
import { FormModel } from '@bank/forms/model/form-model';
import {
  RadioButtonControlModel,
  RadioButtonItemModel,
  RadioButtonType,
} from '@bank/forms/model/radio-button-control-model';

export type ClientTestQuestion = NonNullable<ClientTestQuestionsReply['questionList']>[number];
export type ClientTestAnswer = NonNullable<ClientTestQuestion['answer1']>;

/** One run through the security test: a question is answered, judged at once, and left for the next. */
export class SecurityTestFormModel extends FormModel<TestAnswer[]> {
  /** The number of the question shown, from 1. */
  @tracked accessor step = 1;
  @tracked accessor isAnswered = false;

  constructor(readonly questionList: readonly ClientTestQuestion[]) {
    super(() => []);
    this.initialize();
  }

  get question(): ClientTestQuestion | undefined {
    // Steps count from 1 and the list from 0; an empty list gives undefined.
    return this.questionList.at(this.step - 1);
  }

  get control(): RadioButtonControlModel<ClientTestAnswer> | null {
    return this.getControl(`TestAnswer${this.step}`);
  }

  get selectedAnswer(): ClientTestAnswer | undefined {
    return this.control?.CurrentValue ?? undefined;
  }

  /** Known only once the question is answered. */
  get rightAnswer(): ClientTestAnswer | undefined {
    const items = this.isAnswered ? this.control?.Items : undefined;
    // `getControls` marks the right answer with the 'success' icon, and this finds it again by
    // that mark.
    return items?.find(({ IconName }) => IconName === 'success')?.Model;
  }

  get result(): '' | 'success' | 'fail' {
    if (!this.isAnswered) return '';
    // Compares by identity, so the radio items have to hand back the very answer objects they were
    // given.
    return this.selectedAnswer === this.rightAnswer ? 'success' : 'fail';
  }

  check(): void {
    if (!this.selectedAnswer) return;
    this.isAnswered = true;
    this.control?.setReadonly(true);
  }

  /** False after the last question. */
  next(): boolean {
    // With 3 questions, a call at step 3 changes nothing and the verdict stays on view.
    if (this.step >= this.questionList.length) return false;
    this.step++;
    this.isAnswered = false;
    return true;
  }

  override updateModel(answers: TestAnswer[]): void {
    this.questionList.forEach(({ questionId }, index) => {
      const chosen = this.getFormValue<ClientTestAnswer>(`TestAnswer${index + 1}`);
      // Unanswered questions are left out, so the result can be shorter than the list.
      if (chosen)
        answers.push({ QUESTIONID: String(questionId), ANSWERID: String(chosen.answerId) });
    });
  }

  protected override getControls(): ControlModel[] {
    return this.questionList.map(({ answer1, answer2, answer3, correctAnswer }, index) => {
      const items = [answer1, answer2, answer3]
        .filter((answer) => !!answer)
        .map((answer) => {
          // Both ids go through String, so a number 2 and a text '2' match.
          const mark = String(answer.answerId) === String(correctAnswer) ? 'success' : 'fail';
          return new RadioButtonItemModel(answer.answerText, answer, answer.commentText, mark);
        });
      return new RadioButtonControlModel(`TestAnswer${index + 1}`, null, items, {
        type: RadioButtonType.Rectangle,
      });
    });
  }
}
