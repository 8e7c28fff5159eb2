/*
 * Drives a page of buttons that open modals, questions, toasts and loaders. The groups table pairs
 * each title with a function that runs only when called, and entriesOf turns a group into pairs
 * for the template. Modals opened by _open or _signContract pass through _listen, which writes the
 * outcome to the answer signal; the buttons of a question write to the same signal themselves. The
 * connection modal, the messages and the toasts leave it alone. Loaders and the page's sheet are
 * driven by signals instead of a service.
 */
import { Component, inject, signal, Type, ViewEncapsulation } from '@angular/core';
import { CodewordModalComponent } from '@bank/auth/widgets/codeword-modal/codeword-modal';
import {
  BiometricOfferType,
  OfferSetBiometricComponent,
} from '@bank/auth/widgets/offer-set-biometric/offer-set-biometric';
import { PinCodeLoginModalComponent } from '@bank/auth/widgets/pin-code-login/pin-code-login-modal';
import { MonthNames } from '@bank/core/dates/date-format-utils';
import { SystemErrorModel } from '@bank/core/errors/system-error.service';
import { ButtonModel } from '@bank/core/modal/button-model';
import { ModalService } from '@bank/core/modal/modal.service';
import { AnyModal } from '@bank/core/modal/modal-component-base';
import { AsSheet, OpenedModal, openModal, OpenModalOptions } from '@bank/core/modal/open-modal';
import { FpsInactiveCashLinkModalComponent } from '@bank/fps/widgets/inactive-cash-link-modal/inactive-cash-link-modal';
import { LeaveAppBottomSheetComponent } from '@bank/fps/widgets/leave-app-bottom-sheet/leave-app-bottom-sheet';
import { CreditCaseSmsCodeFormModel } from '@bank/loans/model/credit-case-sms-code-form-model';
import { creditMenuOf } from '@bank/loans/model/credit-links';
import { CreditCaseCheckSmsModalComponent } from '@bank/loans/widgets/check-sms-modal/credit-case-check-sms-modal';
import { ChangeClientInfoPageComponent } from '@bank/settings-profile/widgets/change-client-info/change-client-info-page';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { ActionItem, ActionsModalComponent } from '@bank/ui-kit/dialogs/actions-modal';
import { DetailModalComponent } from '@bank/ui-kit/dialogs/detail-modal';
import { HintComponent } from '@bank/ui-kit/dialogs/hint';
import { IframeModalComponent } from '@bank/ui-kit/dialogs/iframe-modal';
import { NoConnectionModalComponent } from '@bank/ui-kit/dialogs/no-connection-modal';
import { LoaderComponent, LoaderGround } from '@bank/ui-kit/loader/loader';
import { RefresherComponent } from '@bank/ui-kit/loader/refresher';
import { ModalLayerComponent } from '@bank/ui-kit/modals/modal-layer';
import { ToastsService } from '@bank/ui-kit/toasts/toasts.service';
import { GuideGroupTitleComponent } from '../../widgets/guide-group-title';
import { ShowcasePageComponent } from '../../widgets/showcase-page';
import { SampleModalComponent } from './sample-modals';

/**
 * Fourteen copies make one long paragraph with no line break. It carries nbsp entities, which turn
 * into spaces only where the text is rendered as markup.
 */
const longText =
  'Перевод отклонён банком получателя. Деньги вернутся на&nbsp;счёт в&nbsp;течение трёх рабочих дней. '.repeat(
    14,
  );

/**
 * Covers the forms an item may take: with and without CssClass, with an extra block of HTML, and
 * with a title much longer than the rest. Only the first two name an Action.
 */
const actions: ActionItem[] = [
  { Title: 'Сформировать PDF', Icon: 'download', Action: 'download' },
  { Title: 'Поделиться', Icon: 'export', Action: 'share', CssClass: 'unblock' },
  {
    Title: 'Заблокировать карту до дальнейшего распоряжения владельца',
    Icon: 'lock',
    CssClass: 'blocked',
    InnerHtmlAdditionalBlock: 'Её можно разблокировать <b>в любое время</b>',
  },
  { Title: 'Закрыть счёт', Icon: 'x_medium', CssClass: 'close' },
  { Title: 'Переименовать', Icon: 'rename', CssClass: 'secondary' },
];

/** Opens every modal, dialog, toast and loader in its states. */
@Component({
  selector: 'modals-page',
  imports: [
    GuideGroupTitleComponent,
    HintComponent,
    LoaderComponent,
    ModalLayerComponent,
    RefresherComponent,
    ShowcasePageComponent,
    UiButtonComponent,
  ],
  templateUrl: './modals-page.html',
  styleUrl: './modals-page.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ModalsPage {
  private readonly _modals = inject(ModalService);
  private readonly _toasts = inject(ToastsService);
  /**
   * Raised by the page sheet entry below; no method of the class lowers it, so closing is up to
   * the template.
   */
  protected readonly isSheetOpen = signal(false);
  /**
   * Null means that no loader is shown; otherwise it holds the ground of the one on show.
   */
  protected readonly loaderGround = signal<LoaderGround | null>(null);
  protected readonly answer = signal('Ответ появится здесь');
  protected readonly months = MonthNames;

  /**
   * Arrow functions keep this bound to the page. The entries of the last group are made at once
   * from four grounds, giving keys such as "loader blur", and each function holds its own ground.
   */
  protected readonly groups: { title: string; entries: Record<string, () => unknown> }[] = [
    {
      title: 'Модальные окна',
      entries: {
        // Passes one string because initialize of SampleModalComponent takes one; the next three
        // entries open the same modal with other options.
        Код: () => this._open(SampleModalComponent, { heightModal: 'auto' }, 'Подтверждение'),
        'На весь экран': () => this._open(SampleModalComponent, {}, 'Новый перевод'),
        'Почти весь экран': () =>
          this._open(SampleModalComponent, { heightModal: 'height-95-percent' }, 'Выбор счёта'),
        'Не закрывается касанием рядом': () =>
          this._open(
            SampleModalComponent,
            { heightModal: 'auto', offOverlayClose: true },
            'Обязательное подтверждение личности предпринимателя',
          ),
        'Список действий': () =>
          this._open(ActionsModalComponent, { heightModal: 'auto' }, actions, 'Реквизиты'),
        'Меню кредита': () =>
          this._open(
            ActionsModalComponent,
            { heightModal: 'auto' },
            creditMenuOf({ Type: 'credit', isGpAnyInfo: false }),
            'Действия',
          ),
        'Подпись договора': () => this._signContract(),
        'Внешняя ссылка': () =>
          this._open(
            LeaveAppBottomSheetComponent,
            { heightModal: 'auto' },
            'https://shop.example/orders/2026/48150?utm_source=qr',
          ),
        'Ссылка кассы': () => this._open(FpsInactiveCashLinkModalComponent, {}),
        // The doubled backslash puts a backslash and the letter n into the text, not a line break,
        // so the modal receives both characters as they are.
        Подробности: () => this._open(DetailModalComponent, {}, `Первая строка\\n${longText}`),
        'Веб-страница': () =>
          this._open(IframeModalComponent, {}, `${location.origin}/favicon.svg`),
        'Не веб-страница': () => this._open(IframeModalComponent, {}, 'data:text/html,1'),
        'Нет соединения': () => this._loseConnection(),
        'Лист страницы': () => this.isSheetOpen.set(true),
      },
    },
    {
      title: 'Вход и данные клиента',
      entries: {
        'Слово из договора': () => this._open(CodewordModalComponent, { heightModal: 'auto' }),
        'Вход по ПИН': () => this._open(PinCodeLoginModalComponent, { heightModal: 'full' }),
        Биометрия: () =>
          this._open(
            OfferSetBiometricComponent,
            { heightModal: 'auto' },
            BiometricOfferType.biometric,
          ),
        'Изменение данных': () =>
          this._open(ChangeClientInfoPageComponent, { heightModal: 'auto' }),
      },
    },
    {
      title: 'Сообщения',
      entries: {
        // This group calls ModalService directly instead of _open, so nothing here listens for the
        // closing and the answer stays as it was.
        Ошибка: () => this._modals.showError('Недостаточно средств на&nbsp;счёте'),
        'Длинная ошибка': () => this._modals.showError(longText, true),
        'Сбой системы': () => this._modals.showError(SystemErrorModel.create()),
        Сведения: () =>
          this._modals.showInfo('Завтра с&nbsp;2:00 до&nbsp;4:00 переводы недоступны'),
        Успех: () => this._modals.showSuccess('Лимит по карте изменён'),
        Неизменное: () => this._modals.showStatic('Это займёт до минуты', 'Готовим документ'),
      },
    },
    {
      title: 'Вопросы',
      entries: {
        'Во весь экран': () =>
          this._modals.showConfirm(
            'Вы уверены, что хотите выйти?',
            this._answer('Да'),
            this._answer('Нет'),
            'Незавершённый перевод не сохранится',
          ),
        'Со знаком': () =>
          this._modals.showConfirm(
            'Карта выпущена',
            this._answer('К карте'),
            null,
            undefined,
            true,
            'modal_confirm is-success',
          ),
        'В листе': () =>
          this._modals.showConfirmNew(
            'Удалить шаблон',
            this._answer('Удалить'),
            this._answer('Отмена'),
            'Шаблон «Квартплата» исчезнет из&nbsp;списка. Автоплатёж по&nbsp;нему прекратится.',
          ),
      },
    },
    {
      title: 'Всплывающие сообщения',
      entries: {
        Короткое: () => this._toasts.showToast('Скопировано в буфер обмена'),
        'До закрытия': () =>
          this._toasts.showAttentionToast('Что-то пошло не так. Попробуйте позже'),
        Убрать: () => this._toasts.closeAll(),
      },
    },
    {
      title: 'Ожидание',
      entries: Object.fromEntries(
        (['color', 'blur', 'white', 'black'] as const).map((ground) => [
          `loader ${ground}`,
          () => this._wait(ground),
        ]),
      ),
    },
  ];

  /**
   * Object.entries keeps the order in which the keys were written, because none of them looks like
   * an integer, so the template gets the buttons in the order of the table.
   */
  protected entriesOf(group: (typeof this.groups)[number]): [string, () => unknown][] {
    return Object.entries(group.entries);
  }

  /**
   * Imitates a reload: the refresher waits for 1.5 seconds and is then told that the work is done.
   * The arrow function calls complete on the refresher, so it keeps its this.
   */
  protected reload(refresher: RefresherComponent): void {
    setTimeout(() => refresher.complete(), 1500);
  }

  /**
   * The types tie data to the chosen modal: whatever follows options must match the parameters of
   * its initialize, so a missing or wrong argument fails at compile time. The rest parameter
   * gathers them into the array that openModal takes.
   */
  private _open<T extends AnyModal>(
    type: Type<T>,
    options: OpenModalOptions,
    ...data: Parameters<T['initialize']>
  ): void {
    this._listen(openModal(this._modals, type, data, options));
  }

  /**
   * Opens the modal itself and not through _open, because it needs the content to hook confirmExit
   * before the modal goes to _listen.
   */
  private _signContract(): void {
    const given = new CreditCaseSmsCodeFormModel();
    const modal = openModal(this._modals, CreditCaseCheckSmsModalComponent, [given], AsSheet);
    // "Отмена" tells what leaving means before it closes anything.
    modal?.content.confirmExit.subscribe(() => {
      modal.content.confirmationText = 'Кредитный договор не подписан!';
      modal.content.isConfirmExit = true;
    });
    this._listen(modal);
  }

  /**
   * Accepts undefined, since openModal may give no modal; optional chaining then skips both
   * subscriptions. The two handlers write to one signal, so the later event decides what is shown.
   * A submit without a value reads as "Ответ: undefined".
   */
  private _listen(modal: OpenedModal<AnyModal> | undefined): void {
    modal?.content.submit.subscribe((result: unknown) => {
      this.answer.set(`Ответ: ${String(result)}`);
      modal.close();
    });
    modal?.onClose.subscribe(() => this.answer.set('Закрыто клиентом'));
  }

  /**
   * Does not go through _listen, so neither outcome reaches the answer. No data is given to this
   * modal, hence undefined where other calls have an array.
   */
  private _loseConnection(): void {
    const options = { isHttpError: true, hideClose: true, offOverlayClose: true };
    const modal = openModal(this._modals, NoConnectionModalComponent, undefined, options);
    // The close function is handed over without its object, here and in the timer below, so it has
    // to work without this.
    modal?.content.OnClose.subscribe(modal.close);
    modal?.content.TryRepeat.subscribe(() => {
      // Stays on for the 1.5 seconds before the modal closes, as if the connection were being
      // tried again.
      modal.content.Loading = true;
      setTimeout(modal.close, 1500);
    });
  }

  /**
   * Setting the signal shows the loader and null takes it away after 1.5 seconds, so there is no
   * loader object to keep or close.
   */
  private _wait(ground: LoaderGround): void {
    this.loaderGround.set(ground);
    setTimeout(() => this.loaderGround.set(null), 1500);
  }

  /**
   * Builds a new button on each call, and the entries call it when a question opens, so questions
   * share no buttons. With the title "Да" a click gives "Ответ: Да".
   */
  private _answer(title: string): ButtonModel {
    const button = new ButtonModel(title);
    button.onClick = () => this.answer.set(`Ответ: ${title}`);
    return button;
  }
}
