import { Children, isValidElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Card } from '../base/Card';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import { colors, FILL_ROW, radius, space, type Color } from '../tokens';
import { useSectionTitleMargin } from './SpacedSections';

export interface ListRowProps {
  label: string;
  icon?: IconName;
  iconColor?: Color;
  /** Shows a dot in this colour instead of an icon. For rows whose label describes the current status. */
  statusColor?: Color;
  /** Second line below the label. Use `LoadableText` if the server sends the text. */
  note?: React.ReactNode;
  /** Shown on the right: a short text, or an element such as a `Tag` or a switch. */
  value?: React.ReactNode;
  valueColor?: Color;
  /** Called when the row is pressed. Rows with this prop have an arrow on the right, except if `danger` is set. */
  onPress?: () => void;
  /** Whether the row can't be pressed at the moment. If a row can never be pressed, leave out `onPress` instead. */
  disabled?: boolean;
  /** For an action that ends something, such as signing out. Put such a row into a section of its own. */
  danger?: boolean;
}

/** A row in a `Section`, with a label on the left and a value on the right. It can open another page. */
export function ListRow({
  label,
  icon,
  iconColor,
  statusColor,
  note,
  value,
  valueColor = 'textSoft',
  onPress,
  disabled,
  danger,
}: ListRowProps) {
  const { isVeryNarrow } = useScreenSize();
  const color = disabled ? 'textFaint' : danger ? 'danger' : 'text';
  const isStacked = isVeryNarrow && Boolean(value) && !note;
  const texts = (
    <>
      <View style={isStacked ? FILL_ROW : styles.text}>
        <AppText kind={statusColor ? 'title' : undefined} color={color}>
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
        <AppText
          color={disabled ? color : valueColor}
          numberOfLines={1}
          style={[styles.value, isStacked && styles.whole]}
        >
          {value}
        </AppText>
      ) : (
        Boolean(value) && <View>{value}</View>
      )}
    </>
  );
  const content = (
    <>
      {icon && !isVeryNarrow && <Icon name={icon} size={ICON_SIZE} color={disabled ? color : (iconColor ?? color)} />}
      {statusColor && <View style={[styles.light, { backgroundColor: colors[statusColor] }]} />}
      {isStacked ? <View style={styles.stack}>{texts}</View> : texts}
      {onPress && !danger && <Icon name="xyoujiantou" size={18} color="textFaint" />}
    </>
  );
  const style = [styles.row, Boolean(note) && styles.tall];
  if (!onPress) return <View style={style}>{content}</View>;
  return (
    <Touchable
      // If the value is an element, screen readers read the content of the row instead of a label.
      accessibilityLabel={typeof value === 'string' ? `${label}，${value}` : value ? undefined : label}
      disabled={disabled}
      pressEffect="background"
      style={style}
      onPress={onPress}
    >
      {content}
    </Touchable>
  );
}

interface SectionProps {
  title?: string;
  /** Shown next to the title, such as a `TextLink`. */
  endContent?: React.ReactNode;
  /** Leaves out the white card, for children with their own backgrounds. */
  hasNoCard?: boolean;
  children: React.ReactNode;
}

/**
 * Rows in a white card, with a title above and lines between them. Children that render nothing get no line. If a page
 * begins with a section, place all its sections in `SpacedSections`.
 */
export function Section({ title, endContent, hasNoCard, children }: SectionProps) {
  const titleMargin = useSectionTitleMargin();
  const rows = Children.toArray(children);
  const { isVeryNarrow } = useScreenSize();
  const lineStyle = [styles.line, !isVeryNarrow && hasIcon(rows[0]) && styles.besideIcon];
  return (
    <View style={[styles.section, Boolean(title) && { marginTop: titleMargin }]}>
      {title && (
        <View style={styles.header}>
          <AppText kind="title" accessibilityRole="header" style={styles.title}>
            {title}
          </AppText>
          {endContent}
        </View>
      )}
      {hasNoCard ? (
        children
      ) : (
        <Card unpadded style={styles.card}>
          <View style={styles.rows}>
            {rows.map((row, index) => (
              <View key={isValidElement(row) ? row.key : index}>
                {row}
                <View style={lineStyle} />
              </View>
            ))}
          </View>
        </Card>
      )}
    </View>
  );
}

/**
 * Whether the row has an icon. If the first row has one, the lines between the rows start at its text, not at the icon.
 */
const hasIcon = (row: React.ReactNode) => isValidElement<Partial<ListRowProps>>(row) && Boolean(row.props.icon);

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
  text: { flexGrow: 1, flexShrink: 1 },
  value: { maxWidth: '60%', textAlign: 'right' },
  /** If label and value don't fit next to each other, the value moves below the label. */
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
  header: { minHeight: 24, flexDirection: 'row', alignItems: 'center', gap: space.m },
  title: { flex: 1 },
  card: { overflow: 'hidden' },
  // Each row has a line above it. The negative margin moves the line of the first row out of the card, which hides it.
  // The lines can't be below the rows: browsers would let users scroll to the last line.
  rows: { marginTop: -1 },
  line: {
    position: 'absolute',
    left: space.l,
    right: space.l,
    top: 0,
    height: 1,
    // A row that renders nothing has no height, and so no line.
    maxHeight: '100%',
    backgroundColor: colors.line,
  },
  besideIcon: { left: space.l + ICON_SIZE + space.m },
});
