import { inject, Service } from '@angular/core';
import { map, Observable, Subject, tap } from 'rxjs';
import { ActionResult } from '@bank/auth/client-requests';
import { FpsAliasRecord } from '@bank/auth/model/client-replies';
import { UserService } from '@bank/auth/user.service';
import { onSessionEnd } from '@bank/core/reactive/session-end';
import { afterOrder } from '@bank/core/requests/after-order';
import { ApiAction, ApiModule } from '@bank/core/requests/api-names';
import { ActionReply, BankCalls, Fields } from '@bank/core/requests/bank-calls';
import { OrderTest, ServiceResult, unlessDeclined } from '@bank/core/requests/judge-order';
import { yesByAnswer } from '@bank/core/requests/order-tests';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { ListReply, selectedLists } from '@bank/core/requests/selected-lists';

/** The client's phone and the account behind it; neither when there is no binding. */
export interface FpsAliasBinding {
  phone?: string;
  accountNumber?: string;
  /** Only shops know the phone: money sent to it goes nowhere yet. */
  C2B?: boolean;
}

/** The phone as the bank has written it. */
interface AliasRequest {
  Alias: string;
}

interface BindingRequest extends AliasRequest {
  AccountNumber: string;
  SetDefaultBank: boolean;
}

type Aliases = ListReply<{ Alias?: Rows<FpsAliasRecord> }>;
type AllowedAliases = ServiceResult<unknown> & { AllowedAliasList?: Rows<FpsAliasRecord> };

/**
 * Binds the client's phone to an account of theirs. The orders deliver an approval; the bank's
 * request for a code arrives as an `HttpError` without a code.
 */
@Service()
export class FastPaymentSystemService {
  /** Of the latest `checkCurrentBinding`: the phone is known to shops alone, so a binding changes the alias in place of adding one. */
  accHaveC2B = false;
  /** A shop's binding has been changed or cancelled. */
  readonly refreshSubscriptions = new Subject<void>();

  private readonly _bank = inject(BankCalls);
  private readonly _user = inject(UserService);

  constructor() {
    onSessionEnd(() => (this.accHaveC2B = false));
  }

  /** The binding for incoming transfers. */
  checkCurrentBinding(): Observable<FpsAliasBinding> {
    return this._aliases().pipe(
      map((aliases) => {
        if (aliases.some(({ Properties }) => Properties && 'Me2Me' in Properties)) {
          return bindingOf(aliases[0]);
        }
        return aliases.some(isKnownToShops) ? { C2B: true } : {};
      }),
      tap(({ C2B = false }) => (this.accHaveC2B = C2B)),
    );
  }

  /** The binding for payments to shops. */
  checkCurrentBindingWithC2B(): Observable<FpsAliasBinding> {
    return this._aliases().pipe(
      map((aliases) => {
        const alias = aliases.find(isKnownToShops);
        return alias?.Properties?.C2B ? bindingOf(alias) : {};
      }),
    );
  }

  /** The phone that may be bound; empty when there is none. */
  getPhoneNumber(): Observable<string> {
    return this._bank
      .action<Aliases & Partial<ActionReply<AllowedAliases>>>(
        ApiModule.FpsNspk,
        ApiAction.GetAllowedAliasList,
      )
      .pipe(
        map((reply) => {
          const listed = selectedLists(reply)?.Alias;
          const allowed = reply?.mcp?.Body?.ActionRs?.ActionResult?.AllowedAliasList;
          return rowsOf(listed ?? allowed).at(0)?.Pid?.Id ?? '';
        }),
      );
  }

  /** The member identifier of the bank that gets money sent to this phone; empty when none is set. */
  getDefaultBank(request: AliasRequest): Observable<string> {
    type Result = ServiceResult<unknown> & { DefaultBank?: string };
    return this._bank
      .action<Partial<ActionReply<Result>> | undefined>(
        ApiModule.FpsNspk,
        ApiAction.GetDefaultBankForAlias,
        { ...request, AliasType: 'phone' },
      )
      .pipe(
        map((reply) => unlessDeclined(reply?.mcp?.Body?.ActionRs?.ActionResult)?.DefaultBank ?? ''),
      );
  }

  addNewBinding(request: BindingRequest & { Accept: boolean }): Observable<ActionResult> {
    return this._order(ApiAction.AddAlias, { ...request });
  }

  sendEditBinding(request: BindingRequest): Observable<ActionResult> {
    return this._order(ApiAction.EditAlias, { ...request });
  }

  /** This order alone needs no code, and may be answered without a verdict. */
  deleteCurrentBinding(request: AliasRequest): Observable<ActionResult> {
    return this._order(ApiAction.DeleteAlias, { ...request }, yesByAnswer).pipe(
      map(() => ({ Result: 'Approved' })),
    );
  }

  setDefaultBank(request: AliasRequest): Observable<ActionResult> {
    return this._order(ApiAction.SetDefaultBankForAlias, { ...request });
  }

  getAliasInfo(alias: string): Observable<FpsAliasRecord | undefined> {
    return this._user.getAliasInfo(alias);
  }

  setAliasPermission(
    alias: string,
    action: boolean,
    bicList: readonly string[],
  ): Observable<string | undefined> {
    return this._user.setAliasPermission(alias, action, bicList);
  }

  private _aliases(): Observable<FpsAliasRecord[]> {
    return this._bank
      .action<Aliases>(ApiModule.FpsNspk, ApiAction.GetAliasList)
      .pipe(map((reply) => rowsOf(selectedLists(reply)?.Alias)));
  }

  private _order(action: ApiAction, request: Fields, test?: OrderTest): Observable<ActionResult> {
    const data = { ...request, AliasType: 'phone' };
    const order = this._bank
      .orderAction<ActionReply<ActionResult>>(ApiModule.FpsNspk, action, data, { test })
      .pipe(map((reply) => reply.mcp?.Body?.ActionRs?.ActionResult));
    // Transfers name the phone that was bound when they last asked.
    return afterOrder(order, () => this._user.clearStoredFPSData());
  }
}

const isKnownToShops = ({ Properties }: FpsAliasRecord): boolean =>
  !!Properties && 'C2B' in Properties;

function bindingOf({ Pid, Properties }: FpsAliasRecord): FpsAliasBinding {
  return { phone: Pid?.Id ?? '', accountNumber: Properties?.AccountNumber ?? '' };
}
