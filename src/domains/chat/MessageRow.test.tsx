/*
 * Renders four messages from one sender as neighbouring rows, each knowing the one before and
 * after it, and checks which rows show a time.
 */
import { render, screen } from '@testing-library/react-native';

import type { Entry } from '../../services/chat/store/entries';
import { MessageRow } from './MessageRow';

jest.mock('../../platform/media/videoThumbnail', () => ({}));
jest.mock('../../platform/media/sound', () => ({}));

test('shows the time below a message if the next one was sent at least a minute later', () => {
  const noon = new Date(2026, 4, 20, 12).getTime() / 1000;
  // Two hours later, the messages are old enough to show a clock time instead of a text such as
  // "5分钟前".
  jest.spyOn(Date, 'now').mockReturnValue((noon + 7200) * 1000);
  const messages = [
    ['出门了', 0],
    ['我到楼下了', 240],
    ['带伞了吗', 260],
    ['外面下雨', 330],
  ] as const;
  const entries = messages.map(([content, later]): Entry => {
    const said = { key: content, id: content, content, timestamp: noon + later };
    return { type: 'text', senderId: 'you', isMe: false, time: '', ...said };
  });
  render(
    <>
      {entries.map((entry, index) => (
        <MessageRow
          key={entry.key}
          entry={entry}
          before={entries[index - 1]}
          after={entries[index + 1]}
          conversationID="c2c_you"
          partner={{ name: '许佳宁' }}
          me={{ name: '林' }}
          actions={{ onOpenMedia: () => {}, onShowQuoted: () => {}, onResend: () => {} }}
          getSenderName={() => '许佳宁'}
          onOpenPartner={() => {}}
        />
      ))}
    </>,
  );
  // The pauses are 240, 20 and 70 seconds, so only the second message, at 12:04:00, has no time.
  // The 12:04 here belongs to the third, and the last message has one because nothing follows it.
  expect(screen.getAllByText(/^\d\d:\d\d$/).map(({ props }) => props.children)).toEqual(['12:00', '12:04', '12:05']);
});
