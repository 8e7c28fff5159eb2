import {
  Component,
  DestroyRef,
  ErrorHandler,
  inject,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, switchMap, timer } from 'rxjs';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';
import { HttpError } from '@bank/core/requests/http-error';
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { OptionBox } from '../../../controls/choosing/option-box';
import { OptionList } from '../../../controls/choosing/option-list';
import { OptionRow } from '../../../controls/choosing/option-row.directive';
import { SearchControl } from '../../../controls/search-control/search-control';
import { TextControlModel } from '../../../model/text-control-model';
import { defaultRegions, FindRegions, Region } from './region';

const UNREACHABLE = 'Нет связи с поиском. Выберите регион из списка или попробуйте позже.';

/** Regions with a search; `submit` carries the chosen one, also when a later search doesn't show it. */
@Component({
  selector: 'select-region-modal',
  imports: [OptionBox, OptionList, OptionRow, SearchControl, UiButtonComponent],
  template: `
    <h2 class="modal__title">Выбор региона</h2>
    <search-control class="option-list-search" disable-margin [model]="search" />
    <p class="select-region__note" role="status">{{ note() }}</p>
    <option-list aria-label="Регионы">
      @for (region of regions(); track $index) {
        @let isChosen = region.id === chosen()?.id;
        <button optionRow [isLast]="$last" [isChosen]="isChosen" (click)="chosen.set(region)">
          <option-box [ticked]="isChosen" />
          <span class="option-row__text">{{ region.name }}</span>
        </button>
      }
    </option-list>
    <div class="option-list-footer">
      <tv-ui-button (onClick)="ok()">Применить</tv-ui-button>
      <tv-ui-button type="link" (onClick)="cancel.next(null)">Отмена</tv-ui-button>
    </div>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SelectRegionModal extends ModalComponentBase<Region> {
  protected readonly search = new TextControlModel('Search', '', { placeholder: 'Поиск' });
  protected readonly regions = signal(defaultRegions);
  protected readonly chosen = signal<Region | undefined>(undefined);
  protected readonly note = signal('');
  private readonly _errors = inject(ErrorHandler);
  private readonly _life = inject(DestroyRef);

  override initialize(findRegions: FindRegions, region: Region | undefined): void {
    this.chosen.set(region);
    this.search.ValueChanges.pipe(
      switchMap((text) =>
        timer(SettingsLoader.Instance.defaultRequestDebounceTime ?? 0).pipe(
          switchMap(() => findRegions(text ?? '')),
          catchError((error: unknown) => {
            // Without a connection every letter would bring a message of its own.
            const isUnreachable = error instanceof HttpError && Number(error.StatusCode) < 100;
            this.note.set(isUnreachable ? UNREACHABLE : '');
            if (!isUnreachable) this._errors.handleError(error);
            return EMPTY;
          }),
        ),
      ),
      takeUntilDestroyed(this._life),
    ).subscribe((found) => {
      this.note.set(found.length || !this.search.CurrentValue ? '' : 'Ничего не найдено');
      this.regions.set(found.length ? found : defaultRegions);
    });
  }

  protected ok(): void {
    const region = this.chosen();
    this.cancel.next(null);
    if (region) this.submit.next(region);
  }
}
