/** The application's name as clients know it. Set by the build. */
declare const APP_NAME: string;

/** The application's version, the same for every request that names it. Set by the build. */
declare const APP_VERSION: string;

/** True in a build for the platform's store, which never installs packages by itself. Set by the build. */
declare const PLAY_STORE_BUILD: boolean;
