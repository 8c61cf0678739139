import { StyleSheet } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable, type TouchableProps } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import type { Color } from '../tokens';

interface Props extends Omit<TouchableProps, 'children' | 'drawnSize'> {
  label: string;
  color?: Color;
  /** It leads to more of what stands beside it. */
  arrow?: boolean;
}

/** A few words that lead somewhere, beside what matters more. */
export function TextLink({ label, color = 'accentText', arrow, style, ...props }: Props) {
  return (
    <Touchable
      accessibilityRole="link"
      accessibilityLabel={label}
      drawnSize={HEIGHT}
      style={[styles.link, style]}
      {...props}
    >
      <AppText kind="small" strong color={color} style={styles.words}>
        {label}
      </AppText>
      {arrow && <Icon name="xyoujiantou" size={16} color={color} />}
    </Touchable>
  );
}

/** Less than a finger needs, so that a line of words stays one; the touch area reaches beyond it. */
const HEIGHT = 34;

const styles = StyleSheet.create({
  link: { minHeight: HEIGHT, flexDirection: 'row', alignItems: 'center', gap: 2 },
  words: { flexShrink: 1 },
});
