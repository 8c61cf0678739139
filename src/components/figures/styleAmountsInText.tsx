import { StyleSheet, Text } from 'react-native';

import { NUMBER_FONT } from '../../platform/view/fonts';

/** Returns the text with its amounts, such as ¥12.50, in the number font. An amount never breaks over two lines. */
export const styleAmountsInText = (text: string): React.ReactNode =>
  text.split(/( ?¥\d+(?:,\d{3})*(?:\.\d+)?)/).map((part, index) =>
    index % 2 === 1 ? (
      <Text key={index} style={styles.sum}>
        {part.replace(' ', '\u00A0')}
      </Text>
    ) : (
      part
    ),
  );

const styles = StyleSheet.create({
  sum: { fontFamily: NUMBER_FONT, fontWeight: 'normal', fontVariant: ['tabular-nums'] },
});
