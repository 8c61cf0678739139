import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { RecommendBanner } from '../../api/base/home';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Dots, Pager } from '../../components/figures/Pager';
import { useScreenSize } from '../../hooks/useScreenSize';
import { openRecommendBanner } from './openHomeEntry';

const HEIGHT = 220;

/** What the platform draws attention to, one picture at a time. */
export function HomeBanners({ banners }: { banners: RecommendBanner[] }) {
  const { width } = useScreenSize();
  const [page, setPage] = useState(0);
  if (banners.length === 0) return null;
  return (
    <View>
      <Pager width={width} page={page} onPageChange={setPage}>
        {banners.map((banner) => (
          <Touchable key={banner.id} accessibilityLabel="活动" onPress={() => openRecommendBanner(banner)}>
            <Picture uri={banner.image} style={styles.picture} />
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
  picture: { height: HEIGHT },
  dots: { position: 'absolute', left: 0, right: 0, bottom: 10 },
});
