/*
 * Fits one story to the slide player and reports back to the viewer around it. The story and its
 * play status come in as inputs; the pictures are worked out from the story's slides. When the
 * action of a slide's button has run, the story asks to be closed through `closeAction`.
 */
import { Component, computed, input, output, ViewEncapsulation } from '@angular/core';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { StoryId, StorySlideModel } from '../../model/story-model';
import { PictureSlideComponent } from '../slide-player/picture-slide';
import { SlideAction } from '../slide-player/slide-action';
import { SlidePlayerComponent } from '../slide-player/slide-player';

export interface PlayedStory {
  storyId: StoryId;
  /** At least one. */
  slides: readonly StorySlideModel[];
}

export interface PlayStatus {
  indexOfStory: number;
  storyId: StoryId;
  /** Its page is the one that faces the client. */
  currentShow: boolean;
}

/** One story on its face of the cube. Every output carries the story's identifier. */
@Component({
  selector: 'slides',
  imports: [PictureSlideComponent, SanitizeHtmlPipe, SlidePlayerComponent],
  templateUrl: './slides.html',
  encapsulation: ViewEncapsulation.None,
})
export class SlidesComponent {
  readonly model = input.required<PlayedStory>();
  readonly statusShowing = input.required<PlayStatus>();

  readonly closeAction = output<StoryId>();
  readonly nextStories = output<StoryId>();
  readonly previousStories = output<StoryId>();

  /**
   * The callback reads `model` only when it runs: a required input has no value yet while the
   * fields are being set.
   */
  protected readonly action = new SlideAction(() => this.closeAction.emit(this.model().storyId));
  /**
   * One entry for each slide, in the same order, because the player looks its pictures up by the
   * slide's index.
   */
  protected readonly pictures = computed(() =>
    this.model().slides.map(({ ImgBg, Img }) => [ImgBg, Img]),
  );
}
