import {
  computed,
  DestroyRef,
  Directive,
  inject,
  input,
  OnChanges,
  SimpleChanges,
} from '@angular/core';
import { FormGroup } from '@angular/forms';
import { Observable, Subject, takeUntil } from 'rxjs';
import { ControlModel } from '../model/control-model';

export type ControlSize = 'xl' | 'l' | 'm' | 's' | 'xs';

/** What every control component takes: the model that it draws. */
@Directive()
export abstract class ControlComponentBase<
  Model extends ControlModel = ControlModel,
> implements OnChanges {
  readonly model = input<Model | null>();
  /** The group that holds the model's reactive control. */
  readonly form = input<FormGroup>();
  /** Laid over the model's own options. */
  readonly options = input<Partial<Model['ControlOptions']>>();
  readonly size = input<ControlSize>('m');

  /** The model while it is to be seen: a template begins with `@if (shown(); as model)`. */
  protected readonly shown = computed(() => {
    const model = this.model();
    return model?.Visible ? model : null;
  });

  private readonly _modelGoes = new Subject<void>();

  constructor() {
    inject(DestroyRef).onDestroy(() => this._modelGoes.next());
  }

  ngOnChanges({ model: modelChange, options: optionsChange }: SimpleChanges): void {
    if (modelChange) this._modelGoes.next();
    const model = this.model();
    if (!model) return;
    const options = this.options();
    if (options && (modelChange || optionsChange)) model.replaceOptions(options);
    if (modelChange) this.onSetModel(model);
  }

  /** The control's input has lost the focus. */
  protected onblur(_event?: Event): void {
    const model = this.model();
    if (!model) return;
    model.Control.markAsTouched();
    model.OnBlur.next(model.getValue());
  }

  /** A model has arrived, before the control draws it: the place to `listen` to its streams. */
  protected onSetModel(_model: Model): void {}

  /** Follows a stream until the model is replaced or the control goes. */
  protected listen<T>(stream: Observable<T>, next: (value: T) => void): void {
    stream.pipe(takeUntil(this._modelGoes)).subscribe(next);
  }
}
