import { tracked } from '@bank/core/reactive/tracked';
import { NotificationAbonentFormModel } from './notification-abonent-form-model';
import {
  MessagingChannelModel,
  NotificationAbonentDto,
  NotificationAbonentModel,
  NotificationSchemeModel,
} from './notification-models';
import { NotificationProtocolTable } from './notification-protocol-table';

/** One scheme with its recipients. */
export class NotificationAbonentsModel {
  @tracked accessor abonents: NotificationAbonentFormModel[];

  constructor(
    readonly dataModel: NotificationSchemeModel,
    readonly channels: readonly MessagingChannelModel[],
    recipients: readonly NotificationAbonentModel[] = [],
  ) {
    this.abonents = recipients.map((recipient) => {
      const channel = channels.find(({ Id }) => Id === recipient.ChannelId);
      const entry = NotificationProtocolTable.getProtocol(channel?.Protocol);
      return new NotificationAbonentFormModel(dataModel.TokenId, recipient, entry);
    });
  }

  /** An empty form, which joins the rows once it is saved. */
  newAbonent(protocol: string): NotificationAbonentFormModel {
    const ChannelId = this.channels.find(({ Protocol }) => Protocol === protocol)?.Id ?? null;
    const { Id: SchemeId, TokenId } = this.dataModel;
    const recipient = new NotificationAbonentModel({ Properties: { ChannelId, SchemeId } });
    const entry = NotificationProtocolTable.getProtocol(protocol);
    return new NotificationAbonentFormModel(TokenId, recipient, entry, true);
  }

  /** Shows what the bank has taken of a form: in place of the recipient's former row, or as the last one. */
  keep(form: NotificationAbonentFormModel, sent: NotificationAbonentDto, Id: string): void {
    const recipient = new NotificationAbonentModel({ Pid: { Id }, Properties: sent });
    const saved = new NotificationAbonentFormModel(form.TokenId, recipient, form.channelInfo);
    this.abonents = form.isNew
      ? [...this.abonents, saved]
      : this.abonents.map((row) => (row.dataModel === form.dataModel ? saved : row));
  }

  updateModel(): void {
    this.abonents = this.abonents.filter(({ isDeleted }) => !isDeleted);
  }
}

/** Who gets which messages about one card or, without a card's identifier, about the client. */
export class NotificationParametersModel {
  /** The schemes that have recipients, then those that the client has added. */
  @tracked accessor schemes: NotificationAbonentsModel[];
  private readonly _kept: NotificationSchemeModel[];

  constructor(
    tokenId: string | undefined,
    recipients: readonly NotificationAbonentModel[],
    readonly Channels: readonly MessagingChannelModel[],
    schemes: readonly NotificationSchemeModel[],
  ) {
    // Copies: the list of schemes is kept for the session and serves every card.
    this._kept = schemes
      .filter(({ IsDynamic }) => IsDynamic === !tokenId)
      .map((scheme) => ({ ...scheme, TokenId: tokenId }));
    this.schemes = this._kept
      .map((scheme) => {
        const own = recipients.filter(({ SchemeId }) => SchemeId === scheme.Id);
        return new NotificationAbonentsModel(scheme, Channels, own);
      })
      .filter(({ abonents }) => abonents.length);
  }

  get addableSchemes(): NotificationSchemeModel[] {
    return this._kept.filter((one) => !this.schemes.some(({ dataModel }) => dataModel === one));
  }

  addScheme(scheme: NotificationSchemeModel): void {
    if (!this.addableSchemes.includes(scheme)) return;
    this.schemes = [...this.schemes, new NotificationAbonentsModel(scheme, this.Channels)];
  }
}
