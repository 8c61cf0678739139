import { StyleSheet, Text, View, type StyleProp, type TextStyle } from 'react-native';

import { readNumber, type Numeric } from '../../api/core/fields';
import { fitFontSize, KEEP_LINE_HEIGHT, TEXT_FONT } from '../../platform/view/fonts';
import { addThousandsSeparators, formatDecimals, removeFloatError, roundToCents } from '../../services/formats/money';
import { NumberText } from '../base/NumberText';
import { NumberSkeleton } from '../page/Skeleton';
import { numberTypography, space, typography, type Color } from '../tokens';
import { estimateNumberWidthEm } from './estimateNumberWidthEm';
import { useAreAmountsHidden } from './HideableAmounts';
import { SpokenNumberText } from './SpokenNumberText';

interface Props {
  /** The value as the server sent it, in yuan if it is money. If it isn't a number, a dash is shown. */
  value: Numeric | null | undefined;
  /** Shows a skeleton until the value has loaded. */
  isLoading?: boolean;
  /** `l` is for the most important number of a screen: use it only once there. */
  size?: keyof typeof numberTypography;
  color?: Color;
  /** ¥ is shown before the number, other units such as % and 笔 after it. Leave it empty for a number without a unit. */
  unit?: string;
  /** Adds a + to positive amounts, for lists with income and expenses. Negative amounts always have a -. */
  showsSign?: boolean;
  /** Sign to show if the value alone doesn't tell income from expenses, for example because it is 0. */
  sign?: '+' | '-';
  /**
   * Number of decimals. `shortest` drops zeros at the end, as in ¥128 or ¥36.4. 0 rounds down, so that a balance never
   * looks larger than it is.
   */
  decimals?: 0 | 1 | 2 | 'shortest';
  /** The earlier price, crossed out after the current one. */
  formerPrice?: Numeric | null;
  /** Writes ¥4,286.50 instead of ¥4286.50. */
  hasThousandsSeparators?: boolean;
  /** Writes amounts from 10,000 on in 万 (ten thousands), such as ¥12.35万. */
  abbreviated?: boolean;
  /**
   * Number of digits before the decimal point that fit. A longer number gets a smaller font size, so that it isn't cut
   * off.
   */
  maxDigits?: number;
  style?: StyleProp<TextStyle>;
}

const SMALLER_SIZE = { l: 'm', m: 's', s: 'xs', xs: 'xs' } as const;
const TEN_THOUSAND = 10_000;

/**
 * Shows an amount of money, a percentage or a count. In large sizes, the unit and the decimals are smaller than the
 * number.
 */
export function Amount({ formerPrice, ...current }: Props) {
  const formerNumber = readNumber(formerPrice);
  if (!formerNumber || current.isLoading) return <CurrentAmount {...current} />;
  const { decimals = 2 } = current;
  const formatted =
    decimals === 'shortest' ? String(roundToCents(formerNumber)) : formatDecimals(formerNumber, decimals);
  return (
    <View style={styles.prices}>
      <CurrentAmount {...current} />
      <SpokenNumberText spokenText={`原价 ${formatted} 元`} color="textFaint" style={styles.former}>
        ¥{formatted}
      </SpokenNumberText>
    </View>
  );
}

function CurrentAmount({
  value,
  isLoading,
  maxDigits = Number.POSITIVE_INFINITY,
  size: requestedSize = 's',
  color = 'text',
  unit = '¥',
  showsSign,
  sign,
  decimals = unit === '¥' || unit === '' ? 2 : 'shortest',
  hasThousandsSeparators,
  abbreviated,
  style,
}: Omit<Props, 'formerPrice'>) {
  const isHidden = useAreAmountsHidden();
  // Make the skeleton wider for amounts, which have decimals, than for counts.
  if (isLoading) return <NumberSkeleton size={requestedSize} widthFactor={decimals === 2 ? 3.5 : 1.5} color={color} />;
  const number = readNumber(value);
  const inTenThousands = abbreviated && Math.abs(number ?? 0) >= TEN_THOUSAND;
  const amount = Math.abs(number ?? 0) / (inTenThousands ? TEN_THOUSAND : 1);
  const size = amount >= 10 ** maxDigits ? SMALLER_SIZE[requestedSize] : requestedSize;
  const { fontSize } = numberTypography[size];
  // Only large sizes have a smaller unit and smaller decimals. In small sizes, these would be hard to read, and would
  // look uneven in a column of numbers.
  const hasSmallParts = size === 'l' || size === 'm';
  if (number === null || isHidden) {
    return (
      <NumberText size={size} color={color} style={style}>
        {number === null ? '—' : '****'}
      </NumberText>
    );
  }

  const formatted =
    decimals === 'shortest'
      ? String(roundToCents(amount))
      : formatDecimals(decimals ? amount : Math.floor(removeFloatError(amount)), decimals);
  const [integer, fraction] = formatted.split('.');
  // Don't shrink the decimals of "8.56万" or "1.2 公里": users could read only the 8 or the 1.
  const hasSmallDecimals = !inTenThousands && ['¥', ''].includes(unit);
  const direction = sign ?? (Number(formatted) === 0 ? '' : number < 0 ? '-' : showsSign ? '+' : '');
  const digits = hasThousandsSeparators ? addThousandsSeparators(integer!) : integer!;
  const length =
    estimateNumberWidthEm(digits) +
    (hasSmallParts ? 0.65 : 1) * estimateNumberWidthEm(fraction ? `.${fraction}` : '') +
    (hasSmallParts ? 0.35 : 0.55) * (direction + unit).length;
  const fittedSize = { fontSize: fitFontSize(fontSize, length) };
  const smallPart = (share: number) =>
    hasSmallParts && { ...KEEP_LINE_HEIGHT, fontSize: fitFontSize(Math.max(12, fontSize * share), length / share) };
  const spokenUnit =
    unit === '¥' ? ` ${inTenThousands ? '万' : ''}元` : unit === '%' ? '%' : `${inTenThousands ? '万' : ''} ${unit}`;
  const fullText = `${direction}${formatted}${spokenUnit}`;
  // A plain number needs no separate text for screen readers.
  if (unit === '' && !inTenThousands && (!hasSmallParts || (!fraction && !direction))) {
    return (
      <NumberText size={size} color={color} style={style}>
        {direction + formatted}
      </NumberText>
    );
  }
  return (
    <SpokenNumberText spokenText={fullText.trim()} size={size} color={color} style={[fittedSize, style]}>
      {direction !== '' && <Text style={smallPart(0.6)}>{direction}</Text>}
      {unit === '¥' && <Text style={smallPart(0.6)}>¥</Text>}
      {digits}
      {fraction && <Text style={hasSmallDecimals && smallPart(0.64)}>.{fraction}</Text>}
      {inTenThousands && <Text style={[styles.word, smallPart(0.6)]}>万</Text>}
      {unit === '%' && <Text style={smallPart(0.6)}>%</Text>}
      {unit !== '¥' && unit !== '%' && unit !== '' && <Text style={styles.word}> {unit}</Text>}
    </SpokenNumberText>
  );
}

const styles = StyleSheet.create({
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s },
  former: { ...typography.small, fontFamily: TEXT_FONT, textDecorationLine: 'line-through' },
  word: { ...KEEP_LINE_HEIGHT, fontFamily: 'System', fontSize: typography.small.fontSize, fontWeight: '600' },
});
