export interface UpdateSettingsRecord {
  actualVersion?: string;
  criticalVersion?: string;
  app_url_download?: string;
  available_playstore?: unknown;
}

/** Which versions the bank offers and accepts. */
export class UpdateSettingsModel {
  readonly ActualVersion: string;
  /** Versions up to and including this one must be updated before use. */
  readonly CriticalVersion: string;
  /** Empty when the bank offers no package of its own. */
  readonly AppUrlDownload: string;
  readonly IsAvailablePlayStore: boolean;

  /** Throws on an incomplete record: half a file must not lock anybody out. */
  constructor(record: UpdateSettingsRecord) {
    const { actualVersion, criticalVersion, app_url_download: address } = record;
    if (!actualVersion || typeof criticalVersion !== 'string' || typeof address !== 'string') {
      throw new Error('The update settings are incomplete');
    }
    this.ActualVersion = actualVersion;
    this.CriticalVersion = criticalVersion;
    this.AppUrlDownload = address;
    this.IsAvailablePlayStore = record.available_playstore === 'true';
  }
}
