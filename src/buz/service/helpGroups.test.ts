/*
 * Checks how help questions are grouped and that one failed request doesn't hide the rest, with
 * the sandbox's server giving the replies.
 */
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { groupByCategory, loadHelp } from './helpGroups';

const sandbox = sandboxForEachTest();

test('groups help questions by category, and lists those without a category first', () => {
  const hit = (id: number, category_id?: number, category_name?: string) => ({
    id,
    question: `问题 ${id}`,
    answer: '',
    category_id,
    category_name,
  });
  // Hit 4 has no name but joins the group that hit 1 has named. Hit 5 has a name but no id, so it
  // lands in the group of hit 3.
  const groups = groupByCategory([
    hit(1, 12, '结算'),
    hit(2, 3, '店铺'),
    hit(3),
    hit(4, 12),
    hit(5, undefined, '活动'),
  ]);
  expect(groups.map(({ name, questions }) => [name, ...questions.map(({ id }) => id)])).toEqual([
    ['其他', 3, 5],
    ['店铺', 2],
    ['结算', 1, 4],
  ]);
});

test('shows the other help questions if one category fails to load', async () => {
  // `times: 1` lets only one category's request fail, so exactly one group ends up empty.
  sandbox.server.fakeReplies.add({ path: '/help/faqs', times: 1, status: 500 });
  const { data } = await loadHelp('');
  expect(data?.loadError).toBeTruthy();
  expect(data?.groups.filter(({ questions }) => questions.length === 0)).toHaveLength(1);
});
