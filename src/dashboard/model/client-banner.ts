import { resourcePicture } from '@bank/core/requests/resource-picture';

export enum BannerPlatformType {
  Mobile = 'mobile',
  Desktop = 'desktop',
}

type Variant = 'MOBILE' | 'DIRECT';

/** A row of CB_GETCLIENTBANNERLIST: each field comes for phones and, as `…DIRECT`, for the browser. */
export type ClientBannerDto = { ID: string | number } & Partial<
  Record<`${'TITLE' | 'SUBTITLE' | 'LINK' | 'IMGBG' | 'IMG'}${Variant}`, string>
>;

/** A banner as one platform shows it. */
export interface ClientBanner {
  Id: string | number;
  /** Both are markup. */
  Title?: string;
  SubTitle?: string;
  Link?: string;
  /** Both are values for `background-image`. */
  ImgBg?: string;
  Img?: string;
  /** The client has closed it. */
  Shown: boolean;
}

export function readClientBanner(row: ClientBannerDto, platform: BannerPlatformType): ClientBanner {
  const variant: Variant = platform === BannerPlatformType.Mobile ? 'MOBILE' : 'DIRECT';
  return {
    Id: row.ID,
    Title: row[`TITLE${variant}`],
    SubTitle: row[`SUBTITLE${variant}`],
    Link: row[`LINK${variant}`],
    ImgBg: resourcePicture(row[`IMGBG${variant}`]),
    Img: resourcePicture(row[`IMG${variant}`]),
    Shown: false,
  };
}
