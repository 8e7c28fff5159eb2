/** How far the download and installation of an update have come; each value is the banner's title. */
export enum UploadState {
  AwaitDownloading = 'Обновите приложение',
  Downloading = 'Загрузка обновления',
  AwaitInstalling = 'Обновление скачано',
  ErrorDownload = 'Ошибка загрузки обновления',
  ErrorInstall = 'Ошибка установки обновления',
}

/** Whether the package has yet to be fetched. */
export function needsDownload(state: UploadState): boolean {
  return state === UploadState.AwaitDownloading || state === UploadState.ErrorDownload;
}
