import { StyleSheet, Text } from 'react-native';

import { FIGURES } from '../../platform/view/fonts';

/** Words with amounts in them: these stand in the figures' face, and no line ends within one. */
export const withSums = (words: string): React.ReactNode =>
  words.split(/( ?¥\d+(?:,\d{3})*(?:\.\d+)?)/).map((part, index) =>
    index % 2 === 1 ? (
      <Text key={index} style={styles.sum}>
        {part.replace(' ', '\u00A0')}
      </Text>
    ) : (
      part
    ),
  );

const styles = StyleSheet.create({
  sum: { fontFamily: FIGURES, fontWeight: 'normal', fontVariant: ['tabular-nums'] },
});
