/*
 * Checks that AlertCard stacks its buttons once the enlarged labels no longer fit side by side.
 */
import { render, screen } from '@testing-library/react-native';
import { Dimensions } from 'react-native';

import { AlertCard } from './AlertCard';

it('places two long answers below each other if the user has set a large font size', async () => {
  Dimensions.set({ window: { width: 360, height: 780, scale: 3, fontScale: 1.3 } });
  // Two buttons alone don't force a column, so only the label width can stack them.
  const buttons = [{ text: '查看刚才那笔' }, { text: '另一笔新消费' }];
  await render(<AlertCard title="刚才的付款还没有结果" message="" buttons={buttons} onAnswer={() => {}} />);
  // Buttons next to each other would share the width.
  expect(screen.getByLabelText('另一笔新消费')).not.toHaveStyle({ flex: 1 });
});
