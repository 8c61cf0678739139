import { findProducts, SAMPLES } from './products';

const idsOf = (wanted: Parameters<typeof findProducts>[1]) => findProducts(SAMPLES, wanted).map(({ id }) => id);

test.each([
  [{ filter: 'hot', words: '' }, ['1', '2', '5']],
  [{ filter: 'all', words: '  暖胃 ' }, ['1']],
  [{ filter: 'hot', words: '补光灯' }, []],
  [{ filter: 'all', words: '', kind: 'food' }, ['1', '4']],
])('%j finds %j', (wanted, ids) => expect(idsOf(wanted)).toEqual(ids));
