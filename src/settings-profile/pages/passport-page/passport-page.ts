import {
  Component,
  computed,
  DestroyRef,
  inject,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, forkJoin, map, Observable, switchMap, throwError } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { onDisplay } from '@bank/core/navigation/on-display';
import { HttpError } from '@bank/core/requests/http-error';
import { fileToBase64 } from '@bank/core/utils/file-to-base64';
import { LyvFileService } from '@bank/files/lyv-file.service';
import { FileUploaderControl } from '@bank/forms/controls/file-uploader/file-uploader-control';
import { OrderGuards } from '@bank/operations/order-guards.service';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { PassportUploadFormModel } from '../../model/passport-upload-form-model';
import { ShownClientRecords } from '../../shown-client-records';
import { SettingsPageCss } from '../../widgets/settings-page/settings-page-css';

const MOST_FILES = 5;
const NOTICES = {
  valid: {
    type: 'default',
    text: 'Уважаемый клиент! Здесь можно обновить паспортные данные. Для этого необходимо загрузить копию всех заполненных страниц паспорта (фото или скан в формате pdf, png, jpeg)',
  },
  expired: {
    type: 'error',
    text: 'Уважаемый клиент! У вас просрочены паспортные данные. Для обновления паспортных данных необходимо вложить копию всех заполненных страниц паспорта (фото или скан в формате pdf, png, jpeg)',
  },
  underCheck: { type: 'attention', text: 'Данные паспорта находятся на проверке' },
  refused: {
    type: 'error',
    text: 'Уважаемый клиент! Паспортные данные не могут быть изменены на основании представленных копий. Просим направить обновленные файлы, изображение должно быть читаемо. Для обновления паспортных данных необходимо повторно вложить копию всех заполненных страниц паспорта (фото или скан в формате pdf, png, jpeg)',
  },
};

const notPrepared = () => throwError(() => HttpError.create('Произошла ошибка. Попробуйте позже'));

/** Hands the pages of a new passport in for checking. */
@Component({
  imports: [
    AlertComponent,
    EmptyStateComponent,
    FileUploaderControl,
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    SettingsPageCss,
    UiButtonComponent,
  ],
  template: `
    <new-header label="Обновление паспорта" />
    <ion-content>
      <div class="settings-page" settings-page-shared-css>
        <tv-load
          page
          class="settings-page__body"
          shape="text"
          failed="Не удалось загрузить ваши данные"
          [of]="records.load"
        >
          @if (notice(); as notice) {
            <tv-alert withIcon [type]="notice.type" [disabledParts]="['Header', 'Aside']">{{
              notice.text
            }}</tv-alert>
          }
          @if (takesFiles()) {
            @let form = clientPassInfo();
            <file-uploader-control [model]="form.passport" [form]="form.Form" />
            <div class="settings-page__footer">
              <tv-ui-button [enabled]="form.canBeSent" (onClick)="loadPass()"
                >Отправить на проверку</tv-ui-button
              >
            </div>
          } @else if (!notice()) {
            <tv-empty-state
              page
              text="Обновить паспорт здесь сейчас нельзя"
              note="Если он изменился, обратитесь в отделение банка"
            />
          }
        </tv-load>
      </div>
    </ion-content>
    <loader [loading]="guard.isBusy()" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class PassportPageComponent {
  private readonly _user = inject(UserService);
  private readonly _files = inject(LyvFileService);
  private readonly _modals = inject(ModalService);
  private readonly _navigation = inject(NavController);
  private readonly _page = inject(DestroyRef);
  private readonly _isOnDisplay = onDisplay();
  private readonly _state = computed(() => {
    const { exppassport, exppassportstatus } = this.records.clientInfo() ?? {};
    return `${exppassport} ${exppassportstatus}`;
  });

  protected readonly guard = inject(OrderGuards).of('passport');
  protected readonly records = new ShownClientRecords(['base']);

  /** One for each state of the passport: its record, read once more, takes no chosen files away. */
  protected readonly clientPassInfo = computed(() => {
    this._state();
    return untracked(() => new PassportUploadFormModel());
  });

  protected readonly notice = computed(() => {
    const { exppassport: expired, exppassportstatus: status } = this.records.clientInfo() ?? {};
    if (status === 1) return NOTICES.underCheck;
    if (expired !== 0 && expired !== 1) return undefined;
    if (status === 2) return NOTICES.refused;
    return status === 0 ? NOTICES[expired ? 'expired' : 'valid'] : undefined;
  });

  protected readonly takesFiles = computed(
    () =>
      this.records.clientInfo()?.exppassportstatus === 2 ||
      (!!this.notice() && this.notice() !== NOTICES.underCheck),
  );

  protected loadPass(): void {
    const form = this.clientPassInfo();
    const files = form.passport.getValue();
    this.guard
      .send(() => this._upload(files), {
        movesMoney: false,
        stale: () => this._user.fetchClientBaseInfoState(),
        unknownAdvice: 'Если данные паспорта не окажутся на проверке, отправьте их еще раз.',
      })
      .subscribe({
        next: () => {
          form.reset();
          if (!this._page.destroyed && this._isOnDisplay()) {
            void this._navigation.navigateRoot('/cabinet/main');
          }
          this._modals.showSuccess('Данные успешно отправлены в Банк на проверку');
        },
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  private _upload(files: readonly File[]): Observable<unknown> {
    return this._files.createScanId().pipe(
      catchError(notPrepared),
      switchMap((scanId) => {
        if (files.length > MOST_FILES) throw HttpError.create('Нельзя загрузить более 5 файлов');
        const pages = files.map((file, place) =>
          fileToBase64(file).pipe(
            map((base64) => ({ filename: file.name, base64, scanId, scanCount: String(place) })),
          ),
        );
        return forkJoin(pages);
      }),
      switchMap((pages) => this._files.uploadPassport(pages)),
    );
  }
}
