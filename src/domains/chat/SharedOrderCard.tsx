import { StyleSheet, View } from 'react-native';
import { Line, Svg } from 'react-native-svg';

import { readNumber } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Amount } from '../../components/figures/Amount';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import { toWebUrl } from '../../platform/otherApps/links';
import type { OrderData } from '../../services/chat/IMessage';
import { allowDownload } from '../../services/chat/media/cachedMedia';
import { useCachedImage } from './useCachedMedia';

/** Another user may have sent an order with thousands of products, which would take too long to render. */
const MAX_SHOWN_PRODUCTS = 100;

/** Shows an order that a user has sent in a chat. */
export const SharedOrderCard = ({ shopName, status, products = [], totalPrice }: OrderData) => (
  <View style={styles.paper}>
    <View style={styles.row}>
      <Icon name="xdianpu" size={20} />
      <AppText kind="title" numberOfLines={1} style={styles.fill}>
        {shopName}
      </AppText>
      <AppText kind="small" strong color="accentText">
        {status}
      </AppText>
    </View>
    {products.slice(0, MAX_SHOWN_PRODUCTS).map(({ name, image, price }, index) => (
      // oxlint-disable-next-line react/no-array-index-key -- the same thing may have been bought twice
      <View key={index} style={styles.row}>
        <ProductPicture name={name} address={toWebUrl(String(image ?? ''))} />
        <AppText numberOfLines={1} style={styles.fill}>
          {name}
        </AppText>
        {readNumber(price) ? <Amount size="xs" decimals="shortest" value={price} /> : null}
      </View>
    ))}
    <Svg width="100%" height={2}>
      <Line x1="0" y1="1" x2="100%" y2="1" stroke={colors.quoteLine} strokeWidth={2} strokeDasharray="6 5" />
    </Svg>
    <View style={[styles.row, styles.foot]}>
      <AppText kind="small" color="textSoft">
        共{products.length}件商品
      </AppText>
      <View style={styles.total}>
        <AppText>合计：</AppText>
        <Amount decimals="shortest" value={totalPrice} />
      </View>
    </View>
  </View>
);

/**
 * Product image that may be on a stranger's server, which would see who loads it. Such an image is loaded only after a
 * tap.
 */
function ProductPicture({ name = '商品', address }: { name?: string; address?: string }) {
  const { uri, needsTap } = useCachedImage(address);
  const picture = <Picture uri={uri} placeholder={needsTap ? 'download' : 'xdaishouhuo'} style={styles.picture} />;
  if (!needsTap) return picture;
  return (
    <Touchable accessibilityLabel={`${name}：图片，点按加载`} onPress={() => allowDownload(address!)}>
      {picture}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  paper: { width: 256, maxWidth: '100%', gap: space.m },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  fill: { flex: 1 },
  picture: { width: 48, height: 48, borderRadius: radius.s, backgroundColor: colors.card },
  foot: { alignItems: 'baseline', justifyContent: 'space-between' },
  total: { flexDirection: 'row', alignItems: 'baseline' },
});
