/*
 * Lays out the actions for one message in a row, at a place computed from the message's rectangle
 * on the screen. The caller owns the state: a `MessageMenuState` opens the layer, and `undefined`
 * closes it. A press on an action goes through `closeAndRun`, and `runPendingAction` is passed to
 * the layer as `onClosed`, so both must come from the same `usePendingAction` call.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { Backdrop, ModalLayer } from '../../components/layers/ModalLayer';
import { usePendingAction } from '../../components/layers/usePendingAction';
import { colors, radius, shadow, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import type { ScreenRect } from './MessageBubble';

export interface MenuAction {
  /**
   * Also the React key of the action, so labels must differ within one menu.
   */
  label: string;
  icon: IconName;
  isDestructive?: boolean;
  onPress: () => void;
}

export interface MessageMenuState {
  actions: MenuAction[];
  /** Key of the message that the menu belongs to. */
  key: string;
  position: ScreenRect;
}

interface Props {
  open: MessageMenuState | undefined;
  onClose: () => void;
}

/**
 * Lets the hooks and the layout arithmetic run while no menu is open, as destructuring `undefined`
 * would throw.
 */
const CLOSED_MENU: MessageMenuState = { actions: [], key: '', position: { x: 0, y: 0, width: 0, height: 0 } };

const ACTION_WIDTH = 60;
const ACTION_HEIGHT = 72;

/** Menu with the actions for a message. It opens above the message, or below if there is no space. */
export function MessageMenu({ open, onClose }: Props) {
  const { actions, position } = open ?? CLOSED_MENU;
  const { closeAndRun, runPendingAction } = usePendingAction(onClose);
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  // This is the width of the app, which can be less than that of the window. With a window of 1200
  // and an app of 400, 400 is subtracted: a message at x 500 that is 100 wide has its middle at
  // 150.
  const { width, height } = useScreenSize();
  const panelWidth = actions.length * ACTION_WIDTH;
  // In a wide browser window, the app is centred. Subtract the empty space on its left.
  const middle = position.x + position.width / 2 - (window.width - width) / 2;
  // Keeps 10 free on both sides. For example, three actions take 180; on a width of 390 with the
  // middle at 370, 280 is reduced to 200.
  const left = clamp(10, middle - panelWidth / 2, width - panelWidth - 10);
  const above = position.y - ACTION_HEIGHT - space.s;
  const below = position.y + position.height + space.s;
  // If the message fills the screen, neither place has room. The upper limit then pulls the panel
  // up, over the message, so that it stays visible.
  const top = clamp(
    insets.top + space.s,
    above >= insets.top + space.s ? above : below,
    height - ACTION_HEIGHT - space.s,
  );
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
          {actions.map(({ label, icon, isDestructive, onPress }) => (
            <Touchable
              key={label}
              accessibilityRole="menuitem"
              accessibilityLabel={label}
              pressEffect="inkPressed"
              style={styles.action}
              onPress={() => closeAndRun(onPress)}
            >
              <Icon name={icon} size={20} color={isDestructive ? 'toastWarm' : 'onInk'} />
              <AppText kind="small" color={isDestructive ? 'toastWarm' : 'onInk'}>
                {label}
              </AppText>
            </Touchable>
          ))}
        </View>
      </View>
    </ModalLayer>
  );
}

/**
 * The minimum is applied last, so it wins if the maximum is smaller, as with a panel wider than
 * the screen.
 */
const clamp = (min: number, value: number, max: number) => Math.max(min, Math.min(value, max));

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
  action: { width: ACTION_WIDTH, height: ACTION_HEIGHT, alignItems: 'center', justifyContent: 'center', gap: space.xs },
});
