import {
  applyMemberLevelServerConfig,
  effectiveMemberLevels,
  getMemberLevelFromExp,
  memberLevels,
} from './memberLevels';

afterEach(() => applyMemberLevelServerConfig(undefined));

test.each([
  [0, '普通会员', '黄金会员', 0],
  [999, '普通会员', '黄金会员', 99.9],
  [1000, '黄金会员', '铂金会员', 0],
  [3000, '黄金会员', '铂金会员', 50],
  [19999, '铂金会员', '黑金会员', 99.993],
  [20000, '黑金会员', undefined, 100],
  [-10, '普通会员', '黄金会员', -1],
])('a growth value of %d: %s, next %s', (exp, name, next, percent) => {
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

test('takes the levels of the platform in any order, and fills their gaps', () => {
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
  ['three levels', createServerLevels().slice(1)],
  ['a level twice', createServerLevels({}, {}, { level: 2 })],
  ['half a level', createServerLevels({}, { level: 2.5 })],
  ['a first level that must be earned', createServerLevels({ min_exp: 100 })],
  ['thresholds that don’t rise', createServerLevels({}, {}, { min_exp: 100 })],
  ['a level without a colour', createServerLevels({ gradient: [' '] })],
  ['a level without a name', createServerLevels({ name: ' ' })],
  ['an empty entry', [null, ...createServerLevels().slice(1)]],
])('%s brings back the built-in table', (_what, levels) => {
  applyMemberLevelServerConfig(createServerLevels());
  applyMemberLevelServerConfig(levels);
  expect(effectiveMemberLevels()).toBe(memberLevels);
});
