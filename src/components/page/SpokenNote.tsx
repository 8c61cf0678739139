import type { StyleProp, TextStyle } from 'react-native';

import { useAnnouncement } from '../../hooks/useAnnouncement';
import { AppText } from '../base/AppText';
import type { Color } from '../tokens';

interface Props {
  color: Color;
  style?: StyleProp<TextStyle>;
  children: string;
}

/** A line that comes while people fill in a page: who listens to it hears it then. */
export function SpokenNote({ color, style, children }: Props) {
  useAnnouncement(children);
  return (
    <AppText kind="small" color={color} center style={style}>
      {children}
    </AppText>
  );
}
