/** What the phone keeps for signing in again. Stored under these names: they cannot change. */
export interface UserCredentials {
  /** A phone number or a login name, as the sign-in form gave it. */
  Login?: string;
  /** As typed. */
  Password?: string;
  Pin?: string;
  PinLength?: number;
  SystemName?: string;
  Roles?: string[];
  AccessToken?: string;
  RefreshToken?: string;
  /** The bank asked for the code word at the last password sign-in. */
  IsCodeWordAuth?: boolean;
  PinCodeAttempsRemaining?: number;
  /** Kept once the bank has accepted it. */
  CodeWord?: string;
  SelfEmployedInn?: string;
}

/** The client as the server describes them. */
export interface UserInfoRecord {
  Avatar?: { Properties?: { AvatarData?: string; AvatarInfo?: string } };
  BirthDay?: string;
  CustomerId?: string;
  LastCustomerLocation?: unknown;
  LastLogonTime?: string;
  Messaging?: unknown;
  /** Family name, given name, patronymic. */
  Name?: string;
  NumericAlias?: string;
  Sex?: unknown;
  TextAlias?: string;
  VirtualCardLimits?: unknown;
}

/** The user information of a session. It never holds a secret and never goes into the secure store. */
export interface UserCredentialsModel extends Omit<UserInfoRecord, 'Avatar'> {
  /** The picture as Base64 text, and its media type; empty without one. */
  AvatarData: string;
  AvatarInfo: string;
  CustomerId: string;
}

export function readUserInfo(record: UserInfoRecord = {}): UserCredentialsModel {
  return {
    AvatarData: record.Avatar?.Properties?.AvatarData ?? '',
    AvatarInfo: record.Avatar?.Properties?.AvatarInfo ?? '',
    BirthDay: record.BirthDay,
    CustomerId: record.CustomerId ?? '',
    LastCustomerLocation: record.LastCustomerLocation,
    LastLogonTime: record.LastLogonTime,
    Messaging: record.Messaging,
    Name: record.Name,
    NumericAlias: record.NumericAlias,
    Sex: record.Sex,
    TextAlias: record.TextAlias,
    VirtualCardLimits: record.VirtualCardLimits,
  };
}
