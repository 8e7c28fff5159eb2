/*
 * Shows one family of controls, picked by the name parameter of the route. The parameter becomes a
 * signal, and two computed values follow from it: the control with that name, which decides
 * between the samples and the notice, and the list of components to draw with their inputs. The
 * models come from a single showcase form created with the component.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { sampleProductOptions } from '../../sample-products';
import { ShowcasePageComponent } from '../../widgets/showcase-page';
import { controlDisplays } from './control-displays';
import { ControlShowcaseFormModel } from './control-showcase-form-model';

/** One control in all of its states, chosen by the sample's name in the address. */
@Component({
  selector: 'tv-control-entity',
  imports: [NgComponentOutlet, ShowcasePageComponent],
  template: `
    <showcase-page title="Контролы форм">
      @if (controlModel()) {
        <div class="control-entity">
          @for (display of displays(); track display) {
            <ng-container *ngComponentOutlet="display.component; inputs: display.inputs" />
          }
        </div>
      } @else {
        <code class="panel-sample"
          >Здесь отображается экземпляр контрола или эта надпись если запросили несуществующий
          контрол</code
        >
      }
    </showcase-page>
  `,
  encapsulation: ViewEncapsulation.None,
  providers: [sampleProductOptions],
})
export class ControlEntity {
  /**
   * Made once per component, so if the router keeps this component while the name changes, values
   * entered earlier stay in the form.
   */
  private readonly Model = new ControlShowcaseFormModel();
  private readonly _route = inject(ActivatedRoute);
  /**
   * The snapshot gives the signal a parameter map from the start; without an initial value its
   * type would include undefined.
   */
  private readonly _params = toSignal(this._route.paramMap, {
    initialValue: this._route.snapshot.paramMap,
  });
  private readonly _name = computed(() => this._params().get('name') ?? '');

  protected readonly controlModel = computed(() => this.Model.getControl(this._name()));
  /**
   * Swaps the sample name for its model and adds the form. A name with no entry gives an empty
   * list. The objects are new after each recalculation, and the template tracks them by identity,
   * so a change of name redraws the controls.
   */
  protected readonly displays = computed(() =>
    (controlDisplays[this._name()] ?? []).map(({ component, sample, inputs }) => ({
      component,
      inputs: { model: this.Model.ControlsMap.get(sample), form: this.Model.Form, ...inputs },
    })),
  );
}
