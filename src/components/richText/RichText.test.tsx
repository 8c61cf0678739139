import { render, screen } from '@testing-library/react-native';

import { RichText } from './RichText';

test('a list that goes on after a paragraph keeps its numbers', () => {
  render(
    <RichText
      width={358}
      html='<ol><li>定义</li><li>期限</li></ol><p>另有约定的除外</p><ol start="3"><li>终止</li></ol>'
    />,
  );
  expect(screen.getAllByText(/^\d$/).map(({ children }) => children.join(''))).toEqual(['1', '2', '3']);
});
