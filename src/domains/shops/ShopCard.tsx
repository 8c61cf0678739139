import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { formatDistance } from '../../services/shops/format';
import type { ShopItem } from '../../services/shops/shop';
import { Points } from './Points';
import { Stars } from './Stars';

interface Props {
  shop: ShopItem;
  /** Tells what part of a payment comes back as points. */
  showPoints?: boolean;
  /** Left out for a row that names no shop. */
  onPress?: () => void;
}

/** A shop in a list. It stands on the page's ground, without a card around it. */
export function ShopCard({ shop, showPoints, onPress }: Props) {
  const { name, image, rating, address, region, distance, offlineProfitRatio } = shop;
  const { isNarrow, isVeryNarrow } = useScreenSize();
  const size = PICTURE[isVeryNarrow ? 'tiny' : (showPoints || region) && !isNarrow ? 'large' : 'small'];
  const street = (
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
          {!isVeryNarrow && <Open />}
        </View>
        <View style={[styles.rating, showPoints && !isVeryNarrow && styles.tight, isVeryNarrow && styles.wraps]}>
          <Stars />
          <NumberText size="xs">{rating}</NumberText>
          {isVeryNarrow && <Open />}
        </View>
        {(showPoints || region !== '') && <View style={styles.line}>{street}</View>}
        {showPoints && region !== '' && <Region name={region} />}
        <View style={[styles.line, showPoints && styles.last, isVeryNarrow && styles.wraps]}>
          {showPoints ? (
            <View style={isVeryNarrow ? styles.whole : styles.grow}>
              <Points ratio={offlineProfitRatio} />
            </View>
          ) : region === '' ? (
            street
          ) : (
            <Region name={region} />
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

export const Open = () => (
  <AppText kind="caption" color="success" style={styles.open}>
    营业中
  </AppText>
);

const Region = ({ name }: { name: string }) => (
  <AppText kind="small" color="textFaint" numberOfLines={1} style={styles.grow}>
    {name}
  </AppText>
);

const PICTURE = { large: 100, small: 88, tiny: 44 };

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
