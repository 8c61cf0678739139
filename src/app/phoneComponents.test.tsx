/*
 * Renders the phone versions of a message list, two pagers and a video player, and checks what
 * each shows or reports. No native side runs here, so the tests fire the layout and scroll events
 * themselves. Both pagers report to one spy, which is why its last call is checked after each
 * scroll.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { VideoView } from 'expo-video';
import { ScrollView, Text } from 'react-native';

import { Pager } from '../components/figures/Pager';
import { MessageList } from '../domains/chat/MessageList';
import { VideoPlayer } from '../platform/media/videoPlayer';
import { VerticalPager } from '../screens/videos/pager/VerticalPager';

/**
 * Tests components that have another version for browsers. The journeys run in browsers only, so they don't cover the
 * phone versions.
 */

/** The real video player needs native code. */
jest.mock('expo-video', () => ({ ...jest.requireActual('expo-video'), VideoView: 'VideoView' }));

const TEXTS = ['第一页', '第二页', '第三页'];
const pages = TEXTS.map((words) => <Text key={words}>{words}</Text>);
const noop = () => {};

it('shows the newest message when a conversation opens', () => {
  render(
    <MessageList
      items={TEXTS}
      keyOf={(words) => words}
      kindOf={() => 'text'}
      renderItem={(words) => <Text>{words}</Text>}
      onNearStart={noop}
      onAtEndChange={noop}
    />,
  );
  // The test renderer lays nothing out, so the size of the list has to be reported by hand.
  fireEvent(screen.UNSAFE_getByType(ScrollView), 'layout', {
    nativeEvent: { layout: { x: 0, y: 0, width: 390, height: 700 } },
  });
  expect(screen.getByText('第三页')).toBeTruthy();
});

it('after a swipe between pages, reports the visible page to the screen', () => {
  const onPage = jest.fn();
  render(
    <Pager width={390} page={1} onPageChange={onPage}>
      {pages}
    </Pager>,
  );
  const scrollEventAt = (x: number, y: number) => ({
    nativeEvent: { contentOffset: { x, y }, layoutMeasurement: { width: 390, height: 844 } },
  });
  // Pages are 390 wide and counted from zero: an offset of 780 is 780 / 390 = page 2.
  fireEvent.scroll(screen.getByText('第二页'), scrollEventAt(780, 0));
  expect(onPage).toHaveBeenLastCalledWith(2);

  render(<VerticalPager count={3} page={0} onPageChange={onPage} renderPage={(page) => pages[page]} />);
  // The offset is one height of the window in React Native's Jest setup, 1334, and so means page
  // 1.
  fireEvent.scroll(screen.getByText('第一页'), scrollEventAt(0, 1334));
  expect(onPage).toHaveBeenLastCalledWith(1);
});

it('plays a video automatically when the user opens it', () => {
  render(<VideoPlayer playing address="https://lumora.test/cake.mp4" cover="https://lumora.test/cake.jpg" />);
  expect(screen.UNSAFE_getByType(VideoView).props.player.playing).toBe(true);
});
