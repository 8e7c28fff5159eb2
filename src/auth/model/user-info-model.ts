import { capitalizeName } from '@bank/core/money/text-format-utils';
import { UserCredentialsModel } from './user-credentials-model';

/** The user information as screens show it. */
export class UserInfoModel {
  /** An address for an image element; empty without a picture. */
  readonly AvatarSrc: string;
  readonly BirthDay?: string;
  readonly CustomerId?: string;
  readonly LastCustomerLocation?: unknown;
  readonly LastLogonTime?: string;
  readonly Messaging?: unknown;
  readonly Name?: string;
  readonly FirstName: string;
  readonly NumericAlias?: string;
  readonly Sex?: unknown;
  readonly TextAlias?: string;
  readonly VirtualCardLimits?: unknown;

  constructor(info?: UserCredentialsModel | null) {
    const { AvatarData, AvatarInfo, ...client }: Partial<UserCredentialsModel> = info ?? {};
    Object.assign(this, client);
    this.AvatarSrc = AvatarData ? `data:${AvatarInfo};base64,${AvatarData}` : '';
    this.FirstName = capitalizeName(client.Name?.split(' ')[1]);
  }
}
