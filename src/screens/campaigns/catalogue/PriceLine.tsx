import { StyleSheet, type TextStyle } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';

interface Props {
  line: string;
  /** On the product's own page. */
  large?: boolean;
}

/** What a product costs in a campaign: its first price stands out. */
export function PriceLine({ line, large }: Props) {
  const [before, price, after] = line.split(/(0元|¥[\d.]+)(.*)/);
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

// Browsers would break a line within a word.
const styles = StyleSheet.create({ line: { wordBreak: 'keep-all', overflowWrap: 'anywhere' } as TextStyle });
