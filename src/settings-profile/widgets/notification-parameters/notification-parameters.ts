/*
 * Loads the recipients, channels and schemes together, joins them into one
 * `NotificationParametersModel` and draws an editor for each of the model's schemes. A scheme that
 * reports itself stale makes the lists be read again, which builds a new model. Adding a scheme
 * goes another way: the client picks one in a sheet, and it is put into the model already on the
 * page, without a request from this component.
 */
import { Component, inject, input, OnChanges, ViewEncapsulation } from '@angular/core';
import { forkJoin, map } from 'rxjs';
import { askInModal } from '@bank/core/modal/ask-in-modal';
import { ModalService } from '@bank/core/modal/modal.service';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { Load } from '@bank/ui-kit/load/load';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { NotificationTokenType } from '../../model/notification-models';
import { NotificationParametersModel } from '../../model/notification-parameters-model';
import { NotificationService } from '../../notification.service';
import { AddNewSchemeModalComponent } from './choice-sheets';
import { NotificationSchemeComponent } from './notification-scheme';

/** The editor of who gets notices about a card or, without a `tokenId`, about the client. For a white page with gutters. */
@Component({
  selector: 'notification-parameters',
  imports: [EmptyStateComponent, LoadComponent, NotificationSchemeComponent, UiButtonComponent],
  template: `
    <tv-load page shape="fields" failed="Не удалось загрузить оповещения" [of]="parameters">
      @if (parameters.value(); as model) {
        @for (scheme of model.schemes; track scheme.dataModel.Id) {
          <notification-scheme
            [model]="scheme"
            [tokenType]="tokenType()"
            (stale)="parameters.load()"
          />
        } @empty {
          <tv-empty-state text="Оповещений пока нет" />
        }
        @if (model.addableSchemes.length) {
          <tv-ui-button
            class="notification-parameters__add"
            [icon]="{ iconName: 'plus', iconPosition: 'left' }"
            (onClick)="addScheme(model)"
            >Добавить оповещение</tv-ui-button
          >
        }
      }
    </tv-load>
  `,
  styles: `
    notification-parameters,
    notification-scheme {
      display: block;
    }

    // One card, however many schemes there are.
    notification-scheme:has(+ notification-scheme) > .settings-accordion {
      border-end-start-radius: 0;
      border-end-end-radius: 0;
    }

    notification-scheme + notification-scheme > .settings-accordion {
      border-start-start-radius: 0;
      border-start-end-radius: 0;
    }

    notification-abonent {
      display: block;
      padding-block: 2px var(--gap-4);

      > tv-ui-button {
        display: block;
        margin-top: calc(-1 * var(--gap-4));
      }
    }

    .notification-parameters__add {
      display: block;
      margin-top: var(--gap-6);
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class NotificationParametersComponent implements OnChanges {
  readonly tokenType = input.required<`${NotificationTokenType}`>();
  readonly tokenId = input<string | null>();

  private readonly _notifications = inject(NotificationService);
  private readonly _modals = inject(ModalService);

  /**
   * The inputs are read inside the function, so a reload takes their current values. `forkJoin`
   * waits for the three lists, and one failure fails the whole load. Their order matters, because
   * they are spread into the model's constructor after `tokenId`: recipients, channels, schemes.
   */
  protected readonly parameters = new Load(() => {
    // A null from the parent becomes undefined, so the service and the model see one form of "no
    // card".
    const tokenId = this.tokenId() || undefined;
    return forkJoin([
      this._notifications.getAbonentList(this.tokenType(), tokenId),
      this._notifications.getChannelList(),
      this._notifications.getSchemeList(),
    ]).pipe(map((lists) => new NotificationParametersModel(tokenId, ...lists)));
  });

  /**
   * Starts the first load as well as later ones. Inputs are not set yet in the constructor, where
   * reading the required `tokenType` would throw. When both inputs change in one pass, this runs
   * once, so the lists are asked for once.
   */
  ngOnChanges(): void {
    this.parameters.loadAnew();
  }

  /**
   * The sheet gets `addableSchemes` as the argument of its `initialize`. The button is drawn while
   * that list has entries, so the sheet does not open empty.
   */
  protected addScheme(model: NotificationParametersModel): void {
    askInModal(this._modals, AddNewSchemeModalComponent, [model.addableSchemes]).subscribe(
      (scheme) => model.addScheme(scheme),
    );
  }
}
