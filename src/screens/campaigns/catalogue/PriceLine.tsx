import { StyleSheet, type TextStyle } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';

interface Props {
  text: string;
  /** Larger text, for the product's own page. */
  large?: boolean;
}

/** Shows a text with prices, such as "¥9.9 拼团价 · 原价¥20". The first price is highlighted. */
export function PriceLine({ text, large }: Props) {
  // Keep each "·" on one line with the next price, so that no "·" stands alone at the end of a line.
  const unbroken = text.replaceAll('· ', '·\u00A0').replaceAll('原价', '原价\u2060');
  const [before, price, unit, after] = unbroken.split(/(0(?=元)|¥[\d.]+)(元?)(.*)/);
  const kind = large ? 'body' : 'caption';
  return (
    <AppText kind={kind} color="textSoft" numberOfLines={2} style={styles.line}>
      {before}
      {price && (
        <NumberText size={large ? 'm' : 's'} color="accentText">
          {price}
        </NumberText>
      )}
      {unit && (
        <AppText kind={kind} color="accentText">
          {unit}
        </AppText>
      )}
      {after}
    </AppText>
  );
}

// Without this, browsers break lines in the middle of Chinese words.
const styles = StyleSheet.create({ line: { wordBreak: 'keep-all', overflowWrap: 'anywhere' } as TextStyle });
