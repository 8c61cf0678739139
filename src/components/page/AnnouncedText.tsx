import type { StyleProp, TextStyle } from 'react-native';

import { useScreenReaderAnnouncement } from '../../hooks/useScreenReaderAnnouncement';
import { AppText } from '../base/AppText';
import type { Color } from '../tokens';

interface Props {
  color: Color;
  style?: StyleProp<TextStyle>;
  children: string;
}

/** Text that appears while the user fills in a page. Screen readers announce it. */
export function AnnouncedText({ color, style, children }: Props) {
  useScreenReaderAnnouncement(children);
  return (
    <AppText kind="small" color={color} center style={style}>
      {children}
    </AppText>
  );
}
