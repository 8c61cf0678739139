import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { keepNumberOnOneLine } from '../../components/lists/keepNumberOnOneLine';
import { FILL_ROW, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';

interface Props {
  label: string;
  /** The value as the server has sent it. */
  value?: unknown;
  maxLines?: number;
  alignsRight?: boolean;
  /** Shown instead of `value`, such as an amount. */
  children?: React.ReactNode;
}

/**
 * Shows a label and a value on the receipt of a payment. A long order number doesn't break, but moves below its label.
 */
export function ReceiptRow({ label, value, maxLines = 1, alignsRight, children }: Props) {
  const { isVeryNarrow } = useScreenSize();
  return (
    <View style={[styles.fact, alignsRight && styles.apart]}>
      <View style={styles.top}>
        <ReceiptLabel text={label} />
      </View>
      {children ?? (
        <AppText
          kind="small"
          numberOfLines={isVeryNarrow ? undefined : maxLines}
          {...keepNumberOnOneLine(readText(value), [styles.value, alignsRight && styles.atEnd])}
        >
          {readText(value)}
        </AppText>
      )}
    </View>
  );
}

export const ReceiptLabel = ({ text }: { text: string }) => (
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
