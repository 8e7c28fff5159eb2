/*
 * Opens sample bank messages from three buttons. Two of them call one method with a number of
 * paragraphs, 1 or 14, to get a short or a long notice; the third opens slides built once when the
 * module loads. Both methods go through openModal, with the arguments for the content in an array,
 * and do nothing with what it returns.
 */
import { Component, inject, ViewEncapsulation } from '@angular/core';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsStories, openModal } from '@bank/core/modal/open-modal';
import { OnboardingPopupModel } from '@bank/core/onboarding/onboarding-popup-model';
import { NoticeModalComponent } from '@bank/dashboard/widgets/notice-modal/notice-modal';
import { StoriesModalComponent } from '@bank/dashboard/widgets/onboarding/stories-modal';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { ShowcasePageComponent } from '../widgets/showcase-page';

/**
 * Has to stay within Latin-1, because btoa throws on characters above U+00FF; Cyrillic text in
 * this drawing would break showNotice.
 */
const GIFT =
  '<svg xmlns="http://www.w3.org/2000/svg" width="200" height="180"><rect x="55" y="75" width="90" height="70" rx="10" fill="#43309c"/><rect x="47" y="55" width="106" height="28" rx="8" fill="#8a7bf0"/><path d="M93 55h14v90H93zm7 0C60 55 75 15 100 55c25-40 40 0 0 0" fill="#fff"/></svg>';
/**
 * The link has no href, only a data-action, so by itself it leads nowhere and the code that shows
 * the notice has to handle the click.
 */
const TERMS =
  '<p>Бонусы приходят на следующий день после покупки, как сказано в <a data-action="loyalty-rules">правилах программы</a>.</p>';

/**
 * The two screens take different forms: the first is marked with show and has a background and a
 * picture, the second is marked with showNew and brings ready markup. The marks are the string
 * 'true', not booleans.
 */
const announcement = new OnboardingPopupModel({
  screen: [
    {
      show: 'true',
      imgBg: 'resources/Artwork/blue-screen.svg',
      img: 'resources/Artwork/blue-contacts.svg',
      title: 'Слайд из двух картинок',
      subtitle: 'Он ждёт, пока загрузятся обе.',
      button: 'Понятно',
    },
    {
      showNew: 'true',
      innerHtml:
        '<div style="display:grid;place-items:center;height:100%;background:#43309c"><h1>Слайд из разметки</h1></div>',
      button: 'Понятно',
      buttonColor: '#0072b5',
    },
  ],
});

/** The bank's notices, short and long, and its announcements. */
@Component({
  imports: [ShowcasePageComponent, UiButtonComponent],
  template: `
    <showcase-page title="Сообщения банка">
      <div>
        <tv-ui-button type="secondary" (onClick)="showNotice(1)">Короткое сообщение</tv-ui-button>
        <tv-ui-button type="secondary" (onClick)="showNotice(14)">Длинное сообщение</tv-ui-button>
        <tv-ui-button type="secondary" (onClick)="showSlides()">Слайды</tv-ui-button>
      </div>
    </showcase-page>
  `,
  encapsulation: ViewEncapsulation.None,
})
export class NoticesShowcasePage {
  private readonly _modals = inject(ModalService);

  protected showNotice(paragraphs: number): void {
    openModal(
      this._modals,
      NoticeModalComponent,
      [
        {
          title: 'Бонусы стали быстрее',
          info: TERMS.repeat(paragraphs),
          logoBase64: `data:image/svg+xml;base64,${btoa(GIFT)}`,
          bgColor: '#d8d1fb',
        },
      ],
      { heightModal: 'modal-close-button-inside', closeButtonInside: true },
    );
  }

  protected showSlides(): void {
    // The outer array lists the arguments; the inner one is the first argument, a list with a
    // single announcement.
    openModal(this._modals, StoriesModalComponent, [[announcement]], AsStories);
  }
}
