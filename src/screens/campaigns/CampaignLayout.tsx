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
  /** Status shown on the images, such as 砍价中 (in progress). */
  status?: string;
  /** Called by the share button in the header. Leave this out to hide the button. */
  onShare?: () => void;
  isSharing: boolean;
  /** Called on pull to refresh. Leave this out if the page can't be refreshed. */
  reload?: () => Promise<void>;
  /** Content that overlaps the lower edge of the images, such as a countdown. */
  edgeContent?: React.ReactNode;
  footer: React.ReactNode;
  children: React.ReactNode;
}

export const CampaignSkeleton = () => (
  <Skeleton>
    <SkeletonBlock onPage width="100%" height={useScreenSize().phoneWidth} borderRadius={0} />
    <View style={styles.pale}>
      <SkeletonBlock onPage width={240} height={28} />
      <SkeletonBlock onPage width={160} height={48} />
      <SkeletonBlock onPage width="100%" height={132} borderRadius={radius.l} />
    </View>
  </Skeleton>
);

/** Scroll distance after which the button "back to top" appears. */
const TOP_BUTTON_DISTANCE = 220;

/** Layout of a campaign's page: product images, the content below them, and the next step in the footer. */
export function CampaignLayout(props: Props) {
  const { title, images, status, onShare, isSharing, reload, edgeContent, footer, children } = props;
  const { width, phoneWidth } = useScreenSize();
  const scrollRef = useRef<ScrollViewInstance>(null);
  const [isFar, setIsFar] = useState(false);
  const { busy: refreshing, run } = useOneAtATime();

  const share = onShare && (
    <IconButton name="xa-fenxiangweifenxiang" label="分享" disabled={isSharing} onPress={onShare} />
  );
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
        ref={scrollRef}
        refreshControl={reload && <PullToRefresh refreshing={refreshing} onRefresh={() => void run(reload)} />}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => setIsFar(nativeEvent.contentOffset.y > TOP_BUTTON_DISTANCE)}
        contentContainerStyle={styles.content}
      >
        <DrProductImageCarousel
          uris={images}
          width={width}
          height={phoneWidth}
          fallbackUri={TALENT_PLACEHOLDER_COVER_URL}
          overlap={edgeContent ? 2 * OVERLAP : OVERLAP}
          label="商品图片"
        />
        {status && (
          <View style={styles.status}>
            <Pill hasDot label={status} />
          </View>
        )}
        <View style={styles.sheet}>
          {edgeContent && <View style={styles.edge}>{edgeContent}</View>}
          {children}
        </View>
      </PageScrollView>
      <ScrollToTopFab
        visible={isFar}
        bottom={space.l}
        tint="accent"
        onPress={() => scrollRef.current?.scrollTo({ y: 0, animated: true })}
      />
    </Screen>
  );
}

/** The rounded top of the content covers this much of the images. */
const OVERLAP = 24;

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
