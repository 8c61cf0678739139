import { momentOf } from '../common/moments';
import { agentItem, byApplyDate, merchantItem } from './applicationItems';

test('applications of both kinds stand in the order of their times, however these are written', () => {
  const row = (id: number, applyDate: string | number) => ({ id, applyDate, status: 'pending' });
  const items = [
    merchantItem(row(1, '2026-12-01 10:00:00')),
    merchantItem(row(2, '未知')),
    agentItem(row(3, Date.parse('2026-12-03T10:00:00'))),
    agentItem(row(4, String(Date.parse('2026-12-04T10:00:00') / 1000))),
  ];
  expect(byApplyDate(items).map(({ id }) => id)).toEqual(['4', '3', '1', '2']);
  expect(momentOf(items[3]!.applyDate)).toMatch(/^2026年12月4日 .*10:00$/);
});
