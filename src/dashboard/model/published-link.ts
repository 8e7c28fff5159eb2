import { resourcePicture } from '@bank/core/requests/resource-picture';
import { compareAppVersions } from '@bank/core/utils/compare-app-versions';

/** An entry of the lists of buttons and links that the bank publishes for the main page. */
export interface PublishedLinkRecord {
  id: number | string;
  title: string;
  title_color?: string;
  bg_color?: string;
  /** Fast buttons only; a path under the bank's root. */
  icon?: string;
  /** Card links only; a path under the bank's root. */
  bg_img?: string;
  url?: string;
  action?: string;
  show?: boolean;
  /** The lowest version of the application that may show the entry. */
  min_version?: string;
}

/** The entries that this version shows: those for every version first, each group in the bank's order. */
export function shownEntries(
  entries: readonly PublishedLinkRecord[],
  version: string,
): PublishedLinkRecord[] {
  const shown = entries.filter(({ show }) => show === true);
  return [
    ...shown.filter(({ min_version }) => !min_version),
    ...shown.filter(
      ({ min_version }) => min_version && compareAppVersions(version, min_version) >= 0,
    ),
  ];
}

abstract class PublishedLinkModel {
  readonly Id: number | string;
  readonly Title: string;
  readonly TitleColor?: string;
  /** A route of the application or a web address. */
  readonly Url?: string;
  readonly Action?: string;

  constructor(record: PublishedLinkRecord) {
    this.Id = record.id;
    this.Title = record.title;
    this.TitleColor = record.title_color;
    this.Url = record.url;
    this.Action = record.action;
  }
}

export class FastButtonModel extends PublishedLinkModel {
  /** A value for `background-image`. */
  readonly Icon?: string;
  readonly BackgroundColor?: string;

  constructor(record: PublishedLinkRecord) {
    super(record);
    this.Icon = resourcePicture(record.icon);
    this.BackgroundColor = record.bg_color || undefined;
  }
}

export class CardLinkModel extends PublishedLinkModel {
  /** A value for `background`. */
  readonly Background?: string;

  constructor(record: PublishedLinkRecord) {
    super(record);
    this.Background = record.bg_img
      ? `${resourcePicture(record.bg_img)} no-repeat 100%/cover`
      : record.bg_color || undefined;
  }
}
