import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Gradient } from '../../components/base/Gradient';
import { Icon } from '../../components/icons/Icon';
import { colors, FILL_ROW, radius, space } from '../../components/tokens';
import { getBankColor } from './bankColour';

interface Props {
  bankName: string;
  /** Beside the bank: "储蓄卡". */
  kind: string;
  /** As much of it as is to be seen. */
  number: string;
  isDefault?: boolean;
  /** Below the number. */
  children?: React.ReactNode;
}

/** The front of a bank card, in the bank's colour under a veil that keeps white words readable. */
export const BankCardFace = ({ bankName, kind, number, isDefault, children }: Props) => (
  <View style={[styles.face, { backgroundColor: getBankColor(bankName) }]}>
    <Gradient colors={[colors.bankCardOverlay, colors.bankCardOverlayDark]} style={StyleSheet.absoluteFill} />
    <View style={styles.mark}>
      <View style={styles.corner}>
        <Icon name="bank" size={MARK_SIZE} color="onAccent" />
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
          {kind}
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
const MARK_SIZE = 108;
/** Where a number with all but four digits hidden ends. */
const NUMBER_END = 228;

const styles = StyleSheet.create({
  face: { overflow: 'hidden', gap: space.m, paddingVertical: space.l, paddingHorizontal: space.xl },
  // Runs out of the corner, ends below the badge, and begins behind the number.
  mark: { position: 'absolute', left: NUMBER_END, right: -space.l, bottom: -0.36 * MARK_SIZE, opacity: 0.14 },
  corner: { width: MARK_SIZE, marginLeft: 'auto' },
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
