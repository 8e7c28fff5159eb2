import { Component, inject, input, linkedSignal, output, ViewEncapsulation } from '@angular/core';
import { map } from 'rxjs';
import { DadataService } from '@bank/core/lookups/dadata.service';
import { ControlSheet } from '../../../controls/choosing/control-sheet';
import { FindRegions, Region } from './region';
import { SelectRegionModal } from './select-region-modal';

const wholeRegions = { fromBound: { value: 'region' }, toBound: { value: 'region' } };

/** The line that names the client's region, by which vendors are offered, and lets them change it. */
@Component({
  selector: 'select-region',
  template: `
    @if (current(); as region) {
      Ваш регион:
      <button
        type="button"
        class="select-region__link"
        aria-haspopup="dialog"
        (click)="openSelect()"
      >
        {{ region.name }}
      </button>
    }
  `,
  styleUrl: './select-region.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'select-region' },
})
export class SelectRegion {
  /** A missing one leaves the former in place. */
  readonly region = input<Region | null>();
  /** Every applied choice, an unchanged one too. */
  readonly regionChanged = output<Region>();

  protected readonly current = linkedSignal<Region | null | undefined, Region | undefined>({
    source: this.region,
    computation: (region, former) => region ?? former?.value,
  });
  private readonly _suggestions = inject(DadataService);
  private readonly _sheet = new ControlSheet();

  readonly findRegions: FindRegions = (text) =>
    this._suggestions
      .getData<{ okato: string | null }>(text, 'address', { bounds: wholeRegions })
      .pipe(
        // A territory without a code has no vendors to ask for.
        map(({ suggestions }) =>
          suggestions.flatMap(({ value: name, data: { okato: id } }) => (id ? [{ name, id }] : [])),
        ),
      );

  openSelect(): void {
    const modal = this._sheet.open(SelectRegionModal, { height: 'full', isMain: true });
    modal?.initialize(this.findRegions, this.current());
    modal?.submit.subscribe((region) => {
      this.current.set(region);
      this.regionChanged.emit(region);
    });
  }
}
