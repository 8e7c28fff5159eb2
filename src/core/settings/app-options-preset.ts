import { Settings } from './settings';

/** Options that stand unless the settings file says otherwise. */
export const AppOptionsPreset: Settings = {
  lyvFpsId: '100000000901',
  sberFpsId: '100000000111',
  tbCustomerPan: '000000000',
};
