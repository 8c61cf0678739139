import { StyleSheet, View } from 'react-native';

import type { RecommendBanner } from '../../api/base/home';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Carousel } from '../../components/figures/Carousel';
import { colors } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { getBannerTargetTitle, openRecommendBanner } from './openHomeEntry';

/** Height of a banner, relative to its width. Banners contain text, so they must not be cropped. */
const HEIGHT_RATIO = 220 / 390;
const DOTS = { active: [24, 8], other: [12, 6], bottom: 10, alwaysVisible: true } as const;

/**
 * Shows the server's banners one at a time. Keeps their space free until they have loaded, so that the page doesn't
 * shift.
 */
export function HomeBanners({ banners }: { banners: RecommendBanner[] | undefined }) {
  const { width, phoneWidth, height: screenHeight } = useScreenSize();
  // On a tablet in landscape format, a banner in full width would fill the whole screen.
  const pictureWidth = Math.min(width, Math.max(phoneWidth, screenHeight));
  const height = Math.round(pictureWidth * HEIGHT_RATIO);
  if (!banners) return <View style={[styles.pale, { height }]} />;
  if (banners.length === 0) return null;
  return (
    <Carousel width={width} dots={DOTS}>
      {banners.map((banner, index) => (
        <Touchable
          key={banner.id}
          accessibilityLabel={`${getBannerTargetTitle(banner) ?? '活动'}，第${index + 1}张`}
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
