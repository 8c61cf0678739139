import { StyleSheet } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable, type TouchableProps } from '../base/Touchable';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { space, type Color } from '../tokens';

interface Props extends Omit<TouchableProps, 'children' | 'drawnSize'> {
  label: string;
  color?: Color;
  icon?: GlyphName;
  /** It leads to more of what stands beside it. */
  arrow?: boolean;
}

/** A few words that lead somewhere, beside what matters more. */
export function TextLink({ label, color = 'accentText', icon, arrow, style, ...props }: Props) {
  return (
    <Touchable
      accessibilityRole="link"
      accessibilityLabel={label}
      drawnSize={HEIGHT}
      style={[styles.link, style]}
      {...props}
    >
      {icon && <Icon name={icon} size={16} color={color} strokeWidth={2} />}
      <AppText kind="small" strong color={color} style={styles.words}>
        {label}
      </AppText>
      {arrow && <Icon name="xyoujiantou" size={16} color={color} />}
    </Touchable>
  );
}

/** The same at the end of a page's head. */
export const HeadLink = (props: Omit<Props, 'style'>) => <TextLink color="textSoft" style={styles.inHead} {...props} />;

/** Less than a finger needs, so that a line of words stays one; the touch area reaches beyond it. */
const HEIGHT = 34;

const styles = StyleSheet.create({
  link: { minHeight: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  words: { flexShrink: 1 },
  // Up to the page's margin.
  inHead: { paddingHorizontal: space.m },
});
