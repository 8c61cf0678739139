import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { RecommendBanner } from '../../api/base/home';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Dots, Pager } from '../../components/figures/Pager';
import { colors } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { openRecommendBanner } from './openHomeEntry';

/** The banners carry words, so they keep their shape on every screen. */
const SHAPE = 220 / 390;

/** What the platform draws attention to, one picture at a time. Their room is kept until it is known that there are none. */
export function HomeBanners({ banners }: { banners: RecommendBanner[] | undefined }) {
  const { width } = useScreenSize();
  const [page, setPage] = useState(0);
  const height = Math.round(width * SHAPE);
  if (!banners) return <View style={[styles.pale, { height }]} />;
  if (banners.length === 0) return null;
  return (
    <View>
      <Pager width={width} page={page} onPageChange={setPage}>
        {banners.map((banner) => (
          <Touchable key={banner.id} accessibilityLabel="活动" onPress={() => openRecommendBanner(banner)}>
            <Picture uri={banner.image} style={{ height }} />
          </Touchable>
        ))}
      </Pager>
      <View style={styles.dots}>
        <Dots onPicture count={banners.length} page={page} onPageChange={setPage} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  pale: { backgroundColor: colors.sunken },
  dots: { position: 'absolute', left: 0, right: 0, bottom: 10 },
});
