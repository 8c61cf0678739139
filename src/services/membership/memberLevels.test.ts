/*
 * Checks how a growth value maps to a level with its progress, and how a list from the server
 * replaces the built-in levels. Both work on one store shared by the whole module, so each test
 * has to leave it as it was.
 */
import {
  applyMemberLevelServerConfig,
  effectiveMemberLevels,
  getMemberLevelFromExp,
  memberLevels,
} from './memberLevels';

// Undefined is no array, so parsing fails and the built-in levels return.
afterEach(() => applyMemberLevelServerConfig(undefined));

// 3000 lies 2000 into the 4000 between 1000 and 5000, hence 50. No level reaches down to -10, so
// the first one applies, and progress is capped only at the top: -10 / 1000 gives -1.
test.each([
  [0, '普通会员', '黄金会员', 0],
  [999, '普通会员', '黄金会员', 99.9],
  [1000, '黄金会员', '铂金会员', 0],
  [3000, '黄金会员', '铂金会员', 50],
  [19999, '铂金会员', '黑金会员', 99.993],
  [20000, '黑金会员', undefined, 100],
  [-10, '普通会员', '黄金会员', -1],
])('finds the member level for a growth value: %d', (exp, name, next, percent) => {
  const { level, nextLevel, progressPercent } = getMemberLevelFromExp(exp);
  expect([level.name, nextLevel?.name]).toEqual([name, next]);
  expect(progressPercent).toBeCloseTo(percent, 2);
});

/** Returns the four levels as the server sends them, with some fields changed. */
const createServerLevels = (...changes: object[]) =>
  memberLevels.map(({ id, name, level, gradient }, index) => ({
    id,
    name: `新${name}`,
    level,
    gradient,
    min_exp: index * 100,
    ...changes[index],
  }));

test('sorts the member levels from the server from the lowest to the highest', () => {
  // The reversed list proves the sorting. An unknown id gets the default icon, but takes its
  // benefits from the built-in level with the same number.
  applyMemberLevelServerConfig(
    createServerLevels({ level: '1', min_exp: -5 }, { gradient: [' ', '#123456'] }, { id: 'diamond' }).toReversed(),
  );
  expect(effectiveMemberLevels()).toMatchObject([
    { name: '新普通会员', level: 1, requiredExp: 0, icon: 'xputonghuiyuan' },
    { color: '#123456', gradient: ['#123456'], icon: 'xhuangjinhuiyuan' },
    { id: 'diamond', icon: 'xputonghuiyuan', benefits: memberLevels[2]!.benefits },
    { requiredExp: 300 },
  ]);
});

test.each([
  ['no list', {}],
  ['only three levels', createServerLevels().slice(1)],
  ['the same level twice', createServerLevels({}, {}, { level: 2 })],
  ['a level that is no whole number', createServerLevels({}, { level: 2.5 })],
  ['a first level that must be earned', createServerLevels({ min_exp: 100 })],
  ['thresholds that don’t rise', createServerLevels({}, {}, { min_exp: 100 })],
  ['a level without a colour', createServerLevels({ gradient: [' '] })],
  ['a level without a name', createServerLevels({ name: ' ' })],
  ['an empty entry', [null, ...createServerLevels().slice(1)]],
])('uses the built-in member levels if the server sends %s', (_what, levels) => {
  // A valid list goes first, so the test fails if a bad one merely leaves the store unchanged.
  applyMemberLevelServerConfig(createServerLevels());
  applyMemberLevelServerConfig(levels);
  expect(effectiveMemberLevels()).toBe(memberLevels);
});
