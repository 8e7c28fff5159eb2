import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

/** An address as the bank knows it; it goes back as it came, but for a `type` in text form. */
export interface UbsAddress {
  /** "1" residence, "2" post, "3" temporary registration. */
  type?: string | number;
  postalCode?: string;
  region?: string;
  city?: string;
  street?: string;
  house?: string;
  flat?: string;
  /** The whole address in one line. */
  address?: string;
  regionCode?: string;
}

export type UbsAddressName = 'TemporaryRegistrationAddress' | 'ResidenceAddress' | 'PostalAddress';

/** The addresses that the client has picked from suggestions. */
export type PickedAddresses = Partial<Record<UbsAddressName, UbsAddress>>;

export interface UbsQuestionnaireRecord {
  idClient?: number | string;
  lastName?: string;
  firstName?: string;
  secondName?: string;
  birthDate?: string;
  birthPlace?: string;
  document?: { no?: string; docDate?: string; givenPlace?: string; dept?: string };
  addrList?: Rows<UbsAddress>;
  inn?: string;
  snils?: string;
  phone?: string;
  email?: string;
}

export type UbsQuestionnaireData = ReturnType<typeof UbsQuestionnaireModel.prepareData>;

/** The person whom the biometric system has identified, on the way to become a client. */
export class UbsQuestionnaireModel {
  Id: number | string | undefined;
  Phone = '';
  Email = '';
  Code = '';
  INN = '';
  SNILS = '';
  ResidenceAddress: UbsAddress | undefined;
  PostalAddress: UbsAddress | undefined;

  /** What the form starts with; the record must have an address. */
  static prepareData(record: UbsQuestionnaireRecord) {
    const [first, second = first] = rowsOf(record.addrList);
    return {
      Id: record.idClient,
      Surname: record.lastName,
      Name: record.firstName,
      MiddleName: record.secondName,
      Birthday: record.birthDate,
      PlaceBirth: record.birthPlace,
      Passport: record.document?.no,
      DateIssue: record.document?.docDate,
      PlaceIssue: record.document?.givenPlace,
      DepartmentCode: record.document?.dept,
      RegistrationAddress: first as UbsAddress | undefined,
      ResidenceAddress: first as UbsAddress | undefined,
      PostalAddress: second as UbsAddress | undefined,
      INN: record.inn,
      SNILS: record.snils,
      Phone: record.phone,
      Email: record.email,
      CheckboxTemporaryRegistrationAddress: false,
      CheckboxResidenceAddress: true,
      CheckboxPostalAddress: true,
      Code: '',
      Radio0: false,
      Radio1: false,
      Agree0: true,
      Agree1: true,
    };
  }

  toDto(resSecret: string, picked: PickedAddresses) {
    const { TemporaryRegistrationAddress: temporary, ResidenceAddress: residence } = picked;
    // Post goes to the residence unless the client has named another address.
    const postal = picked.PostalAddress ?? (residence && { ...residence, type: '2' });
    return {
      idClient: String(this.Id),
      res_secret: resSecret,
      phone: this.Phone,
      email: this.Email,
      code_word: this.Code,
      inn: this.INN,
      snils: this.SNILS,
      addr: [
        ...(temporary ? [temporary] : []),
        residence ?? withTextType(this.ResidenceAddress),
        postal ?? withTextType(this.PostalAddress),
      ],
    };
  }
}

/** The phone step's form describes no record: its page reads the fields. */
export class UbsAgreementModel {}

function withTextType(address: UbsAddress = {}): UbsAddress {
  return address.type === undefined ? address : { ...address, type: String(address.type) };
}
