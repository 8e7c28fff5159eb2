/*
 * Reads the file of onboarding popups into models, one for each record. `prepareData` takes the
 * rows out of the file and the constructor copies each record's fields, renaming some of them.
 * Versions, type and priority are passed on unchecked, and undefined when the record lacks them.
 */
import { Rows, rowsOf } from '@bank/products/model/reply-rows';

export interface OnboardingScreen {
  urlImg?: string;
  [member: string]: unknown;
}

export interface OnboardingPopupRecord {
  id?: string | number;
  versioniOS?: string;
  versionAndroid?: string;
  versionAdaptive?: string;
  screen?: OnboardingScreen[];
  type?: string;
  priority?: number;
  downloadOnStart?: boolean;
}

export interface OnboardingFile {
  popup?: Rows<OnboardingPopupRecord>;
}

/** Screens that introduce something new, with the versions of the application that they are meant for. */
export class OnboardingPopupModel {
  readonly Id?: string | number;
  readonly VersioniOS?: string;
  readonly VersionAndroid?: string;
  readonly VersionAdaptive?: string;
  readonly Screen?: OnboardingScreen[];
  readonly type?: string;
  readonly priority?: number;
  /** Its pictures are loaded before anybody opens it. */
  readonly downloadOnStart: boolean;
  /**
   * The only field that can change later. The record carries no such mark, so each newly built
   * model starts out as not shown.
   */
  notShownYet = true;

  constructor(record: OnboardingPopupRecord) {
    this.Id = record.id;
    this.VersioniOS = record.versioniOS;
    this.VersionAndroid = record.versionAndroid;
    this.VersionAdaptive = record.versionAdaptive;
    this.Screen = record.screen;
    this.type = record.type;
    this.priority = record.priority;
    this.downloadOnStart = record.downloadOnStart ?? false;
  }

  static prepareData(file?: OnboardingFile | null): OnboardingPopupModel[] | undefined {
    // Without a file the result is undefined, not an empty list, so a caller can tell the two
    // cases apart.
    return file ? rowsOf(file.popup).map((record) => new OnboardingPopupModel(record)) : undefined;
  }
}
