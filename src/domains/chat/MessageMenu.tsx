import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import type { GlyphName } from '../../components/icons/glyphs';
import { Icon } from '../../components/icons/Icon';
import { Layer } from '../../components/layers/Layer';
import { useAfterwards } from '../../components/layers/useAfterwards';
import { colors, radius, shadow, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import type { Point } from './MessageBubble';

export interface MenuAction {
  label: string;
  icon: GlyphName;
  danger?: boolean;
  onPress: () => void;
}

export interface OpenMenu {
  actions: MenuAction[];
  at: Point;
}

interface Props {
  open: OpenMenu | undefined;
  onClose: () => void;
}

const NOTHING: OpenMenu = { actions: [], at: { x: 0, y: 0 } };

const WIDTH = 60;
const HEIGHT = 72;
/** Above the finger, which would cover it. */
const RISE = 24;

/** What can be done with the message under the finger. */
export function MessageMenu({ open, onClose }: Props) {
  const { actions, at } = open ?? NOTHING;
  const { choose, carryOut } = useAfterwards(onClose);
  const window = useWindowDimensions();
  const { width, height } = useScreenSize();
  const panel = actions.length * WIDTH;
  // In a wide browser window, the app stands in the middle.
  const x = at.x - (window.width - width) / 2;
  const left = within(10, x - panel / 2, width - panel - 10);
  const top = within(space.s, at.y - HEIGHT - RISE, height - HEIGHT - space.s);
  return (
    <Layer visible={open !== undefined} kind="cover" onClose={onClose} onGone={carryOut}>
      <View style={styles.room}>
        <Pressable accessibilityLabel="关闭" style={styles.beside} onPress={onClose} />
        <View accessibilityViewIsModal accessibilityRole="menu" style={[styles.panel, { left, top }]}>
          {actions.map(({ label, icon, danger, onPress }) => (
            <Touchable
              key={label}
              accessibilityRole="menuitem"
              accessibilityLabel={label}
              feel="inkPressed"
              style={styles.action}
              onPress={() => choose(onPress)}
            >
              <Icon name={icon} size={20} color={danger ? 'toastWarm' : 'onInk'} />
              <AppText kind="small" color={danger ? 'toastWarm' : 'onInk'}>
                {label}
              </AppText>
            </Touchable>
          ))}
        </View>
      </View>
    </Layer>
  );
}

const within = (least: number, wanted: number, most: number) => Math.max(least, Math.min(wanted, most));

const styles = StyleSheet.create({
  room: { flex: 1 },
  beside: { ...StyleSheet.absoluteFill, backgroundColor: colors.shade },
  panel: {
    position: 'absolute',
    flexDirection: 'row',
    overflow: 'hidden',
    borderRadius: radius.m,
    backgroundColor: colors.ink,
    ...shadow.float,
  },
  action: { width: WIDTH, height: HEIGHT, alignItems: 'center', justifyContent: 'center', gap: space.xs },
});
