import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Gradient } from '../../components/base/Gradient';
import { Icon } from '../../components/icons/Icon';
import { colors, FILL_ROW, radius, space } from '../../components/tokens';
import { getBankColor } from './bankColor';

interface Props {
  bankName: string;
  /** Type of the card, such as "储蓄卡" (debit card). */
  cardType: string;
  /** The number as it is shown. Usually, only the last four digits are visible. */
  number: string;
  isDefault?: boolean;
  /** Shown below the number, such as a button that copies it. */
  children?: React.ReactNode;
}

/** Front of a bank card in the bank's colour. A dark overlay keeps the white text readable. */
export const BankCardFace = ({ bankName, cardType, number, isDefault, children }: Props) => (
  <View style={[styles.face, { backgroundColor: getBankColor(bankName) }]}>
    <Gradient colors={[colors.bankCardOverlay, colors.bankCardOverlayDark]} style={StyleSheet.absoluteFill} />
    <View style={styles.mark}>
      <View style={styles.corner}>
        <Icon name="bank" size={BACKGROUND_ICON_SIZE} color="onAccent" />
      </View>
    </View>
    <View style={styles.head}>
      <View style={styles.disc}>
        <Icon name="bankCard" size={20} color="onAccent" />
      </View>
      <View style={styles.words}>
        <AppText kind="title" color="onAccent" numberOfLines={1}>
          {bankName}
        </AppText>
        <AppText kind="small" color="onAccent" numberOfLines={1}>
          {cardType}
        </AppText>
      </View>
      {isDefault && (
        <View style={styles.badge}>
          <AppText kind="small" strong>
            默认
          </AppText>
        </View>
      )}
    </View>
    <AppText
      kind="heading"
      color="onAccent"
      accessibilityLabel={`卡号 ${number.replaceAll('*', '')}`}
      style={styles.number}
    >
      {number}
    </AppText>
    {children}
  </View>
);

const DISC_SIZE = 44;
const BACKGROUND_ICON_SIZE = 108;
/** Horizontal position at which a card number ends if only its last four digits are visible. */
const NUMBER_END = 228;

const styles = StyleSheet.create({
  face: { overflow: 'hidden', gap: space.m, paddingVertical: space.l, paddingHorizontal: space.xl },
  // Bank icon in the background. It starts behind the card number, stays below the badge, and is cut off at the bottom
  // right corner.
  mark: {
    position: 'absolute',
    left: NUMBER_END,
    right: -space.l,
    bottom: -0.36 * BACKGROUND_ICON_SIZE,
    opacity: 0.14,
  },
  corner: { width: BACKGROUND_ICON_SIZE, marginLeft: 'auto' },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.m, rowGap: space.xs },
  disc: {
    width: DISC_SIZE,
    height: DISC_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.onDarkFaint,
  },
  words: { ...FILL_ROW, flexBasis: 96 },
  badge: {
    paddingVertical: space.xs,
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.card,
  },
  number: { fontWeight: '600', fontVariant: ['tabular-nums'] },
});
