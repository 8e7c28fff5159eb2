import { Component, input, output, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';

/** The page of a document to order: what is asked about it, and the button at the thumb. */
@Component({
  selector: 'statment-form',
  imports: [IonContent, LoaderComponent, NewHeaderComponent, UiButtonComponent],
  template: `
    <new-header [label]="label()" [isNewLineLabel]="label().length > lineLength" />
    <ion-content>
      <div class="statment-form__page">
        <div class="statment-form__fields"><ng-content /></div>
        @if (hasButton()) {
          <div class="statment-form__footer">
            <tv-ui-button [enabled]="enabled() && !busy()" (onClick)="create.emit()"
              >Сформировать</tv-ui-button
            >
          </div>
        }
      </div>
      <loader slot="fixed" typeBg="blur" [loading]="busy()" />
    </ion-content>
  `,
  styleUrl: './statment-form.scss',
  encapsulation: ViewEncapsulation.None,
})
export class StatmentFormComponent {
  readonly label = input.required<string>();
  /** What is chosen can be ordered. */
  readonly enabled = input(false);
  readonly busy = input(false);
  /** Not before the page knows what there is to choose from. */
  readonly hasButton = input(true);
  readonly create = output();

  /** Longer titles would not fit beside the arrow of a narrow phone. */
  protected readonly lineLength = 23;
}
