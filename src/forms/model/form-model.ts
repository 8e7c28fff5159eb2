import { AbstractControl, FormArray, FormGroup } from '@angular/forms';
import { EMPTY, filter, map, merge, Observable, ReplaySubject, Subject, takeUntil } from 'rxjs';
import { tracked } from '@bank/core/reactive/tracked';
import { assignProps, bufferByDebounce, isEmpty } from '@bank/core/utils/values';
import { ControlModel, SelectControlModelBase } from './control-model';
import { observed } from './observed-control';
import { ValidatedControlModel } from './validated-control-model';

export interface FormValueChangesOptions {
  /** Names whose changes don't count. */
  excludeFields?: readonly string[];
  /** How long nothing may change before the names are told, in milliseconds. */
  debounceTime?: number;
}

/**
 * The base of the application's forms. A subclass says which controls the form has
 * (`getControls`) and how they are filled from an object (`fromModel`) and written into one
 * (`updateModel`), and calls `initialize`.
 */
export class FormModel<Target = unknown> {
  @tracked accessor Controls: ControlModel[] = [];
  /** Controls built from a server's description of fields; in the group only when `Controls` has them, too. */
  @tracked accessor GenericControls: ControlModel[] = [];
  @tracked accessor Initialized = false;
  /** For screens and subclasses: something is under way. */
  @tracked accessor Loading = false;
  @tracked private accessor _form: FormGroup | undefined;
  @tracked private accessor _controls: ReadonlyMap<string, ControlModel> = new Map();

  /** Tells once, also late listeners, that the form is built. */
  readonly OnInit = new ReplaySubject<true>(1);
  /** Ticks of `formChanges`; pushing into it makes one more. */
  readonly changedControls$ = new Subject<void>();
  readonly defaultSizeInMB = 10;
  private readonly _watchStops = new Subject<void>();

  /** A form that describes no object needs no factory. */
  constructor(private readonly _modelFactory = () => undefined as Target) {}

  get ControlsMap(): ReadonlyMap<string, ControlModel> {
    return this._controls;
  }

  // A screen binds the group only once the form is built.
  get Form(): FormGroup {
    return this._form as FormGroup;
  }

  /** Whether the form may be sent as it is now: asked again at every reading, never kept. */
  get Valid(): boolean {
    // A silent change reaches the group unannounced: reading each control follows those, too. They
    // come first, or a view that finds the form wrong would not hear what puts it right.
    const isAnyWrong = [...this._controls.values()].some(
      (model) => observed(model.Control) && hasIgnoredErrors(model),
    );
    return !isAnyWrong && !!this._form && observed(this._form).valid;
  }

  // Every form has arguments of its own.
  initialize(..._args: unknown[]): void {
    this.Controls = this.getControls();
    this.setForm();
    this.Initialized = true;
    this.OnInit.next(true);
    this.OnInit.complete();
  }

  /** Fills the form from an object. */
  fromModel(_source: unknown): void {
    throw new Error('Реализовать в наследниках при необходимости.');
  }

  /** The object that the form describes, as it stands now. */
  toModel(..._args: unknown[]): Target {
    const target = this._modelFactory();
    if (target) this.updateModel(target);
    return target;
  }

  /** Empties every field. */
  reset(): void {
    for (const model of this.Controls) model.resetValue();
  }

  setFormValue(name: string, value: unknown, emit = true): void {
    this._controls.get(name)?.setValue(value, emit);
  }

  /** Sets a field of `GenericControls`. Only a choice from a list may be set silently. */
  setGenericControlValue(name: string, value: unknown, emit = true): void {
    const model = this.Initialized && this.getGenericControl(name);
    if (!model) return;
    const isSelect = model instanceof SelectControlModelBase;
    model.setValue(value, emit || !isSelect, isSelect);
  }

  // The caller knows what the field holds.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  getFormValue<Value = any>(name: string): Value | undefined {
    return this._controls.get(name)?.getValue();
  }

  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  valueChanges<Value = any>(name: string): Observable<Value> {
    return this._controls.get(name)?.ValueChanges ?? EMPTY;
  }

  /** The names of the controls that changed, as one list once the form has come to rest. */
  formValueChanges(options?: FormValueChangesOptions): Observable<string[]> {
    const { excludeFields, debounceTime } = assignProps(
      { excludeFields: [] as readonly string[], debounceTime: 100 },
      options,
    );
    const names = merge(
      ...this.Controls.map((model) => model.ValueChanges.pipe(map(() => model.Name))),
    ).pipe(filter((name) => !excludeFields.includes(name)));
    return bufferByDebounce(names, debounceTime).pipe(map((list) => [...new Set(list)]));
  }

  formMainControlChanges(): Observable<unknown> {
    return this.Form.valueChanges;
  }

  /** A tick for every change of a generic control and of the group; a new call ends the former one's watch. */
  formChanges(): Observable<void> {
    this._watchStops.next();
    merge(...[...this.GenericControls.map((model) => model.Control), this.Form].map(changesOf))
      .pipe(takeUntil(this._watchStops))
      .subscribe(() => this.changedControls$.next());
    return this.changedControls$.asObservable();
  }

  /** Makes every error message visible. */
  markAsTouched(): void {
    this._form?.markAllAsTouched();
  }

  DisableForm(): void {
    this._form?.disable();
  }

  EnableForm(): void {
    this._form?.enable();
  }

  /** Adds a control to the form; `Controls` stays as it is. */
  AddControl(model: ControlModel): void {
    this._controls = new Map(this._controls).set(model.Name, model);
    this.Form.setControl(model.Name, model.Control);
  }

  /** Takes controls out of the form; `Controls` stays as it is. */
  RemoveControls(names: readonly string[]): void {
    const controls = new Map(this._controls);
    for (const name of names) {
      if (controls.delete(name)) this.Form.removeControl(name);
    }
    this._controls = controls;
  }

  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  getControl<Model extends ControlModel = any>(name: string): Model | null {
    return (this.Controls.find((model) => model.Name === name) as Model | undefined) ?? null;
  }

  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  getGenericControl<Model extends ControlModel = any>(name: string): Model | null {
    return (this.GenericControls.find((model) => model.Name === name) as Model | undefined) ?? null;
  }

  /** Adds a block to a repeated part of the form. */
  AddArrayForm(name: string, block: FormModel): void {
    // By index, not by `get` or `contains`: these read a point as a path and skip disabled members.
    if (!this.Form.controls[name]) this.Form.addControl(name, new FormArray<FormGroup>([]));
    const blocks = this.Form.controls[name];
    if (blocks instanceof FormArray) blocks.push(block.Form);
  }

  /** Removes one block, or the whole repeated part. */
  RemoveArrayForm(name: string, index?: number): void {
    const blocks = this.Form.controls[name];
    if (!(blocks instanceof FormArray)) return;
    if (index === undefined) this.Form.removeControl(name);
    else blocks.removeAt(index);
  }

  protected getControls(): ControlModel[] {
    return [];
  }

  protected getGenericControls(): ControlModel[] {
    return [];
  }

  protected getAdditionalControls(): ControlModel[] {
    return this.GenericControls ?? [];
  }

  /** Builds the group over `Controls`. Of two controls with one name, the later one counts. */
  protected setForm(): void {
    this._controls = new Map(this.Controls.map((model) => [model.Name, model]));
    this._form = new FormGroup(
      Object.fromEntries(this.Controls.map((model) => [model.Name, model.Control])),
    );
  }

  /** Writes the form's values into an object. */
  updateModel(_target: Target): void {
    throw new Error('Реализовать в наследниках при необходимости.');
  }
}

function hasIgnoredErrors(model: ControlModel): boolean {
  return model instanceof ValidatedControlModel && !isEmpty(model.ignoredEnableErrors);
}

function changesOf(control: AbstractControl): Observable<unknown> {
  return control.valueChanges;
}
