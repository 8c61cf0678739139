import { StyleSheet } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable, type TouchableProps } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import { space, type Color } from '../tokens';

interface Props extends Omit<TouchableProps, 'children' | 'visibleSize'> {
  label: string;
  color?: Color;
  icon?: IconName;
  /** Adds an arrow, for a link that opens something else, such as a page with more details or a dialog. */
  hasArrow?: boolean;
}

/** Small text that can be pressed, for actions that are less important than a button. */
export function TextLink({ label, color = 'accentText', icon, hasArrow, style, ...props }: Props) {
  return (
    <Touchable
      accessibilityRole="link"
      accessibilityLabel={label}
      visibleSize={HEIGHT}
      style={[styles.link, style]}
      {...props}
    >
      {icon && <Icon name={icon} size={16} color={color} strokeWidth={2} />}
      <AppText kind="small" strong color={color} style={styles.text}>
        {label}
      </AppText>
      {hasArrow && <Icon name="xyoujiantou" size={16} color={color} />}
    </Touchable>
  );
}

/** A `TextLink` for the right end of a page header. */
export const HeaderLink = (props: Omit<Props, 'style'>) => (
  <TextLink color="textSoft" style={styles.inHead} {...props} />
);

/** Low enough not to stretch a line of text. The touch area is larger. */
const HEIGHT = 34;

const styles = StyleSheet.create({
  link: { minHeight: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  text: { flexShrink: 1 },
  // Aligns the text with the page's margin.
  inHead: { paddingHorizontal: space.m },
});
