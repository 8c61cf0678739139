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
  const [before, price, after] = text.split(/(0元|¥[\d.]+)(.*)/);
  return (
    <AppText kind={large ? 'body' : 'caption'} color="textSoft" numberOfLines={2} style={styles.line}>
      {before}
      {price && (
        <NumberText size={large ? 'm' : 's'} color="accentText">
          {price}
        </NumberText>
      )}
      {after}
    </AppText>
  );
}

// Without this, browsers break lines in the middle of Chinese words.
const styles = StyleSheet.create({ line: { wordBreak: 'keep-all', overflowWrap: 'anywhere' } as TextStyle });
