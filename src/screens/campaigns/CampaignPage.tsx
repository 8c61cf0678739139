/*
 * Lays out a campaign's page as one scrolling column, with product pictures on top and a rounded
 * sheet that overlaps their lower edge, inside a screen with a fixed header and footer. The caller
 * supplies all content and handlers; the only state kept here is whether the user has scrolled far
 * and whether a refresh is running. `PaleCampaign` is the skeleton that stands in for the page
 * during loading and repeats its proportions.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { Pill } from '../../components/controls/Badge';
import { IconButton } from '../../components/controls/IconButton';
import { DrProductImageCarousel } from '../../components/figures/DrProductImageCarousel';
import { PageScrollView } from '../../components/page/PageScrollView';
import { PullToRefresh } from '../../components/page/PullToRefresh';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { ScrollToTopFab } from '../../components/page/ScrollToTopFab';
import { Skeleton, SkeletonBlock } from '../../components/page/Skeleton';
import { colors, radius, space } from '../../components/tokens';
import { TALENT_PLACEHOLDER_COVER_URL } from '../../config/settings';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useScreenSize } from '../../hooks/useScreenSize';

interface Props {
  title: string;
  images?: string[];
  /** How the campaign stands, on its picture. */
  status?: string;
  /** Left out where there is nothing to share. */
  onShare?: () => void;
  /**
   * Disables the share button but keeps it visible, so the header doesn't change while sharing is
   * in progress.
   */
  sharing: boolean;
  /** By a pull. */
  reload?: () => Promise<void>;
  /** Over the edge between picture and words. */
  edge?: React.ReactNode;
  footer: React.ReactNode;
  children: React.ReactNode;
}

/** The same while it is on its way. */
export const PaleCampaign = () => (
  <Skeleton>
    <SkeletonBlock onPage width="100%" height={useScreenSize().phoneWidth} borderRadius={0} />
    <View style={styles.pale}>
      <SkeletonBlock onPage width={240} height={28} />
      <SkeletonBlock onPage width={160} height={48} />
      <SkeletonBlock onPage width="100%" height={132} borderRadius={radius.l} />
    </View>
  </Skeleton>
);

/** As far down as the way back to the top is worth a button. */
const FAR_DOWN = 220;

/** One thing that talents offer or have started: its pictures, what is said of it, and the next step below. */
export function CampaignPage(props: Props) {
  const { title, images, status, onShare, sharing, reload, edge, footer, children } = props;
  // The pictures span the full width, but their height comes from `phoneWidth`. `PaleCampaign`
  // uses the same height for its first block, so change both together, or the content jumps when
  // loading ends.
  const { width, phoneWidth } = useScreenSize();
  const page = useRef<ScrollViewInstance>(null);
  // Set on each scroll event, but React skips the update while the value stays the same, so the
  // page renders again only when the offset crosses `FAR_DOWN`: 220 is still false, 221 is true.
  const [isFar, setIsFar] = useState(false);
  // `refreshing` comes from the same hook that runs `reload`, so the pull indicator follows the
  // call without a flag of its own.
  const { busy: refreshing, run } = useOneAtATime();

  const share = onShare && (
    <IconButton name="xa-fenxiangweifenxiang" label="分享" disabled={sharing} onPress={onShare} />
  );
  // `Screen` has its own scrolling turned off because the `PageScrollView` inside needs the ref
  // and the scroll events. The status pill is inside that scroll view and moves with the pictures;
  // the button to the top is outside it and stays in place.
  return (
    <Screen
      background="card"
      scroll={false}
      header={
        <View style={styles.header}>
          <ScreenHeader transparent title={title} right={share} />
        </View>
      }
      footer={footer}
    >
      <PageScrollView
        ref={page}
        refreshControl={reload && <PullToRefresh refreshing={refreshing} onRefresh={() => void run(reload)} />}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => setIsFar(nativeEvent.contentOffset.y > FAR_DOWN)}
        contentContainerStyle={styles.content}
      >
        <DrProductImageCarousel
          uris={images}
          width={width}
          height={phoneWidth}
          fallbackUri={TALENT_PLACEHOLDER_COVER_URL}
          overlap={edge ? 2 * OVERLAP : OVERLAP}
          label="商品图片"
        />
        {status && (
          <View style={styles.status}>
            <Pill hasDot label={status} />
          </View>
        )}
        <View style={styles.sheet}>
          {edge && <View style={styles.edge}>{edge}</View>}
          {children}
        </View>
      </PageScrollView>
      <ScrollToTopFab
        visible={isFar}
        bottom={space.l}
        tint="accent"
        onPress={() => page.current?.scrollTo({ y: 0, animated: true })}
      />
    </Screen>
  );
}

/** The words lie over the picture's lower edge. */
const OVERLAP = 24;

/**
 * The offsets depend on each other. The sheet starts 24 above the pictures' lower edge. `edge`
 * cancels the sheet's top padding (`space.xl`) and goes up another 24, so it starts 48 above that
 * edge. This is why the carousel gets an overlap of 2 * 24 when there is edge content, and 24
 * otherwise.
 */
const styles = StyleSheet.create({
  header: { backgroundColor: colors.card },
  pale: { gap: space.l, padding: space.l },
  content: { flexGrow: 1 },
  status: { position: 'absolute', top: space.l, left: space.l },
  sheet: {
    flexGrow: 1,
    gap: space.l,
    marginTop: -OVERLAP,
    padding: space.l,
    paddingTop: space.xl,
    paddingBottom: space.xxl,
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    backgroundColor: colors.card,
  },
  edge: { alignItems: 'center', marginTop: -(space.xl + OVERLAP) },
});
