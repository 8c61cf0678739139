import { useEffect, useRef } from 'react';
import { Keyboard, StyleSheet, View, type StyleProp, type ViewInstance, type ViewStyle } from 'react-native';

import { useReach } from '../../platform/view/reach';
import { space } from '../tokens';

interface Props {
  resting?: boolean;
  /** Between cards with fields in them, in place of fields. */
  gap?: number;
  style?: StyleProp<ViewStyle>;
  children: React.ReactNode;
}

/** What a form is filled in with. While it rests, people can look through it, and change nothing. */
export function Fields({ resting = false, gap = space.xl, style, children }: Props) {
  const view = useRef<ViewInstance>(null);
  useReach(view, !resting);
  useEffect(() => {
    if (resting) Keyboard.dismiss();
  }, [resting]);
  return (
    <View
      ref={view}
      aria-busy={resting}
      pointerEvents={resting ? 'none' : 'auto'}
      style={[styles.fields, { gap }, style]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ fields: { flexGrow: 1 } });
