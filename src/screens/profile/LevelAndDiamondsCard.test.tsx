/*
 * Checks the sentence about the next level for growth points given as a number and as a string,
 * since the card's subtraction accepts both.
 */
import { render } from '@testing-library/react-native';

import type { ConsumerAccount } from '../../api/account/profile';
import { store } from '../../store/store';
import { setConsumerAccount } from '../../store/user';
import { LevelAndDiamondsCard } from './LevelAndDiamondsCard';

test.each([64.07, '64.07'])('shows the growth points up to the next level without rounding errors: %j', (value) => {
  // The account must be in the store before rendering, or the card would draw its skeleton. The
  // expected 935.93 is 1000 - 64.07.
  store.dispatch(setConsumerAccount({ vip_exp: value, diamond_balance: 0 } as ConsumerAccount));
  const card = render(<LevelAndDiamondsCard openOrLogin={() => {}} hasLoadFailed={false} />);
  expect(card.getByText('还需成长值 935.93 升级至 黄金会员')).toBeTruthy();
});
