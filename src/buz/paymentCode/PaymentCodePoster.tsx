/*
 * Lays out a printable poster from top to bottom: slogan, a white card with the shop's name and
 * code, the brand, and a strip with the accepted payment methods at the lower edge. It only draws
 * what it is given. The code must already exist as text, since there is no loading or error state
 * for it here, unlike in the panel on the payment code page.
 */
import { StyleSheet, View } from 'react-native';

import type { MerchantAccount } from '../../api/account/merchant';
import { AppText } from '../../components/base/AppText';
import { CornerDecoration } from '../../components/base/CornerDecoration';
import { Gradient } from '../../components/base/Gradient';
import { QrCode } from '../../components/figures/QrCode';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { colors, radius, space, type Color } from '../../components/tokens';
import type { ScreenData } from '../../hooks/useScreenData';
import { ShopNameAndNumber } from './ShopNameAndNumber';

/**
 * Only for display, in this sequence from left to right. The labels also serve as React keys, so
 * they must differ. The strip divides its width evenly, so each further entry makes all of them
 * narrower.
 */
const PAYMENT_METHODS: { icon: IconName; color: Color; label: string }[] = [
  { icon: 'xweixin', color: 'wechat', label: '微信' },
  { icon: 'alipay', color: 'alipay', label: '支付宝' },
  { icon: 'quickPass', color: 'danger', label: '云闪付' },
  { icon: 'xxiaofeiquan', color: 'accentText', label: '消费券' },
];

/**
 * The poster's own style fixes the height but not the width, so whatever renders the poster has to
 * provide the width.
 */
export const POSTER_WIDTH = 375;

/** The shop's payment code as a poster, which the merchant can print. */
export const PaymentCodePoster = ({ account, code }: { account: ScreenData<MerchantAccount>; code: string }) => (
  <Gradient name="shop" style={styles.poster}>
    <CornerDecoration size={420} overflow={{ right: -105, top: 130 }} opacity={0.12} />
    <AppText color="onAccent" center style={styles.slogan}>
      推荐使用Lumora
    </AppText>
    <AppText kind="small" strong color="onGold" style={styles.pill}>
      支持多种支付方式
    </AppText>
    <View style={styles.card}>
      <ShopNameAndNumber account={account} />
      <View style={styles.code}>
        <QrCode label="收款码" text={code} size={240} />
      </View>
    </View>
    <View style={styles.brand}>
      <Icon name="xdianpu" color="onAccent" strokeWidth={2} />
      <AppText kind="heading" color="onAccent">
        Lumora
      </AppText>
    </View>
    <View style={styles.ways}>
      {PAYMENT_METHODS.map(({ icon, color, label }) => (
        <View key={label} style={styles.way}>
          <Icon name={icon} size={26} color={color} strokeWidth={1.9} />
          <AppText kind="caption" strong>
            {label}
          </AppText>
        </View>
      ))}
    </View>
  </Gradient>
);

/**
 * The strip is positioned absolutely and takes no space in the layout: of the 620 in height, 24
 * are padding at the top and 76 lie under the strip, which leaves 520 for slogan, card and brand.
 * Content that grows beyond this slides under the strip, which is drawn last. The hidden overflow
 * cuts off the decoration where it extends past the right edge.
 */
const styles = StyleSheet.create({
  poster: { overflow: 'hidden', height: 620, alignItems: 'center', paddingTop: 24, paddingHorizontal: space.xl },
  slogan: { fontSize: 32, lineHeight: 40, fontWeight: '700' },
  pill: {
    marginTop: space.s,
    paddingVertical: space.xs,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.card,
  },
  card: {
    alignSelf: 'stretch',
    marginTop: space.l,
    paddingTop: space.l,
    paddingHorizontal: space.xl,
    paddingBottom: space.xl,
    borderRadius: radius.l,
    backgroundColor: colors.card,
  },
  code: { alignItems: 'center', marginTop: space.l },
  brand: { height: 56, flexDirection: 'row', alignItems: 'center', gap: space.s },
  ways: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 76,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.l,
    backgroundColor: colors.card,
  },
  way: { flex: 1, alignItems: 'center', gap: space.xs },
});
