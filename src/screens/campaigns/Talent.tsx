/*
 * Shows three pages side by side, which the user changes by swiping or through the tabs at the
 * top. `page` is the chosen index and `position` the fractional place during a swipe; both go to
 * the tabs, while the pager gets only `page`. Pages are rendered on first sight and then stay
 * mounted. Their scroll events all reach one handler, which hides the round menu button while the
 * user scrolls down.
 */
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
import { CampaignMenu } from './square/CampaignMenu';
import { DrHome } from './square/DrHome';
import { TalentTabs } from './square/TalentTabs';

/**
 * The order sets the index used by the tabs, the pager and `lastLoadedPage`. `as const` keeps the
 * backgrounds as literal types, so they can serve as keys of `colors`.
 */
const PAGES = [
  { label: '首页', background: 'card', Page: DrHome },
  { label: '拼团', background: 'coral', Page: DrGroupBuy },
  { label: '限时砍', background: 'coral', Page: DrCutOne },
] as const;

const LABELS = PAGES.map(({ label }) => label);

/**
 * Tab for 达人 (users who recommend shops): an overview, and two lists of products for which the user can start a
 * campaign.
 */
export function Talent() {
  const { top } = useSafeAreaInsets();
  const { width } = useScreenSize();
  // A `StatusBar` element affects the whole app while it is mounted, so it is rendered only while
  // this screen is visible. Otherwise its style could carry over to another screen.
  const isScreenVisible = useIsScreenVisible();
  const [page, setPage] = useState(0);
  const [position, setPosition] = useState(0);
  /** Only pages up to this index are rendered. A page loads when the user first sees it. */
  const [lastLoadedPage, setLastLoadedPage] = useState(0);
  const [menuOpen, setMenuOpen] = useState(false);
  const { isScrollingDown, setIsScrollingDown, handleScroll } = useIsScrollingDown();
  // The `!` relies on `page` being a valid index of `PAGES`. It starts at 0 and changes only in
  // `choose`.
  const { background } = PAGES[page]!;
  const isOnCoral = background === 'coral';

  // A swipe from page 0 gives, for example, 0.3, and Math.ceil(0.29) is 1, so the next page loads
  // as soon as it comes into view. Math.max keeps loaded pages mounted when the user swipes back.
  const handlePositionChange = (pages: number) => {
    setPosition(pages);
    // The position of a page at rest isn't exact: 1.001 must not load the page with index 2.
    setLastLoadedPage((before) => Math.max(before, Math.ceil(pages - 0.01)));
  };
  // Handles both a tap on a tab and a finished swipe. Choosing page 2 from page 0 also loads page
  // 1, because everything up to the index is rendered. The button is brought back because the new
  // page may be too short to scroll.
  const choose = (next: number) => {
    setLastLoadedPage((before) => Math.max(before, next));
    setPage(next);
    setIsScrollingDown(false);
  };

  return (
    <View style={[styles.screen, { paddingTop: top, backgroundColor: colors[background] }]}>
      {isScreenVisible && <StatusBar barStyle={isOnCoral ? 'light-content' : 'dark-content'} />}
      <TalentTabs labels={LABELS} page={page} position={position} isOnCoral={isOnCoral} onChoose={choose} />
      <View style={styles.pages}>
        <Pager width={width} page={page} onPageChange={choose} onPositionChange={handlePositionChange}>
          {PAGES.map(({ label, Page }, index) => (
            <PagerPage key={label} isCurrent={index === page} style={styles.page}>
              {index <= lastLoadedPage && <Page onScroll={handleScroll} />}
            </PagerPage>
          ))}
        </Pager>
      </View>
      {!isScrollingDown && (
        <FadeIn style={styles.place}>
          <Touchable
            accessibilityLabel={isOnCoral ? '订单' : '更多'}
            style={styles.more}
            onPress={() => setMenuOpen(true)}
          >
            <AppText strong color="onInk">
              {isOnCoral ? '订单' : '更多'}
            </AppText>
          </Touchable>
        </FadeIn>
      )}
      <CampaignMenu visible={menuOpen} onClose={() => setMenuOpen(false)} />
    </View>
  );
}

/** Returns whether the user is scrolling down. The round button is hidden then, because it would cover the text. */
function useIsScrollingDown() {
  const [isScrollingDown, setIsScrollingDown] = useState(false);
  // A ref, because remembering an offset must not cause a render.
  const last = useRef(0);
  const handleScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { y } = nativeEvent.contentOffset;
    // Browsers report the last position twice.
    if (y === last.current) return;
    // Going from 300 to 340 hides the button, and going back to 320 shows it. Offsets up to
    // `space.s` never count as scrolling down, so the bounce at the top, where the offset rises
    // from a negative value to 0, doesn't hide it.
    setIsScrollingDown(y > space.s && y > last.current);
    last.current = y;
  };
  return { isScrollingDown, setIsScrollingDown, handleScroll };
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
