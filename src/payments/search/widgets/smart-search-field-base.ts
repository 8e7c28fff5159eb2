/*
 * Builds a search model from a field's inputs and emits the address of what is chosen; the
 * template comes from the subclass. `init` closes the model in use and puts a new one in its
 * place: at the start, when the subjects or the mode change, and when the templates do. The new
 * model's field is empty, so a typed text doesn't outlast the change. Two kinds of choice end in
 * `success`: an entry of the dictionary and a vendor of the service.
 */
import {
  booleanAttribute,
  DestroyRef,
  Directive,
  effect,
  inject,
  input,
  OnChanges,
  OnInit,
  output,
  SimpleChanges,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { tracked } from '@bank/core/reactive/tracked';
import { SearchControl } from '@bank/forms/controls/search-control/search-control';
import { TemplateService } from '@bank/templates/template.service';
import { VendorRecord } from '../../engine/model/vendor-records';
import { PaymentStateKey, PaymentStateStore } from '../../engine/payment-state-store';
import { SmartSearchItem, vendorFormAddress } from '../model/smart-search-item';
import { SmartSearchModel } from '../model/smart-search-model';
import { SmartSearchManagerService } from '../smart-search-manager.service';

/** The base of the search fields: keeps their model current, and turns a choice into an address. */
@Directive()
export abstract class SmartSearchFieldBase implements OnInit, OnChanges {
  /** Values of `SmartSearchSubjectType`. */
  readonly search = input<readonly string[]>([]);
  readonly hint = input('');
  readonly parentId = input<string>();
  /** A choice leads to a new template, not to a payment. */
  readonly templateMode = input(false, { transform: booleanAttribute });
  /** Whether templates are searched when no subject is named. */
  readonly searchTemplate = input(true, { transform: booleanAttribute });
  /** The field has the focus. */
  readonly showSearch = input(false, { transform: booleanAttribute });
  /** The address of what the client has chosen. */
  readonly success = output<string>();

  @tracked accessor Model: SmartSearchModel | undefined;

  protected readonly manager = inject(SmartSearchManagerService);
  protected readonly state = inject(PaymentStateStore);
  protected readonly fieldOptions = { placeholder: 'Услуга или данные получателя' };
  private readonly _field = viewChild(SearchControl);

  constructor() {
    inject(TemplateService)
      .onTemplateChange()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.init());
    // Looks at `Model` only then, to close the latest one.
    inject(DestroyRef).onDestroy(() => this.Model?.close());
    // The call reads the signal of the control as well, so the focus is also set when the control
    // is rendered later.
    effect(() => this.setFocusSearchControl(this.showSearch()));
  }

  ngOnInit(): void {
    this.init();
  }

  /**
   * Angular calls this before `ngOnInit` too; with no model yet, the first one is left to that.
   */
  ngOnChanges({ search, templateMode }: SimpleChanges): void {
    if (this.Model && (search || templateMode)) this.init();
  }

  init(): SmartSearchModel {
    this.Model?.close();
    const model = this.manager.initOperation(
      this.search(),
      this.parentId(),
      this.templateMode(),
      this.searchTemplate(),
    );
    model.region = this.state.region;
    return (this.Model = model);
  }

  setFocusSearchControl(hasFocus: boolean): void {
    this._field()?.setFocus(hasFocus);
  }

  /**
   * An entry without an address, like a scanned code's vendor, emits nothing.
   */
  toEvent({ Value }: SmartSearchItem): void {
    if (Value) this.success.emit(Value);
  }

  /**
   * The names are stored before the address goes out, so that they are there when its screen
   * opens. A vendor without `Senior` goes under `other`.
   */
  triggerSuccess({ Pid, Properties }: VendorRecord): void {
    this.state.put(PaymentStateKey.paymentTitle, Properties.Name_RU);
    this.state.put(PaymentStateKey.paymentGroupName, Properties.SeniorName_RU);
    this.success.emit(vendorFormAddress(Properties.Senior, Pid.Id, this.templateMode()));
  }
}
