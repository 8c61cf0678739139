import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { getNumberTextProps } from '../../components/lists/getNumberTextProps';
import { FILL_ROW, space } from '../../components/tokens';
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

/** One fact on the slip of a payment. An order's number stands in one piece, below its label where it has to. */
export function SlipFact({ label, value, lines = 1, apart, children }: Props) {
  const { isVeryNarrow } = useScreenSize();
  return (
    <View style={[styles.fact, apart && styles.apart]}>
      <View style={styles.top}>
        <SlipLabel text={label} />
      </View>
      {children ?? (
        <AppText
          kind="small"
          numberOfLines={isVeryNarrow ? undefined : lines}
          {...getNumberTextProps(readText(value), [styles.value, apart && styles.atEnd])}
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
  fact: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.m },
  apart: { justifyContent: 'space-between' },
  atEnd: { textAlign: 'right' },
  top: { alignSelf: 'flex-start' },
  label: { minWidth: 68 },
  value: { ...FILL_ROW, flexBasis: 96, fontVariant: ['tabular-nums'] },
});
