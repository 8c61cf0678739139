import { isValidElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { useScreenSize } from '../../hooks/useScreenSize';
import { copyText } from '../../services/copyText';
import { showToast } from '../../services/toast';
import { AppText } from '../base/AppText';
import { CopyButton } from '../controls/CopyButton';
import { styleAmountsInText } from '../figures/styleAmountsInText';
import { LoadableText } from '../page/LoadableText';
import { FILL_ROW, numberTypography, space, type Color } from '../tokens';
import { keepNumberOnOneLine } from './keepNumberOnOneLine';

interface Props {
  label: string;
  /** The value as the server sent it, or an element such as a `Tag`. If it is empty, "-" is shown. */
  value: unknown;
  /** Number of lines that the value usually has. Set this only while the value is loading. */
  loadingLines?: number;
  valueColor?: Color;
  /** Adds a copy button, for numbers that users need elsewhere. */
  copyable?: boolean;
}

/** One detail of a record, such as the time of an order: the label on the left, the value on the right. */
export function DetailRow({ label, value, loadingLines, valueColor, copyable }: Props) {
  const text = readText(value);
  const { isVeryNarrow } = useScreenSize();
  const isElement = isValidElement(value);
  const copyValue = async () => {
    if (await copyText(text)) showToast('已复制');
  };
  return (
    <View style={[styles.row, isElement && styles.centred]}>
      <AppText color="textSoft">{label}</AppText>
      {loadingLines ? (
        <LoadableText lines={loadingLines} letters={10} style={styles.value}>
          {undefined}
        </LoadableText>
      ) : isElement ? (
        <View style={styles.element}>{value}</View>
      ) : (
        <AppText
          selectable
          color={valueColor}
          {...keepNumberOnOneLine(copyable ? '' : text, [
            styles.value,
            isVeryNarrow && styles.breaks,
            AMOUNT.test(text) && styles.sum,
          ])}
        >
          {text ? styleAmountsInText(text) : '-'}
        </AppText>
      )}
      {copyable && text !== '' && <CopyButton itemName={label} onPress={() => void copyValue()} />}
    </View>
  );
}

const AMOUNT = /^¥[\d,.]+$/;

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
  // Centres the label next to an element that is higher, such as an `Amount`.
  centred: { alignItems: 'center' },
  value: { ...FILL_ROW, flexBasis: 96, textAlign: 'right', fontVariant: ['tabular-nums'] },
  element: { ...FILL_ROW, alignItems: 'flex-end' },
  sum: { fontSize: numberTypography.s.fontSize },
  // Break a number that is too long for a whole line.
  breaks: { overflowWrap: 'anywhere' } as object,
});
