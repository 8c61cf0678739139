import { useEffect, useRef } from 'react';
import { Keyboard, StyleSheet, View, type StyleProp, type ViewInstance, type ViewStyle } from 'react-native';

import { useAllowFocus } from '../../platform/view/useAllowFocus';
import { space } from '../tokens';

interface Props {
  locked?: boolean;
  /** Set it if the children are cards, which need another distance than fields. */
  gap?: number;
  style?: StyleProp<ViewStyle>;
  children: React.ReactNode;
}

/**
 * Container for the fields of a form. While it is `locked`, the user can still read the fields, but not change them.
 */
export function FormFields({ locked = false, gap = space.xl, style, children }: Props) {
  const view = useRef<ViewInstance>(null);
  useAllowFocus(view, !locked);
  useEffect(() => {
    if (locked) Keyboard.dismiss();
  }, [locked]);
  return (
    <View
      ref={view}
      aria-busy={locked}
      pointerEvents={locked ? 'none' : 'auto'}
      style={[styles.fields, { gap }, style]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ fields: { flexGrow: 1 } });
