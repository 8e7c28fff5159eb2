import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, input, output, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { reasonOf } from '@bank/core/requests/reason-of';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { Load } from '@bank/ui-kit/load/load';
import { PlaceholderShape } from '@bank/ui-kit/load/load-placeholder';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';

/**
 * The frame of a step towards a new card: its header, its load state, and the button that leads on.
 * What is marked `above-button` stands with the button, `header-action` in the header.
 */
@Component({
  selector: 'card-create-step-host',
  imports: [
    IonContent,
    LoadComponent,
    LoaderComponent,
    NewHeaderComponent,
    NgTemplateOutlet,
    UiButtonComponent,
  ],
  template: `
    <ng-template #content><ng-content /></ng-template>
    <new-header [label]="header()">
      <ng-content select="[header-action]" />
    </new-header>
    <ion-content>
      <div class="card-step">
        <div class="card-step__content">
          @if (load(); as load) {
            <tv-load
              page
              [shape]="shape()"
              [failed]="reasonOf(load.error()) || failed()"
              [empty]="empty()"
              [of]="load"
              ><ng-container [ngTemplateOutlet]="content"
            /></tv-load>
          } @else {
            <ng-container [ngTemplateOutlet]="content" />
          }
        </div>
        @if (isReady()) {
          <div class="card-step__footer">
            <ng-content select="[above-button]" />
            @if (button()) {
              <tv-ui-button [enabled]="enabled() && !busy()" (onClick)="next.emit()">{{
                button()
              }}</tv-ui-button>
            }
          </div>
        }
      </div>
    </ion-content>
    <loader typeBg="transparent" [loading]="busy()" />
  `,
  styleUrl: './card-create-step-host.scss',
  encapsulation: ViewEncapsulation.None,
})
export class CardCreateStepHostComponent {
  readonly header = input<string>();
  /** Without one the content is there at once. */
  readonly load =
    input<Pick<Load<unknown>, 'needsPlaceholder' | 'hasFailed' | 'isEmpty' | 'load' | 'error'>>();
  readonly shape = input<PlaceholderShape>('fields');
  /** Said where the bank gives no reason. */
  readonly failed = input('Не удалось получить данные по картам');
  readonly empty = input('');
  /** Without a text there is no button. */
  readonly button = input<string | undefined>('Продолжить');
  readonly enabled = input(true);
  /** The step's own call is under way: nothing can be tapped. */
  readonly busy = input(false);
  readonly next = output();

  protected readonly reasonOf = reasonOf;
  protected readonly isReady = computed(() => {
    const load = this.load();
    return !load || !(load.needsPlaceholder || load.hasFailed || load.isEmpty);
  });
}
