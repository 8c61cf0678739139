/*
 * Renders an icon, the shop's name with a tag, and a second line with the plate number. While the
 * account is loading, both texts are passed on as undefined. Afterwards a missing name is replaced
 * by a default, and a missing number removes its line.
 */
import { StyleSheet, View } from 'react-native';

import type { MerchantAccount } from '../../api/account/merchant';
import { readText } from '../../api/core/fields';
import { Tag } from '../../components/controls/Badge';
import { Icon } from '../../components/icons/Icon';
import { LoadableText } from '../../components/page/LoadableText';
import { colors, pastelColors, radius, space, typography } from '../../components/tokens';
import type { ScreenData } from '../../hooks/useScreenData';

interface Props {
  /**
   * Just the two fields that are read here, so a caller can pass its whole account result.
   */
  account: Pick<ScreenData<MerchantAccount>, 'data' | 'isLoading'>;
  /**
   * Switches the colours to those for a dark background. The layout stays the same.
   */
  onInk?: boolean;
}

/**
 * The name of the shop, and the number of its code plate (the printed payment code). Used on the dark screen and on the
 * white poster.
 */
export function ShopNameAndNumber({ account: { data, isLoading }, onInk }: Props) {
  // An empty number hides the line only after loading, because until then it isn't known whether
  // the shop has a plate.
  const plate = readText(data?.offline_static_pay_plate_serial_no);
  return (
    <View style={styles.shop}>
      <View style={[styles.sign, onInk && styles.signOnInk]}>
        <Icon name="xdianpu" size={26} color={onInk ? 'onInk' : 'ink'} />
      </View>
      <View style={styles.words}>
        <View style={styles.line}>
          <LoadableText kind="title" color={onInk ? 'onInk' : 'text'} numberOfLines={2} style={styles.name}>
            {isLoading ? undefined : readText(data?.store_name) || '我的店铺'}
          </LoadableText>
          <Tag label="经营" tone={onInk ? 'lit' : 'accent'} />
        </View>
        {(isLoading || plate !== '') && (
          <LoadableText kind="small" color={onInk ? 'onInkSoft' : 'textSoft'} numberOfLines={1} style={styles.plate}>
            {isLoading ? undefined : `码牌编号 ${plate}`}
          </LoadableText>
        )}
      </View>
    </View>
  );
}

const ICON_CIRCLE_SIZE = 48;

/**
 * The name may shrink, so a long one wraps within the row and leaves room for the tag. Tabular
 * figures give the digits of the plate number equal widths.
 */
const styles = StyleSheet.create({
  shop: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  sign: {
    width: ICON_CIRCLE_SIZE,
    height: ICON_CIRCLE_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: pastelColors.peach,
  },
  signOnInk: { backgroundColor: colors.inkPressed },
  words: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flexShrink: 1, fontSize: typography.button.fontSize },
  plate: { fontVariant: ['tabular-nums'] },
});
