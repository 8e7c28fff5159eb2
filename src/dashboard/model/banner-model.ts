import { resourcePicture } from '@bank/core/requests/resource-picture';

export type BannerRecord = { id?: string | number } & Partial<
  Record<
    | 'title'
    | 'subtitle'
    | 'description1'
    | 'description2'
    | 'link'
    | 'imgBg'
    | 'img'
    | 'offerBage'
    | 'show',
    string
  >
>;

/** An entry of the banner lists that the bank publishes for everybody. */
export class BannerModel {
  readonly Id?: string | number;
  readonly Title?: string;
  readonly Subtitle?: string;
  readonly Description1?: string;
  readonly Description2?: string;
  readonly Link?: string;
  /** Both are values for `background-image`. */
  readonly ImgBg?: string;
  readonly Img?: string;
  readonly OfferBage?: string;
  readonly Show: boolean;

  constructor(record: BannerRecord) {
    this.Id = record.id;
    this.Title = record.title;
    this.Subtitle = record.subtitle;
    this.Description1 = record.description1;
    this.Description2 = record.description2;
    this.Link = record.link;
    this.ImgBg = resourcePicture(record.imgBg);
    this.Img = resourcePicture(record.img);
    this.OfferBage = record.offerBage;
    this.Show = record.show === 'true';
  }

  /** Nothing for a list that is missing or empty. */
  static prepareData(records: readonly BannerRecord[] | undefined): BannerModel[] | undefined {
    return records?.length ? records.map((record) => new BannerModel(record)) : undefined;
  }
}
