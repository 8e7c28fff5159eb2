/*
 * Shows the notice switches for the account whose number is in the route, and for its cards.
 * `smsPacket` picks that account out of the shown packages, `cardRows` joins its cards with their
 * pictures, and `toggle` hands a tap to the page's own `NotificationsManagerService`.
 */
import {
  Component,
  computed,
  inject,
  linkedSignal,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { catchError, map, of } from 'rxjs';
import { CardService } from '@bank/cards/card.service';
import { CardViewModel } from '@bank/cards/model/card-view-model';
import { ImageChangerDirective } from '@bank/ui-kit/directives/image-changer.directive';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import {
  SmsPacketAccountInfo,
  SmsPacketCardInfo,
  smsPacketName,
} from '../../model/sms-packet-info';
import { NotificationsManagerService } from '../../notifications-manager.service';
import { shownPackets } from '../../shown-packets';
import { SettingsPageCss } from '../../widgets/settings-page/settings-page-css';

/** The SMS notices of one account and of each of its cards. The switches only show what the bank holds. */
@Component({
  selector: 'account-notification-settings',
  imports: [
    EmptyStateComponent,
    ImageChangerDirective,
    IonContent,
    IonToggle,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    SettingsPageCss,
  ],
  providers: [NotificationsManagerService],
  templateUrl: './account-notification-settings.html',
  styleUrl: './account-notification-settings.scss',
  encapsulation: ViewEncapsulation.None,
})
export class AccountNotificationSettingsComponent {
  private readonly _manager = inject(NotificationsManagerService);
  /**
   * Read once, from the snapshot; without the parameter it is null, no account matches and
   * `smsPacket` stays undefined.
   */
  private readonly _number = inject(ActivatedRoute).snapshot.paramMap.get('number');
  /** They only lend their pictures: the page does without them. */
  private readonly _cards = toSignal(
    inject(CardService)
      .getCards()
      .pipe(
        map((cards) => new Map(cards.map((card) => [card.PAN, new CardViewModel(card)]))),
        catchError(() => of(undefined)),
      ),
  );

  protected readonly nameOf = smsPacketName;
  protected readonly packets = shownPackets();
  protected readonly isStarting = signal(false);
  protected readonly smsPacket = computed(() =>
    this.packets.items().find(({ ACCOUNTNO }) => ACCOUNTNO === this._number),
  );

  /** The cards that the account had when the page was opened: no row appears under the finger. */
  private readonly _listed = linkedSignal<SmsPacketAccountInfo | undefined, string[] | undefined>({
    source: this.smsPacket,
    // The first list of `HASHPAN`s wins over later ones, as `former.value` is kept once it exists,
    // an empty list included. Opened with cards A and B, the page goes on listing A and B after
    // the account gains C.
    computation: (packet, former) => former?.value ?? packet?.CARDS.map(({ HASHPAN }) => HASHPAN),
  });
  /**
   * Filters the current package, so a card that has left the account goes away and those that stay
   * show their new state. `view` is undefined until the pictures have come, or if they could not
   * be read.
   */
  protected readonly cardRows = computed(() => {
    const listed = this._listed();
    return this.smsPacket()
      ?.CARDS.filter(({ HASHPAN }) => listed?.includes(HASHPAN))
      .map((card) => ({ card, view: this._cards()?.get(card.HASHPAN) }));
  });

  protected toggle(
    { ACCOUNTNO, SMS_ACTIVE }: SmsPacketAccountInfo,
    card?: SmsPacketCardInfo,
  ): void {
    // Drops a second tap while a dialog is on its way, and a tap made while the packages are
    // awaited, when the state to be reversed may be out of date.
    if (this.isStarting() || this.packets.isAwaited) return;
    const { isLoading } = card
      ? this._manager.openModal('card', card.SMS_ACTIVE, ACCOUNTNO, card.HASHPAN)
      : this._manager.openModal('account', SMS_ACTIVE, ACCOUNTNO);
    // While the dialog is loading this emits true at once, which shuts the guard above within the
    // same tap; the false that follows opens it again and ends the stream.
    isLoading.subscribe((isStarting) => this.isStarting.set(isStarting));
  }
}
