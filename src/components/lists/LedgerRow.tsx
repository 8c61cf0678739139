import { StyleSheet, View } from 'react-native';

import { readNumber, type Numeric } from '../../api/core/fields';
import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Tag } from '../controls/Badge';
import { Money } from '../figures/Money';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors, radius, space, type Color } from '../tokens';

interface Props {
  title: string;
  /** As it came; below 0 for what went out. */
  amount: Numeric | null | undefined;
  /** Where the amount doesn't tell whether it came in or went out: it may be 0. */
  sign?: '+' | '-';
  time: string;
  /** What sort of entry it is, where a ledger holds several. */
  kind?: string;
  /** The same by a sign in a colour of its own. */
  icon?: { name: GlyphName; color: Color; ground: Color };
  /** A further line, such as the order that it belongs to. */
  note?: string;
  /** How it stands, under the amount. */
  state?: { label: string; color: Color };
  /** "¥12,850.00", where sums grow long. */
  grouped?: boolean;
  /** Money that had come in and was fetched back. */
  takenBack?: boolean;
  /** What is counted: each has its colours, in and out. */
  of?: keyof typeof COLOURS;
  /** Only coupons bear a "¥" unless told otherwise. */
  unit?: string;
  /** What was left after it. */
  balance?: string;
  /** The last one has no line below. */
  last?: boolean;
  onPress?: () => void;
}

type Look = [ground: Color, words: Color];

const BACK: Look = ['dangerSoft', 'danger'];
const COLOURS = {
  money: { in: ['accentSoft', 'accentText'], out: ['sunken', 'text'] },
  coupons: { in: ['successSoft', 'success'], out: BACK },
  diamonds: { in: ['successSoft', 'success'], out: ['accentSoft', 'accentText'] },
} satisfies Record<string, { in: Look; out: Look }>;

/** One entry of a ledger. Lay them in a `Card flush`, or in a `PagedList inCard`. */
export function LedgerRow({ title, amount, sign, time, kind, takenBack, balance, last, onPress, ...props }: Props) {
  const { isTight } = useScreenSize();
  const { of = 'money', unit = of === 'coupons' ? '¥' : '', icon, note, state, grouped } = props;
  const change = readNumber(amount) ?? 0;
  // No diamonds are no gain.
  const isOut = sign ? sign === '-' : change < 0 || (change === 0 && of === 'diamonds');
  const [ground, color] = takenBack ? BACK : COLOURS[of][isOut ? 'out' : 'in'];
  const content = (
    <>
      {!isTight && (
        <View style={[styles.disc, { backgroundColor: colors[icon?.ground ?? ground] }]}>
          {icon ? (
            <Icon name={icon.name} size={20} color={icon.color} />
          ) : (
            <Icon name={isOut ? 'outgoing' : 'incoming'} size={20} color={color} strokeWidth={2} />
          )}
        </View>
      )}
      <View style={styles.words}>
        <View style={[styles.head, isTight && styles.stacked]}>
          <View style={styles.words}>
            <AppText strong numberOfLines={2}>
              {title}
            </AppText>
            <View style={styles.facts}>
              {kind && <Tag label={kind} />}
              <AppText kind="small" color="textFaint" style={styles.time}>
                {time}
              </AppText>
            </View>
          </View>
          <View style={[styles.amount, isTight && styles.below]}>
            <Money
              signed
              room={5}
              sign={sign}
              unit={unit}
              grouped={grouped}
              decimals={of === 'diamonds' ? 0 : 2}
              color={color}
              value={amount}
            />
            {state && (
              <AppText kind="small" strong color={state.color}>
                {state.label}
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
      {!last && <View style={[styles.line, isTight && styles.whole]} />}
    </>
  );
  if (!onPress) return <View style={styles.row}>{content}</View>;
  return (
    <Touchable feel="background" style={styles.row} onPress={onPress}>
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
  words: { flex: 1 },
  // A further line has the width of both: an order's number needs it.
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m },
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
