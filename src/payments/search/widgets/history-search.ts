import { Component, ViewEncapsulation } from '@angular/core';
import { SearchControl } from '@bank/forms/controls/search-control/search-control';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SmartSearchFieldBase } from './smart-search-field-base';
import { SmartSearchGroupComponent } from './smart-search-group';

/** The search of the account pages: kinds of transfer and templates, and no vendors. */
@Component({
  selector: 'tv-history-search',
  imports: [EmptyStateComponent, LoaderComponent, SearchControl, SmartSearchGroupComponent],
  template: `
    <loader [loading]="manager.loading" />
    @if (Model; as model) {
      <search-control
        [model]="model.Search"
        [form]="model.Form"
        [options]="fieldOptions"
        (click)="model.showResult()"
      />
      @if (hint()) {
        <p class="smart-search__sign">{{ hint() }}</p>
      }
      @if (model.IsShowResult) {
        <div class="smart-search__layer">
          <div class="smart-search__group">
            @for (group of model.GroupSearch; track group.Key) {
              <smart-search-group
                class="smart-search-group_own"
                [plain]="true"
                [label]="group.Title"
                [image]="group.Image"
                [items]="group.Items"
                [query]="model.highlightSearch"
                (choose)="toEvent(group.Items[$event])"
              />
            } @empty {
              <tv-empty-state class="smart-search__empty" role="status" text="Ничего не найдено" />
            }
          </div>
        </div>
      }
    }
  `,
  styleUrl: './search-field.scss',
  host: { class: 'search-field' },
  encapsulation: ViewEncapsulation.None,
})
export class HistorySearchComponent extends SmartSearchFieldBase {}
