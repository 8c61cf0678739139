import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { NEVER_TRUNCATE } from '../../platform/view/fonts';
import { copyText } from '../../services/copyText';
import { AppText } from '../base/AppText';
import { CopyButton } from '../controls/CopyButton';
import { space } from '../tokens';

interface Props {
  label: string;
  /** Without a value, the row shows a dash and no copy button. */
  value: unknown;
  /** Added to the accessibility label of the copy button if several rows have the same label. */
  labelSuffix?: string;
  /** Shows the label above the value, for a long number that needs the whole width. */
  labelAbove?: boolean;
}

/** How long the button shows that the value has been copied. */
const COPIED_MARK_MS = 2000;

/** A row with a number or code that the user can copy, such as an order number. */
export function CopyableRow({ label, value, labelSuffix, labelAbove }: Props) {
  const text = readText(value);
  const [copied, setCopied] = useState<string>();

  useEffect(() => {
    if (!copied) return undefined;
    const timer = setTimeout(() => setCopied(undefined), COPIED_MARK_MS);
    return () => clearTimeout(timer);
  }, [copied]);

  const copy = async () => setCopied((await copyText(text)) ? text : undefined);
  return (
    <View style={styles.row}>
      <View style={labelAbove ? styles.above : styles.beside}>
        <AppText kind={labelAbove ? 'small' : 'body'} color="textSoft" style={styles.label}>
          {label}
        </AppText>
        <AppText selectable {...(labelAbove && NEVER_TRUNCATE)} style={[styles.value, !labelAbove && styles.fill]}>
          {text || '—'}
        </AppText>
      </View>
      {text !== '' && (
        <CopyButton itemName={label} labelSuffix={labelSuffix} isCopied={copied === text} onPress={() => void copy()} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.l },
  beside: { flex: 1, flexDirection: 'row', gap: space.m, paddingVertical: space.s },
  above: { flex: 1, paddingVertical: space.m },
  label: { minWidth: 64 },
  // Break a long number before it reaches the copy button.
  value: { fontVariant: ['tabular-nums'], overflowWrap: 'anywhere' } as object,
  fill: { flex: 1 },
});
