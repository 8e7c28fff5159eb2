import { toArrayIfObject } from '../utils/object-utils';

export enum OnboardingKind {
  /** Tells of a function of one version of the application. */
  Functional = 'Functional',
  /** An offer, for every version. */
  Product = 'Product',
}

export interface OnboardingScreen {
  /** It is played when either is the text "true". */
  show?: string;
  showNew?: string;
  /** The whole screen as markup; without it the screen is made of the next four. */
  innerHtml?: string;
  img?: string;
  imgBg?: string;
  title?: string;
  subtitle?: string;
  button?: string;
  UrlButton?: string;
  /** Colours of the bar under a screen of markup, and of its button. */
  backgroundColor?: string;
  borderColor?: string;
  buttonColor?: string;
  buttonTextColor?: string;
  buttonBorderColor?: string;
  urlImg?: string;
  /** The picture itself, once the item has been chosen for showing. */
  blob?: Blob;
}

export interface OnboardingPopupRecord {
  id?: string | number;
  versioniOS?: string;
  versionAndroid?: string;
  versionAdaptive?: string;
  screen?: OnboardingScreen[];
  type?: OnboardingKind;
  priority?: number;
  downloadOnStart?: boolean;
}

export interface OnboardingFile {
  popup?: OnboardingPopupRecord[] | OnboardingPopupRecord | null;
}

/** Screens that introduce something new, with the versions of the application that they are meant for. */
export class OnboardingPopupModel {
  readonly Id?: string | number;
  readonly VersioniOS?: string;
  readonly VersionAndroid?: string;
  readonly VersionAdaptive?: string;
  readonly Screen?: OnboardingScreen[];
  readonly type?: OnboardingKind;
  /** Of several offers the one with the smallest number comes first. */
  readonly priority?: number;
  /** Its pictures are loaded before anybody opens it. */
  readonly downloadOnStart: boolean;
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
    if (!file) return undefined;
    return toArrayIfObject<OnboardingPopupRecord>(file.popup)
      .filter(Boolean)
      .map((record) => new OnboardingPopupModel(record));
  }
}
