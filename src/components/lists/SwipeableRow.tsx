import { useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View, type GestureResponderEvent, type ViewStyle } from 'react-native';

import { hasNativeDriver } from '../../platform/view/nativeDriver';
import { AppText } from '../base/AppText';
import { getContextMenuHandlers } from '../base/getContextMenuHandlers';
import { Touchable, type TouchableProps } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import { ActionSheet } from '../layers/ActionSheet';
import { colors, space, type Color } from '../tokens';

interface SwipeAction {
  label: string;
  icon: IconName;
  tone?: keyof typeof TONES;
  onPress: () => void;
}

const TONES = {
  ink: ['ink', 'onInk'],
  danger: ['danger', 'onAccent'],
  lit: ['lit', 'text'],
} satisfies Record<string, [background: Color, textColor: Color]>;

/** Props for the content of the row. They offer the same actions to users who can't swipe. */
type ActionProps = Pick<TouchableProps, 'onLongPress' | 'accessibilityActions' | 'onAccessibilityAction'>;

interface Props {
  /** Title of the sheet that a long press opens, such as the name of the conversation. */
  title: string;
  /** Shown on the left when the user swipes the row to the right. */
  leftActions?: SwipeAction[];
  rightActions?: SwipeAction[];
  children: (hold: ActionProps) => React.ReactNode;
}

/** A touch that moves less than this is a press. If it moves further, and mostly sideways, it is a swipe. */
const MAX_PRESS_MOVEMENT = 8;
const ACTION_WIDTH = 75;

/** Closes the row that is currently open: only one row in the whole app may be open. */
let closeOpenRow: (() => void) | undefined;

/**
 * A row with actions behind it, which appear when the user swipes it. A long press or a right-click shows them in a
 * sheet.
 */
export function SwipeableRow({ title, leftActions = [], rightActions = [], children }: Props) {
  const [offset] = useState(() => new Animated.Value(0));
  const [side, setSide] = useState<'left' | 'right'>();
  const [isSheetOpen, setSheetOpen] = useState(false);
  const start = useRef({ x: 0, y: 0 });
  /** Horizontal position: `rest` is where the row stays, and `now` follows the finger. */
  const position = useRef({ rest: 0, now: 0 });

  const moveTo = (rest: number) => {
    position.current = { rest, now: rest };
    Animated.spring(offset, { toValue: rest, bounciness: 0, speed: 20, useNativeDriver: hasNativeDriver }).start();
  };
  const [close] = useState(() => () => {
    moveTo(0);
    setSide(undefined);
  });
  useEffect(
    () => () => {
      if (closeOpenRow === close) closeOpenRow = undefined;
    },
    [close],
  );

  const isHorizontalSwipe = ({ nativeEvent }: GestureResponderEvent) => {
    const byX = Math.abs(nativeEvent.pageX - start.current.x);
    return byX > MAX_PRESS_MOVEMENT && byX > 2 * Math.abs(nativeEvent.pageY - start.current.y);
  };
  const moveWithFinger = ({ nativeEvent }: GestureResponderEvent) => {
    const unlimited = position.current.rest + nativeEvent.pageX - start.current.x;
    const now = Math.min(leftActions.length * ACTION_WIDTH, Math.max(-rightActions.length * ACTION_WIDTH, unlimited));
    position.current.now = now;
    offset.setValue(now);
    setSide(now > 0 ? 'left' : now < 0 ? 'right' : undefined);
  };
  const endSwipe = () => {
    const { now, rest } = position.current;
    const actions = now > 0 ? leftActions : rightActions;
    // The row opens or closes once the user has moved it a tenth of the way.
    const opens = Math.abs(now) > actions.length * ACTION_WIDTH * (rest === 0 ? 0.1 : 0.9);
    if (!opens) return close();
    if (closeOpenRow !== close) closeOpenRow?.();
    closeOpenRow = close;
    moveTo(Math.sign(now) * actions.length * ACTION_WIDTH);
  };

  const actions = [...leftActions, ...rightActions];
  const openActionSheet = () => {
    close();
    setSheetOpen(true);
  };
  const actionProps: ActionProps = {
    onLongPress: openActionSheet,
    accessibilityActions: actions.map(({ label }) => ({ name: label, label })),
    onAccessibilityAction: ({ nativeEvent }) =>
      actions.find(({ label }) => label === nativeEvent.actionName)?.onPress(),
  };
  return (
    <>
      <View
        style={styles.row}
        {...getContextMenuHandlers(openActionSheet)}
        // Browsers send a click after the touch, which would close the sheet that has just opened under the finger.
        onTouchEnd={(event) => isSheetOpen && event.preventDefault()}
        // Remember where the touch starts, and close another row that is still open. `false` leaves the press to the
        // content of this row.
        onStartShouldSetResponderCapture={({ nativeEvent }) => {
          start.current = { x: nativeEvent.pageX, y: nativeEvent.pageY };
          if (closeOpenRow !== close) closeOpenRow?.();
          return false;
        }}
      >
        {side && (
          <View style={[styles.actions, side === 'left' ? styles.left : styles.right]}>
            {(side === 'left' ? leftActions : rightActions).map((action) => (
              <Action
                key={action.label}
                {...action}
                onPress={() => {
                  close();
                  action.onPress();
                }}
              />
            ))}
          </View>
        )}
        <Animated.View
          style={[styles.content, { transform: [{ translateX: offset }] }]}
          onMoveShouldSetResponderCapture={isHorizontalSwipe}
          onResponderMove={moveWithFinger}
          onResponderRelease={endSwipe}
          onResponderTerminate={endSwipe}
          onResponderTerminationRequest={() => false}
        >
          {children(actionProps)}
        </Animated.View>
      </View>
      {/* Outside of the row: in browsers, React passes touches in the sheet on to its parents. */}
      {isSheetOpen && (
        <ActionSheet
          visible
          title={title}
          actions={actions.map(({ label, tone, onPress }) => ({ label, isDestructive: tone === 'danger', onPress }))}
          onClose={() => setSheetOpen(false)}
        />
      )}
    </>
  );
}

function Action({ label, icon, tone = 'ink', onPress }: SwipeAction) {
  const [background, textColor] = TONES[tone];
  return (
    <Touchable
      accessibilityLabel={label}
      style={[styles.action, { backgroundColor: colors[background] }]}
      onPress={onPress}
    >
      <Icon name={icon} size={22} color={textColor} />
      <AppText kind="small" strong color={textColor} numberOfLines={1}>
        {label}
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { overflow: 'hidden' },
  // Lets the browser handle only vertical movement. This row handles horizontal movement.
  content: { touchAction: 'pan-y', backgroundColor: colors.card } as ViewStyle,
  actions: { position: 'absolute', top: 0, bottom: 0, flexDirection: 'row' },
  left: { left: 0 },
  right: { right: 0 },
  action: { width: ACTION_WIDTH, alignItems: 'center', justifyContent: 'center', gap: space.xs },
});
