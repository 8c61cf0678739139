import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type ViewStyle } from 'react-native';

import { useScreenSize } from '../../../hooks/useScreenSize';

interface Props {
  count: number;
  page: number;
  /** When half of the page is in sight: a film starts then, not when the movement has ended. */
  onPage: (page: number) => void;
  renderPage: (page: number) => React.ReactNode;
}

/** On each side of the one in sight. */
const KEPT_PAGES = 2;

/** Pages as high as the window, one swipe from one to the next. Only those near the one in sight are drawn. */
export function VerticalPager({ count, page, onPage, renderPage }: Props) {
  const view = useRef<ScrollView>(null);
  const shown = useRef(0);
  const [height, setHeight] = useState(useScreenSize().height);

  // A turned phone has pages of another height. The page itself has usually been reached by a finger already.
  const standsAt = useRef(0);
  useEffect(() => {
    if (shown.current === page && standsAt.current === height) return;
    shown.current = page;
    standsAt.current = height;
    view.current?.scrollTo({ y: page * height, animated: false });
  }, [page, height]);

  return (
    <ScrollView
      ref={view}
      pagingEnabled
      showsVerticalScrollIndicator={false}
      scrollEventThrottle={16}
      contentOffset={{ x: 0, y: page * height }}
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
        <View key={index} style={{ height }}>
          {Math.abs(index - page) <= KEPT_PAGES && renderPage(index)}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  pager: { flex: 1, overscrollBehaviorY: 'contain' } as ViewStyle,
});
