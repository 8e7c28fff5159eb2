/*
 * Lists the pupils found in the order's school card information and lets the client go on with one
 * of them or with a new one. The list is refilled at every entering, and both kinds of choice are
 * recorded in the shared order before the add-child page opens.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { EmptyStateComponent } from '@bank/ui-kit/load/empty-state';
import { PupilRecord, pupilsOf } from '../../model/school-card-records';
import { SchoolCardPageBase } from './school-card-page-base';

/** The client's children whom the bank knows; another one can be added. */
@Component({
  imports: [EmptyStateComponent, IonContent, NewHeaderComponent, SvgComponent, UiButtonComponent],
  template: `
    <new-header label="Выбор учащегося">
      <button
        type="button"
        class="header-button"
        aria-label="Добавить учащегося"
        (click)="choose()"
      >
        <tv-svg iconPath="sprite.svg#add" />
      </button>
    </new-header>
    <ion-content>
      <div class="pupils">
        @if (pupils().length) {
          <div class="pupils__list">
            @for (pupil of pupils(); track pupil) {
              <button type="button" class="pupils__row" (click)="choose(pupil)">
                <span class="pupils__face"><tv-svg iconPath="sprite.svg#face-happy" /></span>
                <span class="pupils__name">{{ pupil.FIO }}</span>
                <tv-svg class="pupils__arrow" iconPath="sprite.svg#chevron_right" />
              </button>
            }
          </div>
        } @else {
          <tv-empty-state
            page
            text="Отсутствует информация об учащихся"
            note="Чтобы добавить учащегося нажмите плюс в правом верхнем углу"
          />
          <tv-ui-button class="pupils__add" (onClick)="choose()">Добавить</tv-ui-button>
        }
      </div>
    </ion-content>
  `,
  styleUrl: './pupils.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SchoolCardSelectChildPageComponent extends SchoolCardPageBase {
  protected readonly pupils = signal<PupilRecord[]>([]);

  protected read(): boolean {
    const { schoolCardInfo } = this.order;
    // Without the information the list is emptied as well, so that rows of an earlier order don't
    // stay in the signal. The false returned below then makes the base class leave the page.
    this.pupils.set(schoolCardInfo ? pupilsOf(schoolCardInfo) : []);
    return !!schoolCardInfo;
  }

  protected choose(child?: PupilRecord): void {
    // A call with no child, as from the plus in the header, stands for a pupil who isn't in the
    // list. The choice is recorded before the navigation because the address opened next says
    // nothing about the pupil.
    this.order.choosePupil(child);
    this.open('add-child');
  }
}
