/*
 * Shows a list of contact links, followed by a link to the security advice. The bank's details
 * arrive as a signal; from it and the client's card one computed value picks the heading, and
 * another builds the rows for the bank or the partner. Until the details arrive, or if their
 * request fails, the heading is the general one and only the security link is shown.
 */
import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, EMPTY } from 'rxjs';
import { UserService } from '@bank/auth/user.service';
import { BankInfoService } from '@bank/core/lookups/bank-info.service';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { InAppBrowserDirective } from '@bank/ui-kit/directives/in-app-browser.directive';
import { IconComponent } from '@bank/ui-kit/icon/icon';
import { isPartnerCard, partnerHotlines } from '../../help/partner-hotlines';

/** The help screen: how to reach the bank or, for holders of its card, the partner. */
@Component({
  imports: [IconComponent, InAppBrowserDirective],
  template: `
    <h2>
      {{
        isTorvane()
          ? 'Есть вопросы по обслуживанию банковской карты TORVANE и использованию интерактивной платформы?'
          : 'Помощь'
      }}
    </h2>
    @for (contact of contacts(); track contact.address) {
      <a class="chat-info__item" [href]="contact.address">
        <span class="chat-info__icon"><tv-icon [name]="contact.icon" /></span>
        <span
          >{{ contact.title }}<small>{{ contact.note }}</small></span
        >
        <tv-icon name="navigate_next" />
      </a>
    }
    <a class="chat-info__item" regime="pureUrl" [href]="securityPage" [inAppBrowser]="securityPage">
      <span class="chat-info__icon"><tv-icon name="website" /></span>
      <span>Рекомендации по безопасности<small>Официальный сайт банка</small></span>
      <tv-icon name="navigate_next" />
    </a>
  `,
  styleUrl: './chat-info.scss',
  host: { class: 'chat-info' },
  encapsulation: ViewEncapsulation.None,
})
export class ChatInfoComponent extends ModalComponentBase {
  private readonly _user = inject(UserService);
  private readonly _settings = SettingsLoader.Instance;

  /**
   * The bank's site steps in only for null or undefined; an empty securityPage would be kept.
   */
  protected readonly securityPage = this._settings.securityPage ?? this._settings.bankSite ?? '';
  /**
   * toSignal rethrows a source's error whenever the signal is read, which would break the
   * template. Ending with EMPTY leaves the value undefined instead.
   */
  protected readonly bankInfo = toSignal(
    inject(BankInfoService)
      .getBankInfo(true)
      .pipe(catchError(() => EMPTY)),
  );
  /**
   * The card is looked at only once the details are there, so the heading and the contacts change
   * together.
   */
  protected readonly isTorvane = computed(
    () => !!this.bankInfo() && isPartnerCard(this._user.tbCustomerPan),
  );
  protected readonly contacts = computed(() => {
    if (this.isTorvane()) {
      return partnerHotlines().map(({ shown, dialled, note }) => phone(shown, dialled, note));
    }
    const { tel, formatTel, email } = this.bankInfo() ?? {};
    // Without a telephone number the list stays empty, even if there is an e-mail address.
    if (!tel) return [];
    // The formatted number is only for reading: with tel '123' and formatTel '1-23' the row shows
    // 1-23 and links to tel:123.
    const call = phone(formatTel ?? tel, tel, 'Телефон контакт-центра');
    if (!email) return [call];
    return [
      call,
      { icon: 'mail', title: email, note: 'E-mail контакт-центра', address: `mailto:${email}` },
    ];
  });
}

/**
 * The address is also the key by which the template tracks its rows, so numbers within one list
 * should differ.
 */
function phone(title: string, number: string, note: string) {
  return { icon: 'phone', title, note, address: `tel:${number}` };
}
