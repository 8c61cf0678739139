import { isValidElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { useScreenSize } from '../../hooks/useScreenSize';
import { copyText } from '../../services/copyText';
import { showToast } from '../../services/toast';
import { AppText } from '../base/AppText';
import { CopyButton } from '../controls/CopyButton';
import { withSums } from '../figures/withSums';
import { LoadableText } from '../page/LoadableText';
import { figures, FILLS, space, type Color } from '../tokens';
import { numberLook } from './longNumber';

interface Props {
  label: string;
  /** As it came; what is missing reads "-". Tags are handed in as elements. */
  value: unknown;
  /** The value is on its way, and mostly takes so many lines. */
  coming?: number;
  valueColor?: Color;
  /** For numbers that are needed elsewhere. */
  copy?: boolean;
}

/** One fact about a record: the label is quiet, the value is what people came for, and takes the lines it needs. */
export function DetailRow({ label, value, coming, valueColor, copy }: Props) {
  const text = readText(value);
  const { isTight } = useScreenSize();
  const isElement = isValidElement(value);
  const copyValue = async () => {
    if (await copyText(text)) showToast('已复制');
  };
  return (
    <View style={[styles.row, isElement && styles.centred]}>
      <AppText color="textSoft">{label}</AppText>
      {coming ? (
        <LoadableText lines={coming} letters={10} style={styles.value}>
          {undefined}
        </LoadableText>
      ) : isElement ? (
        <View style={styles.element}>{value}</View>
      ) : (
        <AppText
          selectable
          color={valueColor}
          {...numberLook(copy ? '' : text, [styles.value, isTight && styles.breaks, SUM.test(text) && styles.sum])}
        >
          {text ? withSums(text) : '-'}
        </AppText>
      )}
      {copy && text !== '' && <CopyButton what={label} onPress={() => void copyValue()} />}
    </View>
  );
}

const SUM = /^¥[\d,.]+$/;

const styles = StyleSheet.create({
  row: {
    minHeight: 48,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-start',
    columnGap: space.l,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
  },
  // A sum may be larger than its label.
  centred: { alignItems: 'center' },
  value: { ...FILLS, flexBasis: 96, textAlign: 'right', fontVariant: ['tabular-nums'] },
  element: { ...FILLS, alignItems: 'flex-end' },
  sum: { fontSize: figures.s.fontSize },
  // A number that no line holds.
  breaks: { overflowWrap: 'anywhere' } as object,
});
