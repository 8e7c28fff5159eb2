import { Component, computed, input, output, signal, ViewEncapsulation } from '@angular/core';
import { OnboardingScreen } from '@bank/core/onboarding/onboarding-popup-model';
import { bankAddress } from '@bank/core/requests/bank-address';
import { PictureSlideComponent } from '../slide-player/picture-slide';
import { SlideAction } from '../slide-player/slide-action';
import { SlidePlayerComponent } from '../slide-player/slide-player';
import { MarkupSlideComponent } from './markup-slide';

/** The viewer of the bank's announcements. */
@Component({
  selector: 'app-stories-preview',
  imports: [MarkupSlideComponent, PictureSlideComponent, SlidePlayerComponent],
  templateUrl: './stories-preview.html',
  styleUrl: './stories-preview.scss',
  encapsulation: ViewEncapsulation.None,
})
export class StoriesPreviewComponent {
  /** At least one. */
  readonly slides = input.required<readonly OnboardingScreen[]>();
  /** The viewer has come to its end; told once. */
  readonly popupOpen = output<true>();

  protected readonly isPlaying = signal(true);
  protected readonly action = new SlideAction(() => this.close());
  /** Background and foreground. A slide of markup waits for nothing: its picture is on the phone. */
  protected readonly pictures = computed(() =>
    this.slides().map(({ innerHtml, imgBg, img }) =>
      innerHtml ? [] : [bankAddress(imgBg), bankAddress(img)],
    ),
  );

  protected close(): void {
    if (!this.isPlaying()) return;
    this.isPlaying.set(false);
    this.popupOpen.emit(true);
  }
}
