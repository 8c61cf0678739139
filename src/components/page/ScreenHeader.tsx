import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScreenSize } from '../../hooks/useScreenSize';
import type { RouteName } from '../../services/navigation/routes';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { AppText } from '../base/AppText';
import { Badge, SampleTag } from '../controls/Badge';
import { IconButton } from '../controls/IconButton';
import { colors, HEADER_HEIGHT, radius, space, TOUCH_SIZE, type Color } from '../tokens';

export interface ScreenHeaderProps {
  title?: string;
  /** Behind the title: how much waits unread. */
  count?: number;
  /** What the page shows is an example: the platform doesn't know of it, and keeps no change. */
  sample?: boolean;
  /** A second line under the title: how many people are there, how somebody stands. */
  note?: string;
  /** A light before the note: somebody is there now. */
  present?: boolean;
  /** At the right end: one or two icon buttons or a quiet button. */
  right?: React.ReactNode;
  /** Where "back" leads when nothing lies under this screen. */
  fallbackRoute?: RouteName;
  /** Instead of going back, for instance to ask about unsaved work first. */
  onBack?: () => void;
  /** Lies over the page's own ground, without one of its own. */
  clear?: boolean;
  /** Of the title and the way back; a coloured or dark ground wants a light one. */
  color?: Color;
  /** White words on a bright ground want more size to be read. */
  large?: boolean;
}

export function ScreenHeader({
  title,
  count,
  sample,
  note,
  present,
  right,
  fallbackRoute,
  onBack,
  clear,
  color = 'text',
  large = color !== 'text',
}: ScreenHeaderProps) {
  const { top } = useSafeAreaInsets();
  const { goBack } = useAppNavigation(fallbackRoute);
  const { isTight } = useScreenSize();
  const [marks, setMarks] = useState(0);
  const [buttons, setButtons] = useState(0);
  return (
    <View style={[styles.header, { paddingTop: top }, !clear && styles.ground]}>
      <View style={styles.bar}>
        <View style={styles.side}>
          <IconButton name="xfanhui" size={26} color={color} label="返回" onPress={onBack ?? goBack} />
        </View>
        <View style={styles.words}>
          <AppText
            kind={large ? 'button' : 'title'}
            color={color}
            center
            numberOfLines={isTight ? 2 : 1}
            accessibilityRole={title ? 'header' : undefined}
          >
            {title}
          </AppText>
          {note && (
            <View style={styles.note}>
              {present && <View style={styles.light} />}
              <AppText
                kind="caption"
                color={color === 'text' ? 'textSoft' : color}
                center
                numberOfLines={1}
                style={styles.words}
              >
                {note}
              </AppText>
            </View>
          )}
        </View>
        <View style={[styles.side, styles.right, { minWidth: Math.max(TOUCH_SIZE, marks + buttons) }]}>
          <View
            style={[styles.marks, (sample || Boolean(count)) && styles.besideTitle]}
            onLayout={({ nativeEvent }) => setMarks(Math.ceil(nativeEvent.layout.width))}
          >
            <Badge count={count} />
            {sample && <SampleTag />}
          </View>
          <View
            style={[styles.buttons, Boolean(right) && styles.besideTitle]}
            onLayout={({ nativeEvent }) => setButtons(Math.ceil(nativeEvent.layout.width))}
          >
            {right}
          </View>
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { zIndex: 1 },
  ground: { backgroundColor: colors.background },
  bar: { minHeight: HEADER_HEIGHT, flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.xs },
  // Both sides take the same room, so that the title stays in the middle. A long one gives way to the buttons.
  side: { minWidth: TOUCH_SIZE, flexBasis: TOUCH_SIZE, flexGrow: 1, flexDirection: 'row', alignItems: 'center' },
  right: { justifyContent: 'space-between' },
  marks: { flexShrink: 0, flexDirection: 'row', gap: space.s },
  besideTitle: { paddingLeft: space.s },
  buttons: { flexShrink: 0, flexDirection: 'row', alignItems: 'center' },
  words: { flexShrink: 1 },
  note: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.xs },
  light: { width: 8, height: 8, borderRadius: radius.full, backgroundColor: colors.success },
});
