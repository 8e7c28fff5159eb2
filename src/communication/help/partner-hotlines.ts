import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { dialledForm } from './telephone-link.directive';

/** How the numbers of the partner's cards begin. */
const PARTNER_PREFIX = '146';
const notes = [
  'по вопросам обслуживания банковской карты TORVANE',
  'по использованию интерактивной платформы TORVANE',
];

export function isPartnerCard(pan: string): boolean {
  return pan.startsWith(PARTNER_PREFIX);
}

/** The partner's lines, for holders of its card; none where the settings name none. */
export function partnerHotlines(): { shown: string; dialled: string; note: string }[] {
  const lines = SettingsLoader.Instance.partnerHotlines ?? [];
  return lines.map((shown, index) => ({
    shown,
    dialled: dialledForm(shown),
    note: notes[index],
  }));
}
