/*
 * Checks how a race's names, thresholds, colours and times are derived from server data.
 */
import type { LevelUpgradeTrack } from '../../../api/account/rewards';
import { formatActivityDateTime, getLevelUpgradeName, getRequiredExp, isHexColor } from './race';

/**
 * Builds a valid upgrade from level 2 to 3, so that each case names only the fields it is about.
 */
const track = (fields: Partial<LevelUpgradeTrack>): LevelUpgradeTrack => ({
  from_level: 2,
  to_level: 3,
  quota: 1,
  ...fields,
});

// The cases follow the order of precedence: the upgrade's number, the campaign's table, the usual
// table. The last one shows that a campaign's table isn't completed from the usual one.
test.each([
  ["the upgrade's own number", track({ to_level_min_exp: 4000 }), [{ level: 3, min_exp: 4500 }], 4000],
  ["the number in the campaign's table", track({}), [{ level: 3, min_exp: 4500 }], 4500],
  ['the usual number', track({}), undefined, 5000],
  ["unknown if the campaign's table lacks the level", track({}), [{ level: 2, min_exp: 900 }], undefined],
])('shows how many growth points a level upgrade needs: %s', (_whose, of, level_exp_table, exp) => {
  expect(getRequiredExp(of, { level_exp_table })).toBe(exp);
});

test('shows the numbers of the levels for an upgrade over two levels, such as 等级 2→4', () => {
  expect(getLevelUpgradeName(track({}))).toBe('黄金 → 铂金');
  expect(getLevelUpgradeName(track({ to_level: 4 }))).toBe('等级 2→4');
});

test.each([
  ['#abc', true],
  ['#A1B2C3', true],
  ['red', false],
  ['#abcd', false],
  [undefined, false],
])('accepts only hexadecimal colours from the server: %p → %p', (value, is) => expect(isHexColor(value)).toBe(is));

// Month 13 can't be parsed, so the second case covers the path that only trims the text.
test.each([
  ['2026-12-01T00:00:00', '2026-12-01 00:00'],
  ['2026-13-01T00:00:00.000Z', '2026-13-01 00:00'],
  [' ', '—'],
])('shows the start and end time of an upgrade campaign: %p → %p', (value, shown) =>
  expect(formatActivityDateTime(value)).toBe(shown),
);
