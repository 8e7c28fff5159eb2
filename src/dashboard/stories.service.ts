import { inject, Service } from '@angular/core';
import { defer, map, Observable, of } from 'rxjs';
import { bankAddress } from '@bank/core/requests/bank-address';
import { BankCalls } from '@bank/core/requests/bank-calls';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { readPlainKey, writePlainKey } from '@bank/core/storage/plain-keys';
import { LOYALTY_LINK } from './advertised-link.service';
import { readStoredRecord } from './model/stored-record';
import {
  checkViewedStoriesList,
  readStory,
  sortStories,
  StoryModel,
  StoryRecord,
  updateViewedStatusStoryItem,
} from './model/story-model';
import { readUpdateTime } from './model/update-time';

const STORIES_STORAGE = 'stories_storage';
/** In session storage: the bank's file has been read in this run. */
const STORIES_STORAGE_INIT = 'stories_init';
/** Counts the requests, so that each has an address that no cache knows. */
const IGNORE_CACHE = 'ignoreCache';

const LEFT_OUT: readonly unknown[] = [LOYALTY_LINK, '/templates'];

interface Edition {
  storiesList: StoryModel[];
  updateTime?: number | string;
}

/** The bank's stories, the same for all clients. Which of them have been seen belongs to the phone. */
@Service()
export class StoriesService {
  private readonly _bank = inject(BankCalls);

  /** Unseen stories first. A changed story reaches the phone only with a new `update` of the file. */
  getStoriesList(force = false): Observable<StoryModel[]> {
    return defer(() => {
      const kept = stored();
      if (kept && !force && sessionStorage.getItem(STORIES_STORAGE_INIT)) {
        return of(sortStories(kept.storiesList));
      }
      return this.getDynamicShortcuts().pipe(
        map(({ updateTime: text, data }) => {
          const [before, updateTime] = [stored(), normalizeUpdateTime(text)];
          const storiesList =
            before && before.updateTime === updateTime
              ? before.storiesList
              : checkViewedStoriesList(data, before?.storiesList ?? []);
          sessionStorage.setItem(STORIES_STORAGE_INIT, 'true');
          return store({ storiesList, updateTime });
        }),
      );
    });
  }

  /** Gives the list in its new order; nothing when none is stored. */
  setStatusViewedForStories(ids: readonly string[]): Observable<StoryModel[]> {
    const kept = stored();
    if (!kept) return of();
    return of(store({ ...kept, storiesList: updateViewedStatusStoryItem(kept.storiesList, ids) }));
  }

  getDynamicShortcuts(): Observable<{ updateTime?: string; data: StoryModel[] }> {
    const counter = Number(readPlainKey(IGNORE_CACHE)) || 1;
    return this._bank
      .getPath<{ update?: string; data?: Rows<StoryRecord> }>(
        bankAddress(`resources/Stories/stories.json?${counter}`),
        undefined,
        { isOptional: true },
      )
      .pipe(
        map(({ update, data }) => {
          writePlainKey(IGNORE_CACHE, String(counter + 1));
          const shown = rowsOf(data).filter(({ action }) => !LEFT_OUT.includes(action));
          return { updateTime: update, data: shown.map(readStory) };
        }),
      );
  }
}

function normalizeUpdateTime(text: string | undefined): Edition['updateTime'] {
  return readUpdateTime(text) ?? text;
}

function stored(): Edition | undefined {
  return readStoredRecord<Edition>(STORIES_STORAGE, 'storiesList');
}

function store(edition: Edition): StoryModel[] {
  sortStories(edition.storiesList);
  writePlainKey(STORIES_STORAGE, JSON.stringify(edition));
  return edition.storiesList;
}
