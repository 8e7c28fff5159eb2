/*
 * Checks which texts, address and permission to leave `leaveAppTexts` gives for a link of the
 * multi-bank service and for other links.
 */
import { SettingsLoader } from '@bank/core/settings/settings-loader';
import { leaveAppTexts } from './leave-app-sheet-texts';

const service = 'https://multi.example';
/**
 * The title equals the id, so the expected `header` shows which entry was picked.
 */
const entries = ['sber', 'sber-adaptive', 'other'].map((id) => ({
  id,
  title: id,
  text: 'a [link] b',
}));

// In the third row the service's host stands only in the path, so the link counts as an outside
// one. The last two rows find no matching entry and get the default header; with an empty list
// even a link of the service may be followed.
it.each([
  [`${service}/1`, entries, true, 'sber', service, true],
  [`${service}/1`, entries, false, 'sber-adaptive', '', false],
  [
    'https://shop.example/multi.example',
    entries,
    false,
    'other',
    'https://shop.example/multi.example',
    true,
  ],
  [`${service}/1`, [], false, 'Переход по внешней ссылке', `${service}/1`, true],
  [`${service}/1`, entries.slice(2), false, 'Переход по внешней ссылке', '', false],
])('the warning about %s (%#)', (opened, known, isPhone, header, link, isAllowLeave) => {
  SettingsLoader.Instance = { multiBankQrLink: service };
  expect(leaveAppTexts(opened, known, isPhone)).toMatchObject({ header, link, isAllowLeave });
});
