import { useEffect, useRef, useState } from 'react';
import {
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
  type ScrollViewInstance,
  type ViewStyle,
} from 'react-native';

import { PagerPage } from '../../../components/base/PagerPage';
import { IconButton } from '../../../components/controls/IconButton';
import { space } from '../../../components/tokens';
import { MAX_PHONE_WIDTH } from '../../../hooks/useScreenSize';

interface Props {
  count: number;
  /** In sight. Another list, or a leap to another page, wants a pager of its own: give it a `key`. */
  page: number;
  /** When half of the page is in sight: a film starts then, not when the movement has ended. */
  onPage: (page: number) => void;
  renderPage: (page: number) => React.ReactNode;
}

/** On each side of the one in sight. */
const KEPT_PAGES = 2;

/** Pages as high as the window, one swipe from one to the next. Only those near the one in sight are drawn. */
export function VerticalPager({ count, page, onPage, renderPage }: Props) {
  const view = useRef<ScrollViewInstance>(null);
  const shown = useRef(page);
  const window = useWindowDimensions();
  const [height, setHeight] = useState(window.height);
  /** Only where it begins: phones would jump to a later one in the middle of a swipe. */
  const [start] = useState({ x: 0, y: page * height });

  // A turned phone has pages of another height. `page` itself may lag behind a quick finger, and is not scrolled to.
  useEffect(() => view.current?.scrollTo({ y: shown.current * height, animated: false }), [height]);

  const isWide = window.width > MAX_PHONE_WIDTH;
  const [byKeys, setByKeys] = useState(false);
  const turn = (pages: number) => view.current?.scrollTo({ y: (page + pages) * height, animated: true });

  return (
    <>
      <ScrollView
        ref={view}
        pagingEnabled
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={16}
        contentOffset={start}
        style={styles.pager}
        onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
        onScroll={({ nativeEvent }) => {
          const reached = Math.round(nativeEvent.contentOffset.y / height);
          if (reached === shown.current || reached < 0 || reached >= count) return;
          shown.current = reached;
          onPage(reached);
        }}
      >
        {Array.from({ length: count }, (_, index) => (
          // oxlint-disable-next-line react/no-array-index-key -- a page is its place in the column
          <PagerPage key={index} isCurrent={index === page} style={[styles.page, { height }]}>
            {Math.abs(index - page) <= KEPT_PAGES && renderPage(index)}
          </PagerPage>
        ))}
      </ScrollView>
      {/* A mouse can't swipe, and one notch of its wheel is too little for a page. Fingers find them only in a wide window. */}
      <View
        pointerEvents={isWide ? 'auto' : 'none'}
        style={[styles.buttons, !isWide && !byKeys && styles.unseen]}
        onFocus={() => setByKeys(true)}
        onBlur={() => setByKeys(false)}
      >
        <IconButton onPicture name="up" label="上一个视频" disabled={page === 0} onPress={() => turn(-1)} />
        <IconButton onPicture name="down" label="下一个视频" disabled={page >= count - 1} onPress={() => turn(1)} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { position: 'absolute', left: space.m, top: '40%', gap: space.s },
  unseen: { opacity: 0 },
  // However strong the swipe, a browser stops at the next one.
  page: { scrollSnapAlign: 'start', scrollSnapStop: 'always' } as ViewStyle,
  pager: { flex: 1, overscrollBehaviorY: 'contain' } as ViewStyle,
});
