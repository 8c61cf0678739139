import { StyleSheet } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable, type TouchableProps } from '../base/Touchable';
import type { Color } from '../tokens';

interface Props extends Omit<TouchableProps, 'children' | 'drawnSize'> {
  label: string;
  color?: Color;
}

/** A few words that lead somewhere, beside what matters more. */
export function TextLink({ label, color = 'accentText', style, ...props }: Props) {
  return (
    <Touchable
      accessibilityRole="link"
      accessibilityLabel={label}
      drawnSize={HEIGHT}
      style={[styles.link, style]}
      {...props}
    >
      <AppText kind="small" color={color}>
        {label}
      </AppText>
    </Touchable>
  );
}

const HEIGHT = 34;

const styles = StyleSheet.create({ link: { minHeight: HEIGHT, justifyContent: 'center' } });
