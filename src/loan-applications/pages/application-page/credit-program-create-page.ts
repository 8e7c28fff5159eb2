import { Component, computed, inject, viewChild, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { defer, forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { ClientBaseInfoReply } from '@bank/auth/model/client-replies';
import { UserService } from '@bank/auth/user.service';
import { askQuestion } from '@bank/core/modal/ask-question';
import { ModalService } from '@bank/core/modal/modal.service';
import { whenStillHere } from '@bank/core/navigation/when-still-here';
import { orElse } from '@bank/core/reactive/or-else';
import { HttpError } from '@bank/core/requests/http-error';
import { CreditProgramService } from '@bank/loans/credit-program.service';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { LoadFailureComponent } from '@bank/ui-kit/load/load-failure';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { CreditCreateFormModel } from '../../model/credit-create-form-model';
import { CreditProgramViewModel } from '../../model/credit-program-view-model';
import { CreditCreateFormCss } from '../../widgets/shared-css/credit-css';
import { CreditCreateFormComponent } from './credit-create-form';

/**
 * For so many ms the client's data are waited for. Who fills in what the bank usually knows gets other
 * terms, so it is long; but the page itself gives up after 30 s.
 */
const CLIENT_DATA_PATIENCE = 20_000;

/** The application for one programme, with everything that its form needs to begin. */
@Component({
  selector: 'credit-program-create',
  imports: [
    AlertComponent,
    CreditCreateFormComponent,
    CreditCreateFormCss,
    IonContent,
    LoadComponent,
    LoadFailureComponent,
    NewHeaderComponent,
  ],
  templateUrl: './credit-program-create-page.html',
  encapsulation: ViewEncapsulation.None,
})
export class CreditProgramCreatePageComponent {
  private readonly _modals = inject(ModalService);
  private readonly _programs = inject(CreditProgramService);
  private readonly _route = inject(ActivatedRoute);
  private readonly _router = inject(Router);
  private readonly _user = inject(UserService);
  private readonly _whenStillHere = whenStillHere();
  private readonly _query = toSignal(this._route.queryParamMap);
  private readonly _content = viewChild.required(IonContent);
  private _offerId: string | null = null;

  protected readonly load = new Load(() => this._readForm());

  /** None or one: a new form gets a component of its own. */
  protected readonly forms = computed(() => [this.load.value() ?? []].flat());

  /** One Back too many must not cost the client what they have written. */
  get isBegun(): boolean {
    return !!this.load.value()?.isBegun;
  }

  /**
   * Another offer begins an application of its own, and so does a return after one has been sent;
   * otherwise the form is found as it was left. What the client has written goes only at her word.
   */
  ionViewWillEnter(): void {
    const offerId = this._query()?.get('offerId') ?? null;
    const isKept = this.load.hasEnded && !this.load.value()?.isSent;
    if (isKept && (!offerId || offerId === this._offerId)) return;
    const begin = () => {
      this._offerId = offerId;
      this.load.loadAnew();
    };
    if (!this.isBegun) return begin();
    const answers = { yes: 'Продолжить прежнюю', no: 'Начать новую', closed: true };
    askQuestion(this._modals, 'Вы уже заполняете заявку на этот кредит', answers).subscribe(
      (goesOn) => (goesOn ? this._whenStillHere(() => this._forgetOffer()) : begin()),
    );
  }

  protected scrollToTop(): void {
    void this._content().scrollToTop();
  }

  /** A step back from a page above the form asks no more; another tap on the offer does. */
  private _forgetOffer(): void {
    void this._router.navigate([], { relativeTo: this._route, replaceUrl: true });
  }

  private _readForm(): Observable<CreditCreateFormModel> {
    const { paramMap, queryParamMap } = this._route.snapshot;
    const id = paramMap.get('id');
    const start = {
      CALC_CREDITSUM: Number(queryParamMap.get('sum')),
      CALC_TERM: Number(queryParamMap.get('period')),
    };
    return this._programs.getCreditProgramList().pipe(
      map((records) => records.find(({ programId }) => String(programId) === id)),
      switchMap((record) => {
        if (!record) throw HttpError.create('');
        const program = new CreditProgramViewModel(record, start);
        return forkJoin([
          this._programs.getCreditAnketa(program.programId),
          this._clientInfo(),
          this._user.getUserInfo(),
        ]).pipe(
          switchMap(([description, { exppassport, advertAgree }, { Name: userName = '' }]) =>
            this._programs.getCreditCaseClientInfo().pipe(
              orElse(undefined, CLIENT_DATA_PATIENCE),
              map(
                (prefillList) =>
                  new CreditCreateFormModel(description, program, {
                    prefillList,
                    isPasportExpired: exppassport !== 0,
                    advertAgree,
                    userName,
                    personalOfferId: this._offerId,
                  }),
              ),
            ),
          ),
        );
      }),
      map((form) => {
        if (!form.steps.length) throw HttpError.create('');
        return form;
      }),
    );
  }

  private _clientInfo(): Observable<Partial<ClientBaseInfoReply>> {
    return defer(() => {
      const known = this._user.getClientBaseInfoState();
      return known && Object.keys(known).length ? of(known) : this._user.getClientBaseInfo();
    });
  }
}
