import { StyleSheet, View } from 'react-native';

import { readNumber, type Numeric } from '../../api/core/fields';
import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Tag } from '../controls/Badge';
import { Amount } from '../figures/Amount';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import { colors, radius, space, type Color } from '../tokens';

interface Props {
  title: string;
  /** The amount as the server sent it. Expenses are negative. */
  amount: Numeric | null | undefined;
  /** Sign of the amount. Needed if the amount doesn't tell income from expenses, for example because it may be 0. */
  sign?: '+' | '-';
  time: string;
  /** Type of the transaction, for lists with several types. */
  typeLabel?: string;
  /** Shown instead of the arrow for income or expenses. */
  icon?: { name: IconName; color: Color; background: Color };
  /** An additional line, such as the order number. */
  note?: string;
  /** Status of the transaction, shown below the amount. */
  status?: { label: string; color: Color };
  /** Writes ¥12,850.00 instead of ¥12850.00. */
  hasThousandsSeparators?: boolean;
  /** Whether this is earlier income that was taken back, for example after a refund. */
  isReversed?: boolean;
  /** What the amount counts. Each currency has its own colours for income and expenses. */
  currency?: keyof typeof AMOUNT_COLORS;
  /** By default, only coupons show a ¥. */
  unit?: string;
  /** Balance after the transaction. */
  balance?: string;
  /** The last row of a list has no line below it. */
  isLast?: boolean;
  onPress?: () => void;
}

type ColorPair = [background: Color, text: Color];

const REVERSED_COLORS: ColorPair = ['dangerSoft', 'danger'];
const AMOUNT_COLORS = {
  money: { in: ['accentSoft', 'accentText'], out: ['sunken', 'text'] },
  coupons: { in: ['successSoft', 'success'], out: REVERSED_COLORS },
  diamonds: { in: ['successSoft', 'success'], out: ['accentSoft', 'accentText'] },
} satisfies Record<string, { in: ColorPair; out: ColorPair }>;

/** An income or expense in a list of transactions. Place the rows in a `Card unpadded` or a `PagedListView inCard`. */
export function TransactionRow({
  title,
  amount,
  sign,
  time,
  typeLabel,
  isReversed,
  balance,
  isLast,
  onPress,
  ...props
}: Props) {
  const { isVeryNarrow } = useScreenSize();
  const {
    currency = 'money',
    unit = currency === 'coupons' ? '¥' : '',
    icon,
    note,
    status,
    hasThousandsSeparators,
  } = props;
  const amountNumber = readNumber(amount) ?? 0;
  // 0 diamonds get the colour of an expense, since the user has gained nothing.
  const isExpense = sign ? sign === '-' : amountNumber < 0 || (amountNumber === 0 && currency === 'diamonds');
  const [background, color] = isReversed ? REVERSED_COLORS : AMOUNT_COLORS[currency][isExpense ? 'out' : 'in'];
  const content = (
    <>
      {!isVeryNarrow && (
        <View style={[styles.disc, { backgroundColor: colors[icon?.background ?? background] }]}>
          {icon ? (
            <Icon name={icon.name} size={20} color={icon.color} />
          ) : (
            <Icon name={isExpense ? 'outgoing' : 'incoming'} size={20} color={color} strokeWidth={2} />
          )}
        </View>
      )}
      <View style={styles.text}>
        <View style={[styles.header, isVeryNarrow && styles.stacked]}>
          <View style={styles.text}>
            <AppText strong numberOfLines={2}>
              {title}
            </AppText>
            <View style={styles.facts}>
              {typeLabel && <Tag label={typeLabel} />}
              <AppText kind="small" color="textFaint" style={styles.time}>
                {time}
              </AppText>
            </View>
          </View>
          <View style={[styles.amount, isVeryNarrow && styles.below]}>
            <Amount
              showsSign
              maxDigits={5}
              sign={sign}
              unit={unit}
              hasThousandsSeparators={hasThousandsSeparators}
              decimals={currency === 'diamonds' ? 0 : 2}
              color={color}
              value={amount}
            />
            {status && (
              <AppText kind="small" strong color={status.color}>
                {status.label}
              </AppText>
            )}
            {balance && (
              <AppText kind="small" color="textFaint">
                {balance}
              </AppText>
            )}
          </View>
        </View>
        {note && (
          <AppText kind="small" color="textFaint" numberOfLines={2} style={styles.time}>
            {note}
          </AppText>
        )}
      </View>
      {!isLast && <View style={[styles.line, isVeryNarrow && styles.whole]} />}
    </>
  );
  if (!onPress) return <View style={styles.row}>{content}</View>;
  return (
    <Touchable pressEffect="background" style={styles.row} onPress={onPress}>
      {content}
    </Touchable>
  );
}

const DISC_SIZE = 40;

const styles = StyleSheet.create({
  row: {
    minHeight: 68,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
  },
  disc: {
    width: DISC_SIZE,
    height: DISC_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
  },
  text: { flex: 1 },
  // The note isn't part of this row. It stands below and uses the whole width, which an order number needs.
  header: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s },
  time: { fontVariant: ['tabular-nums'] },
  stacked: { flexDirection: 'column', alignItems: 'stretch', gap: 0 },
  below: { alignItems: 'flex-start' },
  amount: { alignItems: 'flex-end' },
  line: {
    position: 'absolute',
    left: space.l + DISC_SIZE + space.m,
    right: space.l,
    bottom: 0,
    height: 1,
    backgroundColor: colors.line,
  },
  whole: { left: space.l },
});
