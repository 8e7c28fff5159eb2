import type { Area } from '../calls/area.ts';

/** SMS notices are signed for in the settings and with a new card: an accepted code serves either, once. */
export const noticeSigning: Area = {
  signings: { SMSPACK: { purpose: 'для настройки СМС-уведомлений' } },
};
