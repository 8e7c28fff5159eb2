import { Service } from '@angular/core';

/** An installation package that waits on the phone. */
export interface DownloadedPackage {
  versionName: string;
}

/** The application as the phone has it installed, and its update without a store (Android). */
@Service({ factory: () => new BrowserAppPackage() })
export abstract class AppPackage {
  /** The version name of the installed application. */
  abstract installedVersion(): Promise<string>;
  /** Whether an application (such as another store) is installed, by its package name. */
  abstract isInstalled(packageName: string): Promise<boolean>;
  abstract downloaded(): Promise<DownloadedPackage | null>;
  /** Takes the package from an https address; progress in percent. A stopped download fails. */
  abstract download(
    address: string,
    progress: (percent: number) => void,
  ): Promise<DownloadedPackage>;
  abstract stopDownload(): Promise<void>;
  abstract discard(): Promise<void>;
  /** Whether the downloaded package has the name and the signing certificate of the installed application. */
  abstract isGenuine(): Promise<boolean>;
  /** Hands the downloaded package to the system's installer; ends well when that has started. */
  abstract install(): Promise<void>;
  /** Whether the application may install packages from outside the platform's store. */
  abstract mayInstall(): Promise<boolean>;
  /** Opens the setting that allows it and answers, when the client comes back, whether it is allowed now. */
  abstract openInstallSetting(): Promise<boolean>;
}

/** A browser always runs the newest version. */
class BrowserAppPackage extends AppPackage {
  installedVersion = unavailable;
  isInstalled = async (): Promise<boolean> => false;
  downloaded = async (): Promise<null> => null;
  download = unavailable;
  stopDownload = unavailable;
  discard = unavailable;
  isGenuine = unavailable;
  install = unavailable;
  mayInstall = async (): Promise<boolean> => false;
  openInstallSetting = async (): Promise<boolean> => false;
}

function unavailable(): Promise<never> {
  return Promise.reject(new Error('A browser installs no packages'));
}
