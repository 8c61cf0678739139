import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useScreenSize } from '../../hooks/useScreenSize';
import type { RouteName } from '../../services/navigation/routes';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { AppText } from '../base/AppText';
import { Badge, SampleTag } from '../controls/Badge';
import { IconButton } from '../controls/IconButton';
import { colors, HEADER_HEIGHT, MIN_TOUCH_SIZE, radius, space, type Color } from '../tokens';

export interface ScreenHeaderProps {
  title?: string;
  /** Number of unread items, shown after the title. */
  count?: number;
  /** Shows the tag "示例" (example): the page has sample data, and changes aren't sent to the server. */
  sample?: boolean;
  /** Second line, such as the number of group members or the status of a friend. */
  subtitle?: string;
  /** Shows a green dot before the subtitle. */
  isOnline?: boolean;
  /** One or two icon buttons, or a text button. */
  right?: React.ReactNode;
  /** Where the back button leads if there is no previous screen. */
  fallbackRoute?: RouteName;
  /** Called instead of going back, for instance to ask about unsaved changes first. */
  onBack?: () => void;
  /** Removes the header's background, so that the background of the page is visible. */
  transparent?: boolean;
  /** Colour of the title and the back button. Use a light colour on a dark background. */
  color?: Color;
  /** Uses a larger font for the title, since white text on a bright background is hard to read. */
  large?: boolean;
}

export function ScreenHeader({
  title,
  count,
  sample,
  subtitle,
  isOnline,
  right,
  fallbackRoute,
  onBack,
  transparent,
  color = 'text',
  large = color !== 'text',
}: ScreenHeaderProps) {
  const { top } = useSafeAreaInsets();
  const { goBack } = useAppNavigation(fallbackRoute);
  const { isVeryNarrow } = useScreenSize();
  const [marks, setMarks] = useState(0);
  const [buttons, setButtons] = useState(0);
  return (
    <View style={[styles.header, { paddingTop: top }, !transparent && styles.background]}>
      <View style={styles.bar}>
        <View style={styles.side}>
          <IconButton name="xfanhui" size={26} color={color} label="返回" onPress={onBack ?? goBack} />
        </View>
        <View style={styles.text}>
          <AppText
            kind={large ? 'button' : 'title'}
            color={color}
            center
            numberOfLines={isVeryNarrow ? 2 : 1}
            accessibilityRole={title ? 'header' : undefined}
          >
            {title}
          </AppText>
          {subtitle && (
            <View style={styles.note}>
              {isOnline && <View style={styles.light} />}
              <AppText
                kind="caption"
                color={color === 'text' ? 'textSoft' : color}
                center
                numberOfLines={1}
                style={styles.text}
              >
                {subtitle}
              </AppText>
            </View>
          )}
        </View>
        <View style={[styles.side, styles.right, { minWidth: Math.max(MIN_TOUCH_SIZE, marks + buttons) }]}>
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
  background: { backgroundColor: colors.background },
  bar: { minHeight: HEADER_HEIGHT, flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.xs },
  // Both sides have the same width, which keeps the title in the centre. If there is too little space, the title is
  // shortened, not the buttons.
  side: {
    minWidth: MIN_TOUCH_SIZE,
    flexBasis: MIN_TOUCH_SIZE,
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
  },
  right: { justifyContent: 'space-between' },
  marks: { flexShrink: 0, flexDirection: 'row', gap: space.s },
  besideTitle: { paddingLeft: space.s },
  buttons: { flexShrink: 0, flexDirection: 'row', alignItems: 'center' },
  text: { flexShrink: 1 },
  note: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.xs },
  light: { width: 8, height: 8, borderRadius: radius.full, backgroundColor: colors.success },
});
