/*
 * Lays out one shop as a pressable row, with the picture on the left and up to five lines of words
 * beside it. The screen size and `showsPointsRatio` decide the picture's size and what stands
 * where. With the ratio, address and region get lines of their own and the ratio takes the last
 * line. Without it, the last line holds the region, or the address if there is no region. The
 * distance ends the last line in each case.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import type { ShopItem } from '../../services/shops/shop';
import { formatDistance } from '../../services/shops/shopFormats';
import { DecorativeStars } from './DecorativeStars';
import { PointsRatio } from './PointsRatio';

interface Props {
  shop: ShopItem;
  /** Whether to show which part of a payment the customer gets back as points. */
  showsPointsRatio?: boolean;
  /** Leave this out if the shop has no id: then there is no page to open. */
  onPress?: () => void;
}

/** A shop in a list, without a border or a background of its own. */
export function ShopCard({ shop, showsPointsRatio, onPress }: Props) {
  // An empty string stands for no region. The layout below compares with '', so undefined would
  // count as a region there.
  const { name, image, rating, address, region, distance, offlineProfitRatio } = shop;
  const { isNarrow, isVeryNarrow } = useScreenSize();
  // The large picture needs a screen of normal width and an additional line of words to stand
  // beside. A shop with neither ratio nor region gets 88, one with a region gets 100, but 88 on a
  // narrow screen and 44 on a very narrow one.
  const size = IMAGE_SIZES[isVeryNarrow ? 'tiny' : (showsPointsRatio || region) && !isNarrow ? 'large' : 'small'];
  // Rendered in exactly one of two places below: on its own line if there is a ratio or a region,
  // otherwise on the last line beside the distance.
  const addressText = (
    <AppText kind="small" color="textSoft" numberOfLines={isNarrow ? 2 : 1} style={styles.grow}>
      {address || '暂无地址'}
    </AppText>
  );
  return (
    <Touchable disabled={!onPress} pressEffect="shrink" style={styles.shop} onPress={onPress}>
      <Picture uri={image} placeholder="xdianpu" style={[styles.picture, { width: size, height: size }]} />
      <View style={[styles.words, { minHeight: size }]}>
        <View style={styles.line}>
          <AppText kind="title" numberOfLines={isNarrow ? 2 : 1} style={styles.grow}>
            {name}
          </AppText>
          {!isVeryNarrow && <OpenBadge />}
        </View>
        <View style={[styles.rating, showsPointsRatio && !isVeryNarrow && styles.tight, isVeryNarrow && styles.wraps]}>
          <DecorativeStars />
          <NumberText size="xs">{rating}</NumberText>
          {isVeryNarrow && <OpenBadge />}
        </View>
        {(showsPointsRatio || region !== '') && <View style={styles.line}>{addressText}</View>}
        {showsPointsRatio && region !== '' && <RegionText name={region} />}
        <View style={[styles.line, showsPointsRatio && styles.last, isVeryNarrow && styles.wraps]}>
          {showsPointsRatio ? (
            <View style={isVeryNarrow ? styles.whole : styles.grow}>
              <PointsRatio ratio={offlineProfitRatio} />
            </View>
          ) : region === '' ? (
            addressText
          ) : (
            <RegionText name={region} />
          )}
          <View style={styles.distance}>
            <Icon name="xshouhuodizhi" size={14} color="textFaint" />
            <AppText kind="small" color="textSoft">
              {formatDistance(distance)}
            </AppText>
          </View>
        </View>
      </View>
    </Touchable>
  );
}

/**
 * Stands beside the name, or beside the rating on very narrow screens, where the name needs the
 * whole line.
 */
export const OpenBadge = () => (
  <AppText kind="caption" color="success" style={styles.open}>
    营业中
  </AppText>
);

/**
 * Callers check for an empty name first, so that no blank line appears.
 */
const RegionText = ({ name }: { name: string }) => (
  <AppText kind="small" color="textFaint" numberOfLines={1} style={styles.grow}>
    {name}
  </AppText>
);

/**
 * Edge lengths of the square picture. The words get the same value as their minimum height, which
 * centres short texts beside it.
 */
const IMAGE_SIZES = { large: 100, small: 88, tiny: 44 };

/**
 * Later entries in a style array win. `wraps` comes last, so its automatic height replaces the
 * fixed 20, 24 or 32 and wrapped lines have room.
 */
const styles = StyleSheet.create({
  shop: { flexDirection: 'row', gap: space.m },
  picture: { borderRadius: radius.m },
  words: { flex: 1, justifyContent: 'center', gap: space.xxs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  last: { height: 32, alignItems: 'baseline', marginTop: -space.xxs },
  tight: { height: 20 },
  wraps: { flexWrap: 'wrap', height: 'auto' },
  grow: { flexGrow: 1, flexShrink: 1, flexBasis: 0 },
  whole: { flexGrow: 1 },
  rating: { height: 24, flexDirection: 'row', alignItems: 'center', gap: 5 },
  distance: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  open: { fontWeight: '500' },
});
