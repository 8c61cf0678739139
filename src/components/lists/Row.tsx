import { Children, isValidElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Card } from '../base/Card';
import { Touchable } from '../base/Touchable';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors, FILLS, radius, space, type Color } from '../tokens';
import { useRoomAboveTitle } from './Sections';

export interface RowProps {
  label: string;
  icon?: GlyphName;
  iconColor?: Color;
  /** A light in the icon's place: the label says how something stands now. */
  light?: Color;
  /** A second line under the label; `Told` where the platform tells it. */
  note?: React.ReactNode;
  /** At the right: a short text, or a `Tag`, `Badge` or switch. */
  value?: React.ReactNode;
  valueColor?: Color;
  /** Makes the row lead somewhere. */
  onPress?: () => void;
  /** It would lead somewhere, but not now. */
  disabled?: boolean;
  /** It ends something. Such a row stands alone in its section. */
  danger?: boolean;
}

/** One line of a section: what it is, how it stands, and where it leads. */
export function Row({
  label,
  icon,
  iconColor,
  light,
  note,
  value,
  valueColor = 'textSoft',
  onPress,
  disabled,
  danger,
}: RowProps) {
  const { isTight } = useScreenSize();
  const color = disabled ? 'textFaint' : danger ? 'danger' : 'text';
  const stacks = isTight && Boolean(value) && !note;
  const said = (
    <>
      <View style={stacks ? FILLS : styles.words}>
        <AppText kind={light ? 'title' : undefined} color={color}>
          {label}
        </AppText>
        {typeof note === 'string' && note !== '' ? (
          <AppText kind="small" color="textSoft">
            {note}
          </AppText>
        ) : (
          note
        )}
      </View>
      {typeof value === 'string' ? (
        <AppText color={disabled ? color : valueColor} numberOfLines={1} style={[styles.value, stacks && styles.whole]}>
          {value}
        </AppText>
      ) : (
        Boolean(value) && <View>{value}</View>
      )}
    </>
  );
  const content = (
    <>
      {icon && !isTight && <Icon name={icon} size={ICON_SIZE} color={disabled ? color : (iconColor ?? color)} />}
      {light && <View style={[styles.light, { backgroundColor: colors[light] }]} />}
      {stacks ? <View style={styles.stack}>{said}</View> : said}
      {onPress && !danger && <Icon name="xyoujiantou" size={18} color="textFaint" />}
    </>
  );
  const style = [styles.row, Boolean(note) && styles.tall];
  if (!onPress) return <View style={style}>{content}</View>;
  return (
    <Touchable
      // What else stands at the right is read as it stands there.
      accessibilityLabel={typeof value === 'string' ? `${label}，${value}` : value ? undefined : label}
      disabled={disabled}
      feel="background"
      style={style}
      onPress={onPress}
    >
      {content}
    </Touchable>
  );
}

interface SectionProps {
  title?: string;
  /** Beside the title, such as a `TextLink`. */
  end?: React.ReactNode;
  /** What is in it has grounds of its own, in place of one card. */
  bare?: boolean;
  children: React.ReactNode;
}

/**
 * Rows that belong together, under their heading, with a line between each two: a child that draws nothing has none. A
 * page that begins with one has `Sections` around them.
 */
export function Section({ title, end, bare, children }: SectionProps) {
  const above = useRoomAboveTitle();
  const rows = Children.toArray(children);
  const { isTight } = useScreenSize();
  const line = [styles.line, !isTight && hasIcon(rows[0]) && styles.besideIcon];
  return (
    <View style={[styles.section, Boolean(title) && { marginTop: above }]}>
      {title && (
        <View style={styles.head}>
          <AppText kind="title" accessibilityRole="header" style={styles.title}>
            {title}
          </AppText>
          {end}
        </View>
      )}
      {bare ? (
        children
      ) : (
        <Card flush style={styles.card}>
          <View style={styles.rows}>
            {rows.map((row, index) => (
              <View key={isValidElement(row) ? row.key : index}>
                {row}
                <View style={line} />
              </View>
            ))}
          </View>
        </Card>
      )}
    </View>
  );
}

/** Lines begin where the words of the first row do. */
const hasIcon = (row: React.ReactNode) => isValidElement<Partial<RowProps>>(row) && Boolean(row.props.icon);

const ICON_SIZE = 22;

const styles = StyleSheet.create({
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.s,
    paddingHorizontal: space.l,
  },
  tall: { minHeight: 64 },
  light: { width: 10, height: 10, borderRadius: radius.full },
  words: { flexGrow: 1, flexShrink: 1 },
  value: { maxWidth: '60%', textAlign: 'right' },
  /** Where label and value have no room beside each other, the value stands below. */
  stack: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    columnGap: space.m,
  },
  whole: { maxWidth: '100%' },
  section: { gap: space.s },
  head: { minHeight: 24, flexDirection: 'row', alignItems: 'center', gap: space.m },
  title: { flex: 1 },
  card: { overflow: 'hidden' },
  // The line above the first row lies beyond the card: at its top, since browsers scroll a card to what lies below it.
  rows: { marginTop: -1 },
  line: {
    position: 'absolute',
    left: space.l,
    right: space.l,
    top: 0,
    height: 1,
    // Over nothing there is none.
    maxHeight: '100%',
    backgroundColor: colors.line,
  },
  besideIcon: { left: space.l + ICON_SIZE + space.m },
});
