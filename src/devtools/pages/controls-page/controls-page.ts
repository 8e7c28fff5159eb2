import { Component, ViewEncapsulation } from '@angular/core';
import { RouterLink } from '@angular/router';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { ShowcasePageComponent } from '../../widgets/showcase-page';
import { ControlShowcaseKind as Kind } from './control-showcase-kind';

/** The list of form controls; each entry opens the control in its states. */
@Component({
  selector: 'tv-controls-page',
  imports: [RouterLink, ShowcasePageComponent, SvgComponent],
  template: `
    <showcase-page title="Контролы форм" [isFirst]="true">
      <nav class="panel-sample" aria-label="Контролы">
        @for (entry of Menu; track entry) {
          <a class="controls-page__entry" [routerLink]="['/dev-tools/controls', entry.Alias]">
            {{ entry.Title }}
            <tv-svg iconPath="sprite.svg#chevron_right" />
          </a>
        }
      </nav>
    </showcase-page>
  `,
  styles: `
    .controls-page__entry {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: 56px;
      color: var(--text);
      font: var(--type-row);
    }

    .controls-page__entry + .controls-page__entry {
      border-top: 1px solid var(--line);
    }

    .controls-page__entry tv-svg {
      color: var(--text-faint);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ControlsPage {
  protected readonly Menu = [
    { Title: 'amount-control', Alias: Kind.Amount },
    { Title: 'amount-progress-control', Alias: Kind.AmountProgress },
    { Title: 'checkbox-control', Alias: Kind.Checkbox },
    { Title: 'date-picker-control', Alias: Kind.Date },
    { Title: 'date-range-picker-control', Alias: Kind.DateRange },
    { Title: 'file-uploader-control', Alias: Kind.Files },
    { Title: 'search-control', Alias: Kind.Search },
    { Title: 'select-control', Alias: Kind.Select },
    { Title: 'select-simple-multi', Alias: Kind.SelectMulti },
    { Title: 'select-button-control', Alias: Kind.SelectButton },
    { Title: 'select-product-control', Alias: Kind.SelectProduct },
    { Title: 'slider-control', Alias: Kind.Slider },
    { Title: 'string-autocomplete-input-control', Alias: Kind.AutocompleteInput },
    { Title: 'switch-toggle-control', Alias: Kind.SwitchToggle },
    { Title: 'text-control', Alias: Kind.Text },
    { Title: 'textarea-control', Alias: Kind.TextArea },
    { Title: 'text-edit-control', Alias: Kind.TextEdit },
    { Title: 'text-keyboard-control', Alias: Kind.TextKeyboard },
    { Title: 'Textarea-Prefill', Alias: Kind.TextAreaPrefill },
    { Title: 'multiselect-product-control', Alias: Kind.MultiSelectProduct },
    { Title: 'radio-button-control', Alias: Kind.Radio },
    { Title: 'range-slider-control', Alias: Kind.RangeSlider },
  ];
}
