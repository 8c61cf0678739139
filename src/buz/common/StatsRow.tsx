import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { colors, numberTypography as sizes, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';

interface Props {
  /** `value` is an `Amount`, a `NumberText` or a similar element. */
  stats: { label: string; value: React.ReactNode }[];
  size?: 'm' | 's';
  /** Whether all columns have the same width. Set this in lists, so that the columns of all rows line up. */
  equalWidths?: boolean;
}

/** Shows a few numbers side by side, with lines between them. A long number gets more space than a short one. */
export function StatsRow({ stats, size = 'm', equalWidths }: Props) {
  const { textScale } = useScreenSize();
  return (
    <View style={styles.row}>
      {stats.map(({ label, value }, index) => (
        <Fragment key={label}>
          {index > 0 && <View style={styles.line} />}
          <View style={[styles.cell, equalWidths && styles.even]}>
            {/* The character 万 (10,000) makes a line higher. The fixed height keeps the label from moving down. */}
            <View style={{ height: sizes[size].lineHeight * textScale }}>{value}</View>
            <AppText kind="small" color="textSoft" center>
              {label}
            </AppText>
          </View>
        </Fragment>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  // Aligns the numbers at the top, even if some labels need two lines.
  row: { flexDirection: 'row', alignItems: 'flex-start' },
  cell: { flexGrow: 1, flexShrink: 1, alignItems: 'center', gap: space.xxs },
  even: { flexBasis: 0 },
  line: { width: 1, alignSelf: 'stretch', backgroundColor: colors.line },
});
