import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { space } from '../../components/tokens';

interface Props {
  label: string;
  /** As it came. */
  value?: unknown;
  lines?: number;
  /** The value stands at the right edge. */
  apart?: boolean;
  /** In place of words. */
  children?: React.ReactNode;
}

/** One fact on the slip of a payment. A long number is cut in its middle, where nobody reads it. */
export const SlipFact = ({ label, value, lines = 1, apart, children }: Props) => (
  <View style={[styles.fact, apart && styles.apart]}>
    <View style={styles.top}>
      <SlipLabel text={label} />
    </View>
    {children ?? (
      <AppText
        kind="small"
        numberOfLines={lines}
        ellipsizeMode={lines === 1 ? 'middle' : 'tail'}
        style={[styles.value, apart && styles.atEnd]}
      >
        {readText(value)}
      </AppText>
    )}
  </View>
);

export const SlipLabel = ({ text }: { text: string }) => (
  <AppText kind="small" color="textFaint" style={styles.label}>
    {text}
  </AppText>
);

const styles = StyleSheet.create({
  fact: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  apart: { justifyContent: 'space-between' },
  atEnd: { textAlign: 'right' },
  top: { alignSelf: 'flex-start' },
  label: { minWidth: 68 },
  value: { flex: 1, fontVariant: ['tabular-nums'] },
});
