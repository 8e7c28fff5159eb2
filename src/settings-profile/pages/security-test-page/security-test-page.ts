import { Component, inject, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { defaultIfEmpty, filter, map } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { untilSessionEnds } from '@bank/core/reactive/until-session-ends';
import { RadioButtonControl } from '@bank/forms/controls/radio-button-control/radio-button-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { backToSecurity } from '../../back-to-security';
import { SecurityTestFormModel } from '../../model/security-test-form-model';
import { SettingsPageCss } from '../../widgets/settings-page/settings-page-css';
import { SecurityTestResultModalComponent } from './security-test-result-modal';

/** A short quiz on safe banking. Each answer is judged here at once; the bank judges the whole. */
@Component({
  imports: [
    IonContent,
    LoadComponent,
    NewHeaderComponent,
    RadioButtonControl,
    SettingsPageCss,
    UiButtonComponent,
  ],
  templateUrl: './security-test-page.html',
  styleUrl: './security-test-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SecurityTestPageComponent {
  private readonly _user = inject(UserService);
  private readonly _modals = inject(ModalService);
  private readonly _leave = backToSecurity();
  private readonly _untilSessionEnds = untilSessionEnds();

  protected readonly test = new Load(() =>
    this._user.getClientTestQuestions().pipe(
      map((reply) => reply?.questionList),
      filter(Boolean),
      map((questions) => new SecurityTestFormModel(questions)),
    ),
  );

  constructor() {
    this.test.load();
  }

  /** "Далее" takes the place of "Ответить": the second tap of a double one would skip the verdict. */
  protected proceed(form: SecurityTestFormModel, { detail: taps }: MouseEvent): void {
    if (taps === 2) return;
    if (form.isAnswered) this._next(form);
    else form.check();
  }

  private _next(form: SecurityTestFormModel): void {
    if (form.next()) return;
    askInModal(
      this._modals,
      SecurityTestResultModalComponent,
      [form.questionList, form.toModel()],
      {},
    )
      .pipe(defaultIfEmpty('finish'), this._untilSessionEnds())
      .subscribe((wish) => (wish === 'again' ? this.test.loadAnew() : this._leave()));
  }
}
