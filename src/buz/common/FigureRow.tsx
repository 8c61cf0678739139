import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { colors, numberTypography as sizes, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';

interface Props {
  /** A `Money` or `Figure` each. */
  figures: { label: string; figure: React.ReactNode }[];
  /** Of the figures. */
  size?: 'm' | 's';
  /** All columns are equally wide, for rows that stand one above the other in a list. */
  even?: boolean;
}

/** Three figures side by side, with thin lines between them. A long sum takes the room that short counts leave. */
export function FigureRow({ figures, size = 'm', even }: Props) {
  const { textScale } = useScreenSize();
  return (
    <View style={styles.row}>
      {figures.map(({ label, figure }, index) => (
        <Fragment key={label}>
          {index > 0 && <View style={styles.line} />}
          <View style={[styles.cell, even && styles.even]}>
            {/* "万" makes a line higher: it would push its label down. */}
            <View style={{ height: sizes[size].lineHeight * textScale }}>{figure}</View>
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
  // Figures stand on one line, also where a label takes two, and so do labels below words in place of a figure.
  row: { flexDirection: 'row', alignItems: 'flex-start' },
  cell: { flexGrow: 1, flexShrink: 1, alignItems: 'center', gap: space.xxs },
  even: { flexBasis: 0 },
  line: { width: 1, alignSelf: 'stretch', backgroundColor: colors.line },
});
