import { Children, Fragment, isValidElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Card } from '../base/Card';
import { Touchable } from '../base/Touchable';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors, space, type Color } from '../tokens';

export interface RowProps {
  label: string;
  icon?: GlyphName;
  iconColor?: Color;
  /** A second line under the label. */
  note?: string;
  /** At the right: a short text, or any element such as a switch. */
  value?: React.ReactNode;
  valueColor?: Color;
  /** Makes the row lead somewhere. */
  onPress?: () => void;
}

/** One line of a section: what it is, how it stands, and where it leads. */
export function Row({ label, icon, iconColor = 'textSoft', note, value, valueColor = 'textSoft', onPress }: RowProps) {
  const content = (
    <>
      {icon && <Icon name={icon} size={20} color={iconColor} />}
      <View style={styles.words}>
        <AppText numberOfLines={1}>{label}</AppText>
        {note && (
          <AppText kind="small" color="textSoft">
            {note}
          </AppText>
        )}
      </View>
      {typeof value === 'string' ? (
        <AppText kind="small" color={valueColor} numberOfLines={1} style={styles.value}>
          {value}
        </AppText>
      ) : (
        value
      )}
      {onPress && <Icon name="xyoujiantou" size={16} color="textFaint" />}
    </>
  );
  if (!onPress) return <View style={styles.row}>{content}</View>;
  return (
    <Touchable
      accessibilityLabel={typeof value === 'string' ? `${label}，${value}` : label}
      style={styles.row}
      onPress={onPress}
    >
      {content}
    </Touchable>
  );
}

/** Rows that belong together, under their heading, with a line between each two children. */
export function Section({ title, children }: { title?: string; children: React.ReactNode }) {
  return (
    <View style={styles.section}>
      {title && (
        <AppText kind="small" color="textSoft" accessibilityRole="header" style={styles.title}>
          {title}
        </AppText>
      )}
      <Card flush style={styles.rows}>
        {Children.toArray(children).map((row, index) => (
          <Fragment key={isValidElement(row) ? row.key : index}>
            {index > 0 && <View style={styles.line} />}
            {row}
          </Fragment>
        ))}
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
  },
  words: { flexGrow: 1, flexShrink: 1, gap: space.xxs },
  value: { flexShrink: 1, maxWidth: '60%', textAlign: 'right' },
  section: { gap: space.s },
  title: { paddingHorizontal: space.xs },
  rows: { overflow: 'hidden' },
  line: { height: StyleSheet.hairlineWidth, marginLeft: space.l, backgroundColor: colors.line },
});
