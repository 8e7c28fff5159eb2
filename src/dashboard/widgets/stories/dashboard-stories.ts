/*
 * Lists the stories and plays them from the one that is tapped. The list is loaded on creation,
 * and once more at a storage reset if it has failed. A tap on a story with slides first fetches
 * the viewer's code and then opens the viewer; a story without slides is marked as seen straight
 * away. Either way ends in `_markSeen`, and the list that the service answers with replaces the
 * one on show.
 */
import { Component, DestroyRef, inject, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, from } from 'rxjs';
import { GlobalEventService } from '@bank/core/events/global-event.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsStories, openModal } from '@bank/core/modal/open-modal';
import { untilPageLeft } from '@bank/core/navigation/until-page-left';
import { busy } from '@bank/core/reactive/busy';
import { AnalyticsEventCategory, StoriesAction } from '@bank/core/statistics/analytics-events';
import { EventTrackerService } from '@bank/core/statistics/event-tracker.service';
import { Load } from '@bank/ui-kit/load/load';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { StoryModel } from '../../model/story-model';
import { StoriesService } from '../../stories.service';
import type { StoriesViewerComponent } from './stories-viewer';

/** The strip of stories. One that has failed takes no room, and is asked for again at the next showing or pull. */
@Component({
  selector: 'dashboard-stories',
  imports: [LoaderComponent],
  templateUrl: './dashboard-stories.html',
  styleUrl: './dashboard-stories.scss',
  encapsulation: ViewEncapsulation.None,
})
export class DashboardStoriesComponent {
  private readonly _stories = inject(StoriesService);
  private readonly _modals = inject(ModalService);
  private readonly _tracker = inject(EventTrackerService);
  /**
   * Handed to `takeUntilDestroyed` in `openStories`, which runs at a tap, where there is no
   * injection context to find it by itself.
   */
  private readonly _life = inject(DestroyRef);
  private readonly _untilPageLeft = untilPageLeft();

  protected readonly storiesList = new Load(() => this._stories.getStoriesList());
  /** The viewer's code is on its way. */
  protected readonly loading = busy();

  constructor() {
    this.storiesList.load();
    inject(GlobalEventService)
      .onResetStorage()
      .pipe(
        filter(() => this.storiesList.hasFailed),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.storiesList.load());
  }

  protected openStories(story: StoryModel): void {
    if (this.loading()) return;
    this._tracker.trackEvent(
      AnalyticsEventCategory.mainPageActions,
      StoriesAction.storyButtonClick,
      story.title,
    );
    // With nothing to play, the tap itself counts as the viewing, and no viewer code is fetched.
    if (!story.slideList) return this._markSeen([String(story.id)]);
    // The import at the top is of the type alone, so the viewer's code is fetched only here.
    // Leaving the page or destroying the strip meanwhile drops the subscription, and no viewer
    // opens over another page.
    from(import('./stories-viewer'))
      .pipe(this._untilPageLeft(), this.loading.during(), takeUntilDestroyed(this._life))
      .subscribe({
        next: (file) => this._play(file.StoriesViewerComponent, story),
        error: (error: unknown) => this._modals.showError(error),
      });
  }

  /** Plays the story and those after it. */
  private _play(type: typeof StoriesViewerComponent, story: StoryModel): void {
    const list = this.storiesList.items();
    // Starts at the tapped story and drops those without slides: of A, B, C and D, where C has no
    // slides, a tap on B plays B and D.
    const played = list
      .slice(list.indexOf(story))
      .flatMap(({ id, slideList }) => (slideList ? { storyId: id, slides: slideList } : []));
    const viewer = openModal(this._modals, type, [played], { ...AsStories, hideClose: true });
    viewer?.content.submit.subscribe((seen) => {
      viewer.close();
      this._markSeen(seen);
    });
    // Covers a viewer closed without a submit: the tapped story alone is marked then.
    viewer?.onClose.subscribe(() => this._markSeen([String(story.id)]));
  }

  private _markSeen(ids: readonly string[]): void {
    this._stories.setStatusViewedForStories(ids).subscribe((list) => this.storiesList.set(list));
  }
}
