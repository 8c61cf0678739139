import { isValidElement, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Path, Svg } from 'react-native-svg';

import { readText } from '../../api/core/fields';
import { AppText } from '../base/AppText';
import { withSums } from '../figures/withSums';
import { colors, FILLS, radius, space } from '../tokens';
import { numberLook } from './longNumber';

/** A record on paper that was torn off the roll. */
export function Receipt({ children }: { children: React.ReactNode }) {
  const [width, setWidth] = useState(0);
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <View style={styles.paper}>{children}</View>
      <Svg width={width} height={TOOTH_HEIGHT} style={styles.foot}>
        <Path d={teeth(width)} fill={colors.card} />
      </Svg>
    </View>
  );
}

const TEETH = 20;
const TOOTH_HEIGHT = 8;

function teeth(width: number): string {
  const radiusX = width / TEETH / 2;
  const arc = `a${radiusX} ${TOOTH_HEIGHT - 1} 0 0 1 ${-2 * radiusX} 0`;
  return `M0 0H${width}${arc.repeat(TEETH)}z`;
}

interface LineProps {
  label: string;
  /** As it came; what is missing reads "-". Numbers to copy are handed in as elements. */
  value: unknown;
}

/** One fact on it. */
export const ReceiptLine = ({ label, value }: LineProps) => (
  <View style={styles.line}>
    <AppText kind="small" color="textFaint" style={styles.label}>
      {label}
    </AppText>
    {isValidElement(value) ? (
      <View style={styles.element}>{value}</View>
    ) : (
      <AppText selectable {...numberLook(readText(value), styles.value)}>
        {withSums(readText(value) || '-')}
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
  // No gap between the two shows through, whatever the screen rounds.
  foot: { marginTop: -1 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', columnGap: space.l },
  label: { minWidth: 68, lineHeight: 24 },
  // Without a least width of its own a long link breaks into lines.
  element: { ...FILLS, minWidth: 0 },
  value: { ...FILLS, flexBasis: 96, minWidth: 0, textAlign: 'right', fontVariant: ['tabular-nums'] },
});
