import { SettingsLoader } from '@bank/core/settings/settings-loader';

/** A path of the vendor-payments service as a whole address; empty without a path. */
export function vendorAddress(path: string | null | undefined): string {
  return path ? `${SettingsLoader.Instance.vendorsApiEndPoint ?? ''}${path}` : '';
}
