import { useRef, useState } from 'react';
import { StatusBar, StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { FadeIn } from '../../components/base/FadeIn';
import { PagerPage } from '../../components/base/PagerPage';
import { Touchable } from '../../components/base/Touchable';
import { Pager } from '../../components/figures/Pager';
import { colors, radius, shadow, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { DrCutOne, DrGroupBuy } from './catalogue/Catalogue';
import { DrHome } from './square/DrHome';
import { QuickMenu } from './square/QuickMenu';
import { SquareTabs } from './square/SquareTabs';

const PAGES = [
  { label: '首页', ground: 'card', Page: DrHome },
  { label: '拼团', ground: 'coral', Page: DrGroupBuy },
  { label: '限时砍', ground: 'coral', Page: DrCutOne },
] as const;

const LABELS = PAGES.map(({ label }) => label);

/** The talents' square: what they do, and the campaigns that can be started. */
export function Talent() {
  const { top } = useSafeAreaInsets();
  const { width } = useScreenSize();
  const isScreenVisible = useIsScreenVisible();
  const [page, setPage] = useState(0);
  const [moved, setMoved] = useState(0);
  /** Pages load when they first come into sight. */
  const [furthest, setFurthest] = useState(0);
  const [menuOpen, setMenuOpen] = useState(false);
  const { isReading, setReading, follow } = useReading();
  const { ground } = PAGES[page]!;
  const onCoral = ground === 'coral';

  const move = (pages: number) => {
    setMoved(pages);
    // A row that has come to rest is off by a hair.
    setFurthest((before) => Math.max(before, Math.ceil(pages - 0.01)));
  };
  const choose = (next: number) => {
    setFurthest((before) => Math.max(before, next));
    setPage(next);
    setReading(false);
  };

  return (
    <View style={[styles.screen, { paddingTop: top, backgroundColor: colors[ground] }]}>
      {isScreenVisible && <StatusBar barStyle={onCoral ? 'light-content' : 'dark-content'} />}
      <SquareTabs labels={LABELS} page={page} moved={moved} onCoral={onCoral} onChoose={choose} />
      <View style={styles.pages}>
        <Pager width={width} page={page} onPageChange={choose} onPositionChange={move}>
          {PAGES.map(({ label, Page }, index) => (
            <PagerPage key={label} isCurrent={index === page} style={styles.page}>
              {index <= furthest && <Page onScroll={follow} />}
            </PagerPage>
          ))}
        </Pager>
      </View>
      {!isReading && (
        <FadeIn style={styles.place}>
          <Touchable
            accessibilityLabel={onCoral ? '订单' : '更多'}
            style={styles.more}
            onPress={() => setMenuOpen(true)}
          >
            <AppText strong color="onInk">
              {onCoral ? '订单' : '更多'}
            </AppText>
          </Touchable>
        </FadeIn>
      )}
      <QuickMenu visible={menuOpen} onClose={() => setMenuOpen(false)} />
    </View>
  );
}

/** Whether somebody scrolls down, which the round button would be in the way of. It is back at a turn upwards. */
function useReading() {
  const [isReading, setReading] = useState(false);
  const last = useRef(0);
  const follow = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { y } = nativeEvent.contentOffset;
    setReading(y > space.s && y >= last.current);
    last.current = y;
  };
  return { isReading, setReading, follow };
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  pages: { flex: 1 },
  page: { flex: 1 },
  place: { position: 'absolute', right: space.l, bottom: 24 },
  more: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.ink,
    ...shadow.float,
  },
});
