import { StyleSheet, View } from 'react-native';

import type { RecommendBanner } from '../../api/base/home';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Carousel } from '../../components/figures/Carousel';
import { colors } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { openRecommendBanner, whereBannerLeads } from './openHomeEntry';

/** The banners carry words, so they keep their shape on every screen. */
const SHAPE = 220 / 390;
const DOTS = { active: [24, 8], other: [12, 6], bottom: 10, alwaysVisible: true } as const;

/** What the platform draws attention to, one picture at a time. Their room is kept until it is known that there are none. */
export function HomeBanners({ banners }: { banners: RecommendBanner[] | undefined }) {
  const { width, phoneWidth, height: screenHeight } = useScreenSize();
  // On a tablet that lies on its side, they would take all of it.
  const pictureWidth = Math.min(width, Math.max(phoneWidth, screenHeight));
  const height = Math.round(pictureWidth * SHAPE);
  if (!banners) return <View style={[styles.pale, { height }]} />;
  if (banners.length === 0) return null;
  return (
    <Carousel width={width} dots={DOTS}>
      {banners.map((banner, index) => (
        <Touchable
          key={banner.id}
          accessibilityLabel={`${whereBannerLeads(banner) ?? '活动'}，第${index + 1}张`}
          onPress={() => openRecommendBanner(banner)}
        >
          <Picture uri={banner.image} style={[styles.picture, { width: pictureWidth, height }]} />
        </Touchable>
      ))}
    </Carousel>
  );
}

const styles = StyleSheet.create({
  picture: { alignSelf: 'center' },
  pale: { backgroundColor: colors.sunken },
});
