/*
 * Turns the raw fields of a race into labels, thresholds, colours and times for its screens. The
 * functions keep no state, and each has a fallback for values it doesn't know.
 */
import type { LevelUpgradeActivityDetail, LevelUpgradeTrack } from '../../../api/account/rewards';
import { readNumber, readRows, readText } from '../../../api/core/fields';
import { colors } from '../../../components/tokens';
import { formatDateTimeWithSeconds, parseToDate } from '../../../services/formats/displayDate';
import { memberLevels } from '../../../services/membership/memberLevels';

const PHASES: Record<string, string> = { upcoming: '未开始', live: '进行中', ended: '已结束' };

export const getPhaseLabel = (phase: unknown): string => {
  const text = readText(phase);
  // Own keys only, so a phase such as `constructor` is returned as text and not as an inherited
  // function.
  return Object.hasOwn(PHASES, text) ? PHASES[text]! : text;
};

const TRACKS: Record<string, string> = { '1-2': '普通 → 黄金', '2-3': '黄金 → 铂金', '3-4': '铂金 → 黑金' };

export const getLevelUpgradeName = ({ from_level, to_level }: LevelUpgradeTrack): string =>
  TRACKS[`${from_level}-${to_level}`] ?? `等级 ${from_level}→${to_level}`;

/** Returns the growth points (成长值) that the upgrade needs. A race can have its own table of levels. */
export function getRequiredExp(
  { to_level, to_level_min_exp }: LevelUpgradeTrack,
  { level_exp_table }: Pick<LevelUpgradeActivityDetail, 'level_exp_table'>,
): number | undefined {
  // Levels are converted to numbers, so that "3" matches 3. A missing or negative threshold
  // becomes 0.
  const own = readRows(level_exp_table).map(({ level, min_exp }) => ({
    level: Number(level),
    exp: Math.max(0, readNumber(min_exp) ?? 0),
  }));
  // One row in the race's own table is enough to replace the usual levels completely.
  const table = own.length > 0 ? own : memberLevels.map(({ level, requiredExp }) => ({ level, exp: requiredExp }));
  return readNumber(to_level_min_exp) ?? table.find(({ level }) => level === Number(to_level))?.exp;
}

export const isHexColor = (value: unknown): value is string =>
  typeof value === 'string' && /^#(?:[\da-f]{3}|[\da-f]{6})$/i.test(value);

export const getRaceColor = (value: unknown): string => (isHexColor(value) ? value : colors.race);

/** Formats a time as "2026-12-01 00:00". From an invalid time, only removes the "T" and the milliseconds. */
export function formatActivityDateTime(value: unknown): string {
  // Sixteen characters reach up to the minutes: "2026-12-01 00:00:00" loses its ":00".
  if (parseToDate(value)) return formatDateTimeWithSeconds(value).slice(0, 16);
  const text = readText(value)
    .replace('T', ' ')
    .replace(/\.\d+Z?$/, '');
  return text.slice(0, 16) || '—';
}
