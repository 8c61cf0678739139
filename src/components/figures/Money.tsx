import { StyleSheet, Text, View, type StyleProp, type TextStyle } from 'react-native';

import { readNumber, type Numeric } from '../../api/core/fields';
import { fitting, IN_LINE, WORDS } from '../../platform/view/fonts';
import { inThousands, roundToCents, withDecimals, withoutDust } from '../../services/formats/money';
import { Figure } from '../base/Figure';
import { NumberSkeleton } from '../page/Skeleton';
import { figures, space, typography, type Color } from '../tokens';
import { useHidden } from './HiddenFigures';
import { lengthOf } from './lengthOf';
import { Spoken } from './Spoken';

interface Props {
  /** As it came, in yuan where it is money; what is no number reads "—". */
  value: Numeric | null | undefined;
  /** It is on its way: a pale shape holds its place. */
  coming?: boolean;
  /** `l` once on a screen. */
  size?: keyof typeof figures;
  color?: Color;
  /** "¥" stands before the figure; "%" and words such as "笔" stand behind it; empty for a bare one. */
  unit?: string;
  /** For what comes in and goes out: "+" before the one, "-" before the other. */
  signed?: boolean;
  /** The sign of a record that has its direction from elsewhere, also when its amount is 0. */
  sign?: '+' | '-';
  /** Two unless told otherwise; `shortest` writes ¥128 and ¥36.4. None tells whole ones: of 268.5, people have 268. */
  decimals?: 0 | 1 | 2 | 'shortest';
  /** What it cost before, where that is known: struck through behind it. */
  former?: Numeric | null;
  /** "¥4,286.50", where sums grow long. */
  grouped?: boolean;
  /** "¥12.35万" from ten thousand on, where many sums stand side by side. */
  short?: boolean;
  /** The digits before the point that there is room for: a longer sum is written one size smaller, and never cut. */
  room?: number;
  style?: StyleProp<TextStyle>;
}

const SMALLER = { l: 'm', m: 's', s: 'xs', xs: 'xs' } as const;
const TEN_THOUSAND = 10_000;

/** A sum, a share or a count. What matters less of it stands back, so that the figure itself is read first. */
export function Money({ former, ...present }: Props) {
  const sum = readNumber(former);
  if (!sum || present.coming) return <Present {...present} />;
  const { decimals = 2 } = present;
  const written = decimals === 'shortest' ? String(roundToCents(sum)) : withDecimals(sum, decimals);
  return (
    <View style={styles.prices}>
      <Present {...present} />
      <Spoken words={`原价 ${written} 元`} color="textFaint" style={styles.former}>
        ¥{written}
      </Spoken>
    </View>
  );
}

function Present({
  value,
  coming,
  room = Number.POSITIVE_INFINITY,
  size: wanted = 's',
  color = 'text',
  unit = '¥',
  signed,
  sign,
  decimals = unit === '¥' || unit === '' ? 2 : 'shortest',
  grouped,
  short,
  style,
}: Omit<Props, 'former'>) {
  const hidden = useHidden();
  // A sum is longer than a count.
  if (coming) return <NumberSkeleton size={wanted} wide={decimals === 2 ? 3.5 : 1.5} color={color} />;
  const number = readNumber(value);
  const inTenThousands = short && Math.abs(number ?? 0) >= TEN_THOUSAND;
  const amount = Math.abs(number ?? 0) / (inTenThousands ? TEN_THOUSAND : 1);
  const size = amount >= 10 ** room ? SMALLER[wanted] : wanted;
  const { fontSize } = figures[size];
  // In smaller ones they would be hard to read, and look odd beside others in a column.
  const standsBack = size === 'l' || size === 'm';
  if (number === null || hidden) {
    return (
      <Figure size={size} color={color} style={style}>
        {number === null ? '—' : '****'}
      </Figure>
    );
  }

  const written =
    decimals === 'shortest'
      ? String(roundToCents(amount))
      : withDecimals(decimals ? amount : Math.floor(withoutDust(amount)), decimals);
  const [whole, cents] = written.split('.');
  // Of "8.56万" or "1.2 公里" nobody should read the 8 or the 1 alone.
  const hasCents = !inTenThousands && ['¥', ''].includes(unit);
  const direction = sign ?? (Number(written) === 0 ? '' : number < 0 ? '-' : signed ? '+' : '');
  const digits = grouped ? inThousands(whole!) : whole!;
  const length =
    lengthOf(digits) +
    (standsBack ? 0.65 : 1) * lengthOf(cents ? `.${cents}` : '') +
    (standsBack ? 0.35 : 0.55) * (direction + unit).length;
  const sized = { fontSize: fitting(fontSize, length) };
  const back = (share: number) =>
    standsBack && { ...IN_LINE, fontSize: fitting(Math.max(12, fontSize * share), length / share) };
  const spoken =
    unit === '¥' ? ` ${inTenThousands ? '万' : ''}元` : unit === '%' ? '%' : `${inTenThousands ? '万' : ''} ${unit}`;
  const heard = `${direction}${written}${spoken}`;
  // In one piece as it is.
  if (unit === '' && !inTenThousands && (!standsBack || (!cents && !direction))) {
    return (
      <Figure size={size} color={color} style={style}>
        {direction + written}
      </Figure>
    );
  }
  return (
    <Spoken words={heard.trim()} size={size} color={color} style={[sized, style]}>
      {direction !== '' && <Text style={back(0.6)}>{direction}</Text>}
      {unit === '¥' && <Text style={back(0.6)}>¥</Text>}
      {digits}
      {cents && <Text style={hasCents && back(0.64)}>.{cents}</Text>}
      {inTenThousands && <Text style={[styles.word, back(0.6)]}>万</Text>}
      {unit === '%' && <Text style={back(0.6)}>%</Text>}
      {unit !== '¥' && unit !== '%' && unit !== '' && <Text style={styles.word}> {unit}</Text>}
    </Spoken>
  );
}

const styles = StyleSheet.create({
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s },
  former: { ...typography.small, fontFamily: WORDS, textDecorationLine: 'line-through' },
  word: { ...IN_LINE, fontFamily: 'System', fontSize: typography.small.fontSize, fontWeight: '600' },
});
