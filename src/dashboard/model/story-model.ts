/*
 * Turns story records into models and keeps track of which ones the client has seen. `readStory`
 * sets the first mark, `checkViewedStoriesList` replaces it with the stored one, and
 * `updateViewedStatusStoryItem` clears it. `sortStories` reads the marks, so they have to be
 * merged before sorting.
 */
import { bankAddress } from '@bank/core/requests/bank-address';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';
import { resourcePicture } from '@bank/core/requests/resource-picture';
import { nullSafeCompare } from '@bank/core/utils/lists';

export type StoryId = string | number;

interface StorySlideRecord {
  id?: StoryId;
  title?: string;
  subtitle?: string;
  imgBg?: string;
  img?: string;
  button?: string;
  urlButton?: string;
  show?: unknown;
}

export interface StoryRecord {
  id: StoryId;
  title?: string;
  imgColor?: string;
  imgBg?: string;
  img?: string;
  action?: string;
  show?: unknown;
  priority?: number | string;
  screen?: Rows<StorySlideRecord>;
}

export interface StorySlideModel {
  Id?: StoryId;
  /** These three are markup. */
  Title?: string;
  Subtitle?: string;
  Button?: string;
  /** Both are addresses. */
  ImgBg?: string;
  Img?: string;
  UrlButton?: string;
  Show?: unknown;
}

export interface StoryModel extends Pick<
  StoryRecord,
  'id' | 'title' | 'action' | 'show' | 'priority'
> {
  /** A colour or a picture, for `background`. */
  imgBg?: string;
  /** A value for `background-image`. */
  img?: string;
  slideList?: StorySlideModel[];
  /** Absent for a story that came without slides and was never marked. */
  notShownYet?: boolean;
}

/**
 * The mark depends on `screen` being there at all, not on its rows: a present but empty one gives
 * `notShownYet: true` without a `slideList`. A colour wins over the picture for `imgBg`.
 */
export function readStory(record: StoryRecord): StoryModel {
  const { id, title, action, show, priority, screen } = record;
  const slides = rowsOf(screen).map(readSlide);
  return {
    id,
    title,
    action,
    show,
    priority,
    imgBg: record.imgColor || resourcePicture(record.imgBg),
    img: resourcePicture(record.img),
    slideList: slides.length ? slides : undefined,
    notShownYet: screen ? true : undefined,
  };
}

function readSlide(record: StorySlideRecord): StorySlideModel {
  return {
    Id: record.id,
    Title: record.title,
    Subtitle: record.subtitle,
    ImgBg: bankAddress(record.imgBg),
    Img: bankAddress(record.img),
    Button: record.button,
    UrlButton: record.urlButton,
    Show: record.show,
  };
}

/** The stories with the marks that the stored ones have, absent marks included. */
export function checkViewedStoriesList(
  list: readonly StoryModel[],
  stored: readonly StoryModel[],
): StoryModel[] {
  return list.map((story) => {
    // Ids are compared strictly, so 7 and "7" are different stories here.
    const known = stored.find(({ id }) => id === story.id);
    return known ? { ...story, notShownYet: known.notShownYet } : story;
  });
}

/**
 * Gives copies of the named stories and leaves the given list as it was. The ids are texts, so a
 * story with the id 7 is found by "7".
 */
export function updateViewedStatusStoryItem(
  list: readonly StoryModel[],
  ids: readonly string[],
): StoryModel[] {
  return list.map((story) =>
    ids.includes(String(story.id)) ? { ...story, notShownYet: false } : story,
  );
}

/** In place: unseen stories first, each group by priority, those without one last. */
export function sortStories(list: StoryModel[]): StoryModel[] {
  // Priorities may come as text: "10" becomes 10 and so ranks as a number against 9; a missing or
  // unreadable one becomes null.
  const rank = ({ priority }: StoryModel) => {
    const number = parseFloat(String(priority));
    return Number.isNaN(number) ? null : number;
  };
  // An absent mark counts as seen. Unseen against seen gives 0 - 1 = -1 and goes first; equal
  // marks give 0, and the priority decides.
  return list.sort(
    (first, second) =>
      Number(!first.notShownYet) - Number(!second.notShownYet) ||
      nullSafeCompare(rank(first), rank(second)),
  );
}
