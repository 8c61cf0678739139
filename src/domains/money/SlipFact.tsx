import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';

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
export function SlipFact({ label, value, lines = 1, apart, children }: Props) {
  const { isTight } = useScreenSize();
  return (
    <View style={[styles.fact, apart && styles.apart, isTight && styles.stacked]}>
      <View style={styles.top}>
        <SlipLabel text={label} />
      </View>
      {children ?? (
        <AppText
          kind="small"
          numberOfLines={isTight ? undefined : lines}
          ellipsizeMode={lines === 1 ? 'middle' : 'tail'}
          style={[styles.value, apart && styles.atEnd, isTight && styles.ownLine]}
        >
          {readText(value)}
        </AppText>
      )}
    </View>
  );
}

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
  stacked: { flexWrap: 'wrap', rowGap: 0 },
  ownLine: { flexBasis: '100%', minWidth: 0, textAlign: 'left' },
});
