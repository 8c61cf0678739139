import { isValidElement, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Path, Svg } from 'react-native-svg';

import { readText } from '../../api/core/fields';
import { AppText } from '../base/AppText';
import { styleAmountsInText } from '../figures/styleAmountsInText';
import { colors, FILL_ROW, radius, space } from '../tokens';
import { keepNumberOnOneLine } from './keepNumberOnOneLine';

/** A white card with a torn lower edge, like a paper receipt. */
export function ReceiptPaper({ children }: { children: React.ReactNode }) {
  const [width, setWidth] = useState(0);
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <View style={styles.paper}>{children}</View>
      <Svg width={width} height={TOOTH_HEIGHT} style={styles.footer}>
        <Path d={getTornEdgePath(width)} fill={colors.card} />
      </Svg>
    </View>
  );
}

const TOOTH_COUNT = 20;
const TOOTH_HEIGHT = 8;

function getTornEdgePath(width: number): string {
  const radiusX = width / TOOTH_COUNT / 2;
  const arc = `a${radiusX} ${TOOTH_HEIGHT - 1} 0 0 1 ${-2 * radiusX} 0`;
  return `M0 0H${width}${arc.repeat(TOOTH_COUNT)}z`;
}

interface LineProps {
  label: string;
  /**
   * The value as the server sent it. If it is empty, "-" is shown. For a number with a copy button, pass a
   * `CopyableText`.
   */
  value: unknown;
}

export const ReceiptLine = ({ label, value }: LineProps) => (
  <View style={styles.line}>
    <AppText kind="small" color="textFaint" style={styles.label}>
      {label}
    </AppText>
    {isValidElement(value) ? (
      <View style={styles.element}>{value}</View>
    ) : (
      <AppText selectable {...keepNumberOnOneLine(readText(value), styles.value)}>
        {styleAmountsInText(readText(value) || '-')}
      </AppText>
    )}
  </View>
);

const styles = StyleSheet.create({
  paper: {
    gap: space.m,
    paddingTop: space.xl,
    paddingHorizontal: space.xl,
    paddingBottom: space.l,
    borderTopLeftRadius: radius.l,
    borderTopRightRadius: radius.l,
    backgroundColor: colors.card,
  },
  // Overlaps the card by 1 point, since rounding could otherwise leave a thin gap.
  footer: { marginTop: -1 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', columnGap: space.l },
  label: { minWidth: 68, lineHeight: 24 },
  // Without `minWidth: 0`, a long link wouldn't break into several lines.
  element: { ...FILL_ROW, minWidth: 0 },
  value: { ...FILL_ROW, flexBasis: 96, minWidth: 0, textAlign: 'right', fontVariant: ['tabular-nums'] },
});
