import { useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View, type GestureResponderEvent, type ViewStyle } from 'react-native';

import { hasNativeDriver } from '../../platform/view/nativeDriver';
import { AppText } from '../base/AppText';
import { secondaryClick } from '../base/secondaryClick';
import { Touchable, type TouchableProps } from '../base/Touchable';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { ChoiceSheet } from '../layers/ChoiceSheet';
import { colors, space, type Color } from '../tokens';

interface SwipeAction {
  label: string;
  icon: GlyphName;
  tone?: keyof typeof TONES;
  onPress: () => void;
}

const TONES = {
  ink: ['ink', 'onInk'],
  danger: ['danger', 'onAccent'],
  lit: ['lit', 'text'],
} satisfies Record<string, [ground: Color, words: Color]>;

/** What the row inside has to take, so that people who can't swipe get the same. */
type Hold = Pick<TouchableProps, 'onLongPress' | 'accessibilityActions' | 'onAccessibilityAction'>;

interface Props {
  /** Whose row it is, over the choices of a long press. */
  title: string;
  /** Come from the left when the row is drawn to the right. */
  left?: SwipeAction[];
  right?: SwipeAction[];
  children: (hold: Hold) => React.ReactNode;
}

/** A press holds still within this; a finger that has gone further sideways than up or down swipes. */
const TAP_ROOM = 8;
const ACTION_WIDTH = 75;

/** Only one row of the app stands open. */
let closeOpenRow: (() => void) | undefined;

/** A row with more behind it: drawn aside it shows its actions, held or clicked with the other button it lists them. */
export function SwipeRow({ title, left = [], right = [], children }: Props) {
  const [shift] = useState(() => new Animated.Value(0));
  const [side, setSide] = useState<'left' | 'right'>();
  const [choosing, setChoosing] = useState(false);
  const start = useRef({ x: 0, y: 0 });
  /** Where the row rests, or where the finger holds it. */
  const place = useRef({ rest: 0, now: 0 });

  const moveTo = (rest: number) => {
    place.current = { rest, now: rest };
    Animated.spring(shift, { toValue: rest, bounciness: 0, speed: 20, useNativeDriver: hasNativeDriver }).start();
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

  const isSwipe = ({ nativeEvent }: GestureResponderEvent) => {
    const byX = Math.abs(nativeEvent.pageX - start.current.x);
    return byX > TAP_ROOM && byX > 2 * Math.abs(nativeEvent.pageY - start.current.y);
  };
  const follow = ({ nativeEvent }: GestureResponderEvent) => {
    const wanted = place.current.rest + nativeEvent.pageX - start.current.x;
    const now = Math.min(left.length * ACTION_WIDTH, Math.max(-right.length * ACTION_WIDTH, wanted));
    place.current.now = now;
    shift.setValue(now);
    setSide(now > 0 ? 'left' : now < 0 ? 'right' : undefined);
  };
  const letGo = () => {
    const { now, rest } = place.current;
    const actions = now > 0 ? left : right;
    // A tenth of the way is enough to open it, and to close it again.
    const opens = Math.abs(now) > actions.length * ACTION_WIDTH * (rest === 0 ? 0.1 : 0.9);
    if (!opens) return close();
    if (closeOpenRow !== close) closeOpenRow?.();
    closeOpenRow = close;
    moveTo(Math.sign(now) * actions.length * ACTION_WIDTH);
  };

  const actions = [...left, ...right];
  const choose = () => {
    close();
    setChoosing(true);
  };
  const hold: Hold = {
    onLongPress: choose,
    accessibilityActions: actions.map(({ label }) => ({ name: label, label })),
    onAccessibilityAction: ({ nativeEvent }) =>
      actions.find(({ label }) => label === nativeEvent.actionName)?.onPress(),
  };
  return (
    <View
      style={styles.row}
      {...secondaryClick(choose)}
      // Browsers let a click follow the touch: it would close the sheet that has come up under the finger.
      onTouchEnd={(event) => choosing && event.preventDefault()}
      // Only takes note of the press; the row inside, or an action, has it.
      onStartShouldSetResponderCapture={({ nativeEvent }) => {
        start.current = { x: nativeEvent.pageX, y: nativeEvent.pageY };
        if (closeOpenRow !== close) closeOpenRow?.();
        return false;
      }}
    >
      {side && (
        <View style={[styles.actions, side === 'left' ? styles.left : styles.right]}>
          {(side === 'left' ? left : right).map((action) => (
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
        style={[styles.content, { transform: [{ translateX: shift }] }]}
        onMoveShouldSetResponderCapture={isSwipe}
        onResponderMove={follow}
        onResponderRelease={letGo}
        onResponderTerminate={letGo}
        onResponderTerminationRequest={() => false}
      >
        {children(hold)}
      </Animated.View>
      {choosing && (
        <ChoiceSheet
          visible
          title={title}
          choices={actions.map(({ label, tone, onPress }) => ({ label, danger: tone === 'danger', onPress }))}
          onClose={() => setChoosing(false)}
        />
      )}
    </View>
  );
}

function Action({ label, icon, tone = 'ink', onPress }: SwipeAction) {
  const [ground, words] = TONES[tone];
  return (
    <Touchable
      accessibilityLabel={label}
      style={[styles.action, { backgroundColor: colors[ground] }]}
      onPress={onPress}
    >
      <Icon name={icon} size={22} color={words} />
      <AppText kind="small" strong color={words} numberOfLines={1}>
        {label}
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { overflow: 'hidden' },
  // Browsers leave the sideways movement to the row.
  content: { touchAction: 'pan-y', backgroundColor: colors.card } as ViewStyle,
  actions: { position: 'absolute', top: 0, bottom: 0, flexDirection: 'row' },
  left: { left: 0 },
  right: { right: 0 },
  action: { width: ACTION_WIDTH, alignItems: 'center', justifyContent: 'center', gap: space.xs },
});
