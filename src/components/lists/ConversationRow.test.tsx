import { render, screen } from '@testing-library/react-native';

import { ConversationRow } from './ConversationRow';

test('somebody without a picture has the whole first sign of the name for a face', () => {
  render(<ConversationRow name="🌸小花" text="到楼下了" time="刚刚" />);
  expect(screen.getByText('🌸')).toBeTruthy();
});
