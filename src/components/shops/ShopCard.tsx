import { StyleSheet, View } from 'react-native';

import { formatDistance } from '../../services/shops/format';
import type { ShopItem } from '../../services/shops/shop';
import { AppText } from '../base/AppText';
import { Picture } from '../base/Picture';
import { Touchable } from '../base/Touchable';
import { Tag } from '../controls/Badge';
import { Icon } from '../icons/Icon';
import { colors, radius, shadow, space } from '../tokens';
import { pointsText } from './pointsText';
import { Stars } from './Stars';

interface Props {
  shop: ShopItem;
  /** Tells what part of a payment comes back as points. */
  showPoints?: boolean;
  /** Left out for a row that names no shop. */
  onPress?: () => void;
}

/** A shop in a list. */
export function ShopCard({ shop, showPoints, onPress }: Props) {
  const { name, image, rating, address, region, distance, offlineProfitRatio } = shop;
  return (
    <Touchable accessibilityLabel={name} disabled={!onPress} style={styles.card} onPress={onPress}>
      <Picture uri={image} placeholder="xdianpu" style={styles.picture} />
      <View style={styles.words}>
        <View style={styles.line}>
          <AppText kind="title" numberOfLines={1} style={styles.name}>
            {name}
          </AppText>
          <Tag label="营业中" tone="success" />
        </View>
        <View style={styles.line}>
          <Stars />
          <AppText kind="small" strong>
            {rating}
          </AppText>
        </View>
        <AppText kind="small" color="textSoft" numberOfLines={1}>
          {address || '暂无地址'}
        </AppText>
        {region !== '' && (
          <AppText kind="small" color="textFaint" numberOfLines={1}>
            {region}
          </AppText>
        )}
        <View style={styles.line}>
          {showPoints && <Points ratio={offlineProfitRatio} />}
          <View style={styles.distance}>
            <Icon name="xshouhuodizhi" size={13} color="textFaint" />
            <AppText kind="small" color="textSoft">
              {formatDistance(distance)}
            </AppText>
          </View>
        </View>
      </View>
    </Touchable>
  );
}

function Points({ ratio }: { ratio: number | null }) {
  return (
    <View style={styles.points}>
      <AppText kind="caption" color="textSoft">
        积分比
      </AppText>
      <AppText kind="small" strong color={ratio === null ? 'textFaint' : 'accentText'}>
        {pointsText(ratio)}
      </AppText>
    </View>
  );
}

const PICTURE = 100;

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    gap: space.m,
    padding: space.s + space.xxs,
    borderRadius: radius.l,
    backgroundColor: colors.card,
    ...shadow.card,
  },
  picture: { width: PICTURE, height: PICTURE, borderRadius: radius.m },
  words: { flex: 1, justifyContent: 'space-between', paddingVertical: space.xxs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  name: { flex: 1 },
  points: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  distance: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: space.xxs },
});
