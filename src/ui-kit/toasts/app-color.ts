/** The colours of status icons. */
export enum AppColor {
  mainColorGreen = '#17B372',
  errorIconColor = '#A50235',
}
