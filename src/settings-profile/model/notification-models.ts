import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

/** Whose recipients are meant: those of one card, or of the client as a whole. */
export enum NotificationTokenType {
  Card = 'card',
  Customer = 'customer',
}

/** Where the server has these schemes, no others are offered. Spelled as the server does. */
export enum NotificationSchemeId {
  schema31 = 'SHEMA31',
  schema32 = 'SHEMA32',
}

/** An element of the platform's lists; the bank's own properties lie one level deeper. */
interface Element<Properties, Host = never> {
  Pid?: { Id?: string };
  Properties?: Partial<Properties> & { HostSpecificProperties?: { Properties?: Partial<Host> } };
}

export type AbonentRecord = Element<
  { Title: string; Address: string; ChannelId: string | null; SchemeId: string; Enabled: boolean },
  {
    AbonentType: string;
    BroadcastEnabled: boolean;
    DynamicAuthEnabled: boolean;
    NotificationElementList: Rows<Element<{ Enabled: boolean }>>;
  }
>;

export type ChannelRecord = Element<{ Title: string; Protocol: string; Enabled: boolean }>;

export type SchemeRecord = Element<
  { Title: string; Enabled: boolean; AllowedChannelList: unknown[] },
  {
    ForDynamicAuth: boolean;
    NotificationElementList: Rows<Element<{ Id: string; Title: string; UseMinAmount: boolean }>>;
  }
>;

export type ExtraAuthRecord = Element<{
  AuthType: string;
  OperationsClass: string;
  Enabled: boolean;
}>;

/** A phone number or an e-mail address that gets the messages of one scheme. */
export class NotificationAbonentModel {
  readonly Id?: string;
  readonly Title?: string;
  /** As the bank holds it: a phone number with its country digit. */
  readonly Address: string;
  readonly ChannelId: string | null;
  readonly SchemeId?: string;
  readonly Enabled?: boolean;
  readonly AbonentType?: string;
  readonly BroadcastEnabled?: boolean;
  readonly DynamicAuthEnabled?: boolean;
  readonly NotificationElementList: { Id?: string; Enabled?: boolean }[];

  constructor({ Pid, Properties: own = {} }: AbonentRecord) {
    const host = own.HostSpecificProperties?.Properties ?? {};
    this.Id = Pid?.Id;
    this.Title = own.Title;
    this.Address = String(own.Address ?? '');
    this.ChannelId = own.ChannelId ?? null;
    this.SchemeId = own.SchemeId;
    this.Enabled = own.Enabled;
    this.AbonentType = host.AbonentType;
    this.BroadcastEnabled = host.BroadcastEnabled;
    this.DynamicAuthEnabled = host.DynamicAuthEnabled;
    this.NotificationElementList = rowsOf(host.NotificationElementList).map((element) => ({
      Id: element.Pid?.Id,
      Enabled: element.Properties?.Enabled,
    }));
  }
}

/** How messages are delivered. */
export class MessagingChannelModel {
  readonly Id?: string;
  readonly Title?: string;
  readonly Protocol?: string;
  readonly Enabled?: boolean;

  constructor({ Pid, Properties: own = {} }: ChannelRecord) {
    this.Id = Pid?.Id;
    this.Title = own.Title;
    this.Protocol = own.Protocol;
    this.Enabled = own.Enabled;
  }
}

/** What is sent. */
export class NotificationSchemeModel {
  readonly Id: string;
  readonly Title: string;
  readonly Enabled?: boolean;
  readonly AllowedChannelList: unknown[];
  readonly ForDynamicAuth?: boolean;
  readonly NotificationElementList: { Id?: string; Title?: string; UseMinAmount?: boolean }[];
  /** The client's own recipients sit in dynamic schemes, those of a card in the others. */
  readonly IsDynamic: boolean;
  /** The card whose editor shows the scheme. */
  TokenId?: string;

  constructor({ Pid, Properties: own = {} }: SchemeRecord) {
    const host = own.HostSpecificProperties?.Properties ?? {};
    this.Id = Pid?.Id ?? '';
    this.Title = own.Title ?? '';
    this.Enabled = own.Enabled;
    this.AllowedChannelList = own.AllowedChannelList ?? [];
    this.ForDynamicAuth = host.ForDynamicAuth;
    this.NotificationElementList = rowsOf(host.NotificationElementList).map(({ Properties }) => ({
      Id: Properties?.Id,
      Title: Properties?.Title,
      UseMinAmount: Properties?.UseMinAmount,
    }));
    this.IsDynamic = this.Id.startsWith('Dynamic');
  }
}

/** A class of operations that may need a one-time code. */
export class ExtraAuthElementModel {
  readonly authType?: string;
  readonly operationsClass?: string;
  readonly enabled?: boolean;

  constructor({ Properties: own = {} }: ExtraAuthRecord) {
    this.authType = own.AuthType;
    this.operationsClass = own.OperationsClass;
    this.enabled = own.Enabled;
  }
}

export type EditAbonentRequest = ReturnType<NotificationAbonentDto['toDto']>;

/** A recipient as it is to be saved; without an `Id` it is a new one. */
export class NotificationAbonentDto {
  Id?: string;
  Address = '';
  ChannelId: string | null = null;
  SchemeId?: string;
  TokenId?: string;

  toDto(tokenType: `${NotificationTokenType}`) {
    const { Id, Address, ChannelId, SchemeId, TokenId } = this;
    return {
      Id,
      Address,
      ChannelId,
      SchemeId,
      TokenId,
      TokenType: tokenType,
      HostSpecificProperties: { DynamicAuthEnabled: true, BroadcastEnabled: false },
    };
  }
}
