import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { IN_ONE_PIECE } from '../../platform/view/fonts';
import { copyText } from '../../services/copyText';
import { AppText } from '../base/AppText';
import { CopyButton } from '../controls/CopyButton';
import { space } from '../tokens';

interface Props {
  value: unknown;
  /** Told once it is copied: "订单号已复制". */
  done: string;
  /** Told in its place when there is nothing to copy. Without it, there is no button then. */
  none?: string;
}

/** A number that people need elsewhere, as the value of a `DetailRow` or `ReceiptLine`. */
export const Copied = ({ value, done, none }: Props) => (
  <View style={styles.line}>
    <AppText selectable {...IN_ONE_PIECE} style={styles.number}>
      {readText(value) || '—'}
    </AppText>
    {(none || readText(value) !== '') && <CopyButton onPress={() => void copyText(value, done, { empty: none })} />}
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
