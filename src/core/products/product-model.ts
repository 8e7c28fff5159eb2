import { BehaviorSubject, Observable } from 'rxjs';
import { tracked } from '../reactive/tracked';
import { ProductBalance } from './product-balance';
import {
  ProductActionType,
  ProductGroup,
  ProductStatus,
  ProductType,
  ProductTypeName,
} from './product-enums';
import { TransactionTypeModel } from './transaction-type-model';

/** What every kind of product makes of its record at the bank. */
export interface ProductDto {
  id?: string;
  number?: string;
  balance?: number | null;
  /** A numeric currency code. */
  currency?: number | string;
  info?: string;
  title?: string;
  formattedNumber?: string;
  status?: string | null;
  type?: string;
  group?: ProductGroup;
  imageUrl?: string;
  imageUrlDefault?: string;
  imageSmallUrl?: string;
  imageSmallUrlDefault?: string;
}

/** The base of the client's accounts, cards, deposits and loans. */
export class ProductModel {
  @tracked accessor AvailableActions: ProductActionType[] = [];
  Id?: string;
  Number = '';
  /** Null until it is known, absent when there is none. */
  @tracked accessor Balance: number | null | undefined;
  /** The part of the balance that can be spent, by the same rule. */
  @tracked accessor AvailableBalance: number | null | undefined;
  Currency = '';
  @tracked accessor Info: string | undefined;
  @tracked accessor Title: string | undefined;
  FormattedNumber?: string;
  /** A star and the last four characters of the number. */
  SmallNumber?: string;
  @tracked accessor Status: string | null | undefined;
  @tracked accessor Visible = true;
  Type?: string;
  ProductType?: ProductType;
  @tracked accessor ProductStatus: ProductStatus | undefined;
  ProductGroupType?: ProductGroup;
  Image?: string;
  ImageDefault?: string;
  Image_S?: string;
  ImageDefault_S?: string;
  ProductTypeName?: string;

  /** The part of its page's address that names the kind: "account", "card", "deposit" … */
  GroupName?: string;
  TransactonType?: TransactionTypeModel;
  readonly #lookup = new BehaviorSubject<Observable<ProductBalance> | undefined>(undefined);

  constructor(dto?: ProductDto) {
    if (dto) this.fromDto(dto);
  }

  /** Asks for the balance, which a picker that offers the product attaches; its answer also goes into the fields above. */
  get BalanceInfo$(): Observable<ProductBalance> | undefined {
    return this.#lookup.value;
  }

  set BalanceInfo$(lookup: Observable<ProductBalance> | undefined) {
    this.#lookup.next(lookup);
  }

  /** The present `BalanceInfo$` and every later one: a form is built before its picker is drawn. */
  get balanceLookups$(): Observable<Observable<ProductBalance> | undefined> {
    return this.#lookup.asObservable();
  }

  fromDto(dto: ProductDto): void {
    this.Id = dto.id;
    this.Number = dto.number ?? '';
    this.Balance = dto.balance;
    this.Currency = String(dto.currency ?? '');
    this.Info = dto.info;
    this.Title = dto.title;
    this.FormattedNumber = dto.formattedNumber;
    if (dto.number) this.SmallNumber = `*${dto.number.slice(-4)}`;
    this.Status = dto.status;
    this.Visible = true;
    this.Type = dto.type;
    this.ProductType = memberOf(ProductType, dto.type);
    this.ProductStatus = memberOf(ProductStatus, dto.status);
    this.ProductGroupType = dto.group;
    this.Image = dto.imageUrl;
    this.ImageDefault = dto.imageUrlDefault;
    this.Image_S = dto.imageSmallUrl;
    this.ImageDefault_S = dto.imageSmallUrlDefault;
    this.ProductTypeName = memberOf(ProductTypeName, dto.type);
  }
}

/** The bank names types and statuses as the members are called, not by their values. */
function memberOf<Member>(
  members: Readonly<Record<string, Member>>,
  name: string | null | undefined,
): Member | undefined {
  return name ? members[name] : undefined;
}
