import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { NEVER_TRUNCATE } from '../../platform/view/fonts';
import { copyText } from '../../services/copyText';
import { AppText } from '../base/AppText';
import { CopyButton } from '../controls/CopyButton';
import { space } from '../tokens';

interface Props {
  value: unknown;
  /** Shown after copying, such as 订单号已复制 (order number copied). */
  copiedMessage: string;
  /**
   * Shown if the user presses the button but there is nothing to copy. Without this message, the button is hidden in
   * that case.
   */
  emptyMessage?: string;
}

/** A number with a copy button, to be used as the `value` of a `DetailRow` or `ReceiptLine`. */
export const CopyableText = ({ value, copiedMessage, emptyMessage }: Props) => (
  <View style={styles.line}>
    <AppText selectable {...NEVER_TRUNCATE} style={styles.number}>
      {readText(value) || '—'}
    </AppText>
    {(emptyMessage || readText(value) !== '') && (
      <CopyButton onPress={() => void copyText(value, copiedMessage, { emptyMessage })} />
    )}
  </View>
);

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    columnGap: space.m,
  },
  number: { minWidth: 0, maxWidth: '100%', textAlign: 'right', fontVariant: ['tabular-nums'] },
});
