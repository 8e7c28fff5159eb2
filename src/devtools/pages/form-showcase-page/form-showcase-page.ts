import { Component, signal, ViewEncapsulation } from '@angular/core';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { sampleProductOptions } from '../../sample-products';
import { ShowcasePageComponent } from '../../widgets/showcase-page';
import { SampleFormModel } from './sample-form-model';

/** A form of every type of control, and the values that it would send. */
@Component({
  imports: [GenericControl, ShowcasePageComponent, UiButtonComponent],
  template: `
    <showcase-page title="Форма целиком">
      <div>
        @for (model of form.Controls; track model) {
          <generic-control [model]="model" [form]="form.Form" />
        }
      </div>
      <tv-ui-button (onClick)="submit()">Отправить</tv-ui-button>
      <tv-ui-button type="secondary" (onClick)="reset()">Сбросить</tv-ui-button>
      @if (sent(); as values) {
        <output class="showcase-page__values panel-sample" aria-label="Отправлено">{{
          values
        }}</output>
      }
    </showcase-page>
  `,
  encapsulation: ViewEncapsulation.None,
  providers: [sampleProductOptions],
})
export class FormShowcasePage {
  protected readonly form = new SampleFormModel();
  protected readonly sent = signal('');

  protected submit(): void {
    this.form.markAsTouched();
    this.sent.set(this.form.Valid ? JSON.stringify(this.form.toModel(), briefly, 2) : '');
  }

  protected reset(): void {
    this.form.reset();
    this.sent.set('');
  }
}

/** A file by its name, a product or a bank by its `Id`; a missing value is not listed. */
function briefly(_key: string, value: unknown): unknown {
  if (value === null) return undefined;
  return value instanceof File ? value.name : ((value as { Id?: string } | null)?.Id ?? value);
}
