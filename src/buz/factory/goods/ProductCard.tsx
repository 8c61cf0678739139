/*
 * Renders one product of the list: an upper part that opens the details, and below it the switches
 * and the edit button. The card has no state. Pressing a switch builds a changed copy of the
 * product, hands it to `onChange` and then shows a message; the switch moves once the parent
 * passes the new product back. The switches lie outside the upper touchable, so pressing one
 * doesn't open the details as well.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Picture } from '../../../components/base/Picture';
import { Touchable } from '../../../components/base/Touchable';
import { Pill, Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { SwitchIndicator } from '../../../components/controls/SwitchRow';
import { Amount } from '../../../components/figures/Amount';
import { colors, MIN_TOUCH_SIZE, radius, space, TEXT_BESIDE_IMAGE } from '../../../components/tokens';
import { presentAlert } from '../../../platform/alerts/alert';
import { parseToDate } from '../../../services/formats/displayDate';
import { formatYuan } from '../../../services/formats/money';
import type { FactoryProduct } from '../../../services/navigation/routeRecords';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { getPublishChannelsText, getStatusInfo, isStockLow } from './products';

interface Props {
  product: FactoryProduct;
  /**
   * Receives a complete product, not just the changed fields. The owner has to store it and pass
   * it back as `product`, otherwise the switches stay where they are.
   */
  onChange: (product: FactoryProduct) => void;
}

/**
 * The keys equal the fields of `publishChannels`, so one key finds both the flag and the name for
 * the message. The switches have labels of their own.
 */
const CHANNELS = { union: '联盟', mall: 'Selvane商城' } as const;

/**
 * Also used by the header button of the detail page, so both places show the same message.
 */
export const showEditPlaceholder = ({ name }: FactoryProduct): void => presentAlert('编辑商品', `编辑商品：${name}`);

const showMessage = (message: string) => presentAlert('提示', message, [{ text: '确定' }]);

/** A product of the factory, with switches for the channels in which it is sold. */
export function ProductCard({ product, onChange }: Props) {
  const { navigate } = useAppNavigation();
  const { name, category, price, cost, stock, minStock, status, publishChannels, commissionRate, salesCount } = product;
  const low = isStockLow(product);
  // Any other status, even an unknown one, counts as not on sale and disables both channel
  // switches.
  const onSale = status === 'on_sale';
  // Without a date the card leaves out the creation time. `getMonth` counts from 0, hence the + 1
  // below: "2025-01-18 10:30:00" is shown as 1/18.
  const date = parseToDate(product.createTime);

  // Each status other than `on_sale` would turn into `on_sale` here. The switch is therefore
  // disabled for `pending_review` and `rejected`, which is what keeps such products from going on
  // sale by a press. The channels aren't touched, so a product that returns to sale has the same
  // ones as before.
  const handleToggleStatus = () => {
    onChange({ ...product, status: onSale ? 'off_sale' : 'on_sale' });
    // `onSale` still holds the value from before the press, so true means that the product has
    // just been taken off sale.
    showMessage(onSale ? '商品已下架' : '商品已上架');
  };
  const handleToggleChannel = (channel: keyof typeof CHANNELS) => {
    // The new value, not the old one: both the stored flag and the wording of the message depend
    // on it.
    const published = !publishChannels[channel];
    // Copies both levels, so the old product isn't mutated and the other channel keeps its flag.
    // Pressing `mall` on { union: true, mall: false } gives true for both.
    onChange({ ...product, publishChannels: { ...publishChannels, [channel]: published } });
    showMessage(published ? `商品已发布到${CHANNELS[channel]}` : `商品已从${CHANNELS[channel]}下架`);
  };

  return (
    <Card style={styles.card}>
      <Touchable
        accessibilityLabel={`${name}，${formatYuan(price)}`}
        style={styles.part}
        onPress={() => navigate('FactoryGoodsDetail', { product })}
      >
        <View style={styles.object}>
          <View>
            <Picture isProduct uri={product.image} style={styles.picture} />
            {low && (
              <View style={styles.badge}>
                <Pill small label="缺货" tone="danger" />
              </View>
            )}
          </View>
          <View style={styles.words}>
            <AppText kind="title" numberOfLines={2}>
              {name}
            </AppText>
            <View style={styles.line}>
              <Tag {...getStatusInfo(status)} />
              <Tag tone="gold" label={category} />
            </View>
            <View style={styles.price}>
              <Amount size="m" color="accentText" value={price} />
              <AppText kind="small" color="textSoft">
                成本: {formatYuan(cost)}
              </AppText>
            </View>
          </View>
        </View>
        <View style={styles.facts}>
          <AppText kind="small" color={low ? 'danger' : 'success'}>
            库存: {stock} 件{low && ` (最低库存: ${minStock})`}
          </AppText>
          <AppText kind="small" color="textSoft">
            销量: {salesCount}
          </AppText>
          <AppText kind="small" color="textSoft">
            佣金: {commissionRate}%
          </AppText>
        </View>
        <View style={styles.facts}>
          <AppText kind="small" color="textSoft">
            发布渠道: {getPublishChannelsText(product)}
          </AppText>
          {date && (
            <AppText kind="small" color="textSoft">
              创建时间: {date.getMonth() + 1}/{date.getDate()}
            </AppText>
          )}
        </View>
      </Touchable>
      <View style={styles.channels}>
        <ProductSwitch
          label="联盟"
          productName={name}
          isOn={publishChannels.union}
          disabled={!onSale}
          onPress={() => handleToggleChannel('union')}
        />
        <ProductSwitch
          label="Selvane"
          productName={name}
          isOn={publishChannels.mall}
          disabled={!onSale}
          onPress={() => handleToggleChannel('mall')}
        />
      </View>
      <View style={styles.foot}>
        <ProductSwitch
          label="上架/下架"
          productName={name}
          isOn={onSale}
          disabled={status === 'pending_review' || status === 'rejected'}
          onPress={handleToggleStatus}
        />
        <Button
          kind="outline"
          size="small"
          label="编辑"
          labelSuffix={name}
          onPress={() => showEditPlaceholder(product)}
        />
      </View>
    </Card>
  );
}

interface SwitchProps {
  label: string;
  /** Part of the accessibility label, since every card has the same switches. */
  productName: string;
  /**
   * Comes from the product, never from the switch itself, which doesn't remember presses.
   */
  isOn: boolean;
  /**
   * Blocks presses and also makes the label fainter.
   */
  disabled: boolean;
  onPress: () => void;
}

/**
 * The whole row is the touch target and carries the switch role and its state for screen readers;
 * the indicator gets no press handler. The spoken name joins product and label, such as
 * "苗家蜡染杯垫，联盟".
 */
const ProductSwitch = ({ label, productName, isOn, disabled, onPress }: SwitchProps) => (
  <Touchable
    accessibilityRole="switch"
    accessibilityLabel={`${productName}，${label}`}
    aria-checked={isOn}
    disabled={disabled}
    style={styles.switch}
    onPress={onPress}
  >
    <SwitchIndicator on={isOn} busy={false} disabled={disabled} />
    <AppText kind="small" color={disabled ? 'textFaint' : 'text'} numberOfLines={1}>
      {label}
    </AppText>
  </Touchable>
);

/**
 * `badge` is positioned against the view around the picture, so it lies over the picture's top
 * right corner and takes no space. `marginTop: 'auto'` in `price` pushes the prices to the bottom
 * when the column has height to spare.
 */
const styles = StyleSheet.create({
  card: { gap: space.s, padding: space.m },
  part: { gap: space.s },
  object: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  picture: { width: 104, height: 104, borderRadius: radius.m },
  badge: { position: 'absolute', right: 6, top: 6 },
  words: { ...TEXT_BESIDE_IMAGE, gap: space.xs },
  line: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xs },
  price: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s, marginTop: 'auto' },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.m },
  channels: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: space.m,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  switch: { flexGrow: 1, minHeight: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.s },
  foot: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
});
