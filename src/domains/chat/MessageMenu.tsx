import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { Backdrop, ModalLayer } from '../../components/layers/ModalLayer';
import { useRunAfterClose } from '../../components/layers/useRunAfterClose';
import { colors, radius, shadow, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import type { Spot } from './MessageBubble';

export interface MenuAction {
  label: string;
  icon: IconName;
  danger?: boolean;
  onPress: () => void;
}

export interface OpenMenu {
  actions: MenuAction[];
  /** Of the message that it is about. */
  key: string;
  at: Spot;
}

interface Props {
  open: OpenMenu | undefined;
  onClose: () => void;
}

const NOTHING: OpenMenu = { actions: [], key: '', at: { x: 0, y: 0, width: 0, height: 0 } };

const WIDTH = 60;
const HEIGHT = 72;

/** What can be done with a message. It stands above that one, or below when there is no room. */
export function MessageMenu({ open, onClose }: Props) {
  const { actions, at } = open ?? NOTHING;
  const { closeAndRun, runPendingAction } = useRunAfterClose(onClose);
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const { width, height } = useScreenSize();
  const panel = actions.length * WIDTH;
  // In a wide browser window, the app stands in the middle.
  const middle = at.x + at.width / 2 - (window.width - width) / 2;
  const left = within(10, middle - panel / 2, width - panel - 10);
  const above = at.y - HEIGHT - space.s;
  const below = at.y + at.height + space.s;
  const top = within(insets.top + space.s, above >= insets.top + space.s ? above : below, height - HEIGHT - space.s);
  return (
    <ModalLayer
      visible={open !== undefined}
      kind="cover"
      label="消息操作"
      onClose={onClose}
      onClosed={runPendingAction}
    >
      <View style={styles.room}>
        <Backdrop style={styles.beside} onPress={onClose} />
        <View accessibilityViewIsModal accessibilityRole="menu" style={[styles.panel, { left, top }]}>
          {actions.map(({ label, icon, danger, onPress }) => (
            <Touchable
              key={label}
              accessibilityRole="menuitem"
              accessibilityLabel={label}
              pressEffect="inkPressed"
              style={styles.action}
              onPress={() => closeAndRun(onPress)}
            >
              <Icon name={icon} size={20} color={danger ? 'toastWarm' : 'onInk'} />
              <AppText kind="small" color={danger ? 'toastWarm' : 'onInk'}>
                {label}
              </AppText>
            </Touchable>
          ))}
        </View>
      </View>
    </ModalLayer>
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
