import { use, useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  Animated,
  Easing,
  Modal,
  StyleSheet,
  View,
  type ModalProps,
  type StyleProp,
  type ViewInstance,
  type ViewStyle,
} from 'react-native';

import { confirmDiscard, FormContainerContext, useFormContainer } from '../../hooks/formContainer';
import { useReducedMotion } from '../../hooks/useReducedMotion';
import { useScreenSize } from '../../hooks/useScreenSize';
import { registerLayer } from '../../platform/alerts/dialogValidity';
import { AboveKeyboard } from '../../platform/view/AboveKeyboard';
import { useAskBeforeUnload } from '../../platform/view/askBeforeUnload';
import { goOnTyping } from '../../platform/view/beginTyping';
import { focused, FocusReturn } from '../../platform/view/FocusReturn';
import { useLayerWindow } from '../../platform/view/layerWindow';
import { hasNativeDriver } from '../../platform/view/nativeDriver';
import { useReach } from '../../platform/view/reach';
import { useBackStep } from '../../services/navigation/backSteps';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useOptionalAuth } from '../../services/session/AuthContext';
import { colors, space } from '../tokens';
import { CropHost } from './CropHost';
import { CloseContext, LeavingContext, newPlace, PlaceContext, usePlace } from './place';
import { SecondTapShield, useSecondTapGuard } from './SecondTap';
import { ToastHost } from './ToastHost';

interface Props {
  visible: boolean;
  /**
   * By a touch beside it, the system's back, or a `CloseButton` in it. Where people would lose what they have filled in,
   * they are asked before.
   */
  onClose: () => void;
  /** `sheet` rises from the lower edge, `card` stands in the middle, `cover` takes the whole screen. */
  kind: 'sheet' | 'card' | 'cover';
  /** For a card in which nothing is filled in: a touch beside it puts it away, as it does a sheet. */
  closesBeside?: boolean;
  /**
   * What is filled in stays when it closes, and goes with the page around: nothing is asked before that is left. For a form
   * whose hook stands in that page.
   */
  keeps?: boolean;
  /** What it is called by those who hear the screen: its title. */
  label?: string;
  /** Nothing of it is left on the screen: from now on the phone can show its album or camera. */
  onGone?: () => void;
  children: React.ReactNode;
}

/**
 * What every sheet, dialog and viewer stands on. It is drawn only while its screen is in front. When somebody's session
 * ends it hides, and is there again once they have signed in; for anybody else it closes.
 *
 * An iPhone shows one layer at a time, unless the next one opens from within it. So what a sheet opens is written
 * among the sheet's own children; of two that stand side by side, the second comes when the first has gone.
 */
export function Layer({ visible, onClose, kind, closesBeside, keeps, label, onGone, children }: Props) {
  const isScreenVisible = useIsScreenVisible();
  const isOwners = useOwner(visible, onClose);
  const open = visible && isScreenVisible && isOwners;
  const { frame, loss } = useFormContainer();
  const around = use(FormContainerContext);
  const close = () => {
    if (!loss) return onClose();
    void confirmDiscard(loss).then((isAgreed) => {
      if (!isAgreed) return;
      onClose();
      frame.restart();
    });
  };
  useAskBeforeUnload(open && loss !== undefined);
  const { held, leave } = usePlace(open);
  const [place] = useState(newPlace);
  const { end, ...shown } = useLayerWindow({ open, inFront: isScreenVisible, held, leave, inner: place });
  const { height } = useScreenSize();
  const reduced = useReducedMotion();
  const [progress] = useState(() => new Animated.Value(0));
  const [ownHeight, setOwnHeight] = useState(height);
  // Callers drop what a layer is about when they close it: on its way out it stays as it was.
  const [content, setContent] = useState(children);
  if (visible && content !== children) setContent(children);
  useBackStep(held && open, close);
  useSecondTapGuard(held ? open : undefined);
  const view = useRef<ViewInstance>(null);
  const opener = useRef<unknown>(undefined);
  useEffect(() => {
    if (open) opener.current = focused();
  }, [open]);

  useEffect(() => (open ? registerLayer() : undefined), [open]);

  const endNow = useEffectEvent(end);
  useEffect(() => {
    if (!held) return undefined;
    const move = Animated.timing(progress, { ...MOVE, toValue: open ? 1 : 0 });
    move.start(({ finished }) => finished && (open ? goOnTyping(view.current) : endNow()));
    return () => move.stop();
  }, [held, open, progress]);
  // Another screen has come: nothing may lie over it, not even on its way out.
  useEffect(() => {
    if (isScreenVisible) return;
    progress.setValue(0);
    endNow();
  }, [isScreenVisible, progress]);

  const tellGone = useEffectEvent(() => onGone?.());
  useEffect(() => (held ? () => tellGone() : undefined), [held]);

  const way = { sheet: ownHeight, card: space.s, cover: 0 }[kind];
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [reduced ? 0 : way, 0] });
  const fades = reduced || kind !== 'sheet';
  return (
    <Modal
      {...shown}
      transparent
      statusBarTranslucent
      animationType="none"
      aria-label={label}
      supportedOrientations={WAYS}
      onRequestClose={close}
    >
      <PlaceContext value={place}>
        <Animated.View style={[StyleSheet.absoluteFill, kind !== 'cover' && styles.scrim, { opacity: progress }]} />
        <AboveKeyboard clearsBar={kind === 'sheet'} style={[styles.room, styles[kind]]}>
          {kind === 'sheet' && <Beside style={styles.beside} onPress={close} />}
          {closesBeside && <Beside style={StyleSheet.absoluteFill} onPress={close} />}
          <Content
            view={view}
            open={open}
            touches={closesBeside ? 'box-none' : 'auto'}
            style={[
              styles.content,
              kind === 'cover' && styles.room,
              kind === 'card' && styles.wide,
              fades && { opacity: progress },
              { transform: [{ translateY }] },
            ]}
            onLayout={({ nativeEvent }) => setOwnHeight(nativeEvent.layout.height)}
          >
            <FormContainerContext value={(keeps && around) || frame}>
              <CloseContext value={close}>{content}</CloseContext>
            </FormContainerContext>
          </Content>
        </AboveKeyboard>
        <CropHost />
        <ToastHost />
        <SecondTapShield />
        <FocusReturn to={opener} />
      </PlaceContext>
    </Modal>
  );
}

/** An iPhone turns a layer only when it says so; the screen around it decides whether it may. */
const WAYS: ModalProps['supportedOrientations'] = ['portrait', 'landscape'];

const MOVE = { duration: 280, easing: Easing.bezier(0.2, 0.8, 0.2, 1), useNativeDriver: hasNativeDriver };

interface ContentProps extends React.ComponentProps<typeof Animated.View> {
  view: React.RefObject<ViewInstance | null>;
  open: boolean;
  /** `box-none` where what it leaves free lies beside the layer. */
  touches: 'auto' | 'box-none';
  children: React.ReactNode;
}

/** On its way out it takes neither touches nor keys. */
function Content({ view, open, touches, children, ...props }: ContentProps) {
  useReach(view, open);
  return (
    <Animated.View ref={view} pointerEvents={open ? touches : 'none'} {...props}>
      <LeavingContext value={!open}>{children}</LeavingContext>
    </Animated.View>
  );
}

interface BesideProps {
  style: StyleProp<ViewStyle>;
  onPress: () => void;
}

/**
 * What a layer leaves free; a touch there puts it away. For fingers alone: others have the layer's own button, or the key
 * that goes back. It is no button itself, which would take the focus from the layer.
 */
export const Beside = ({ style, onPress }: BesideProps) => (
  <View aria-hidden style={style} onStartShouldSetResponder={() => true} onResponderRelease={onPress} />
);

/**
 * Whether the signed-in person is who opened the layer, or who signed in while it was open. It closes for whoever takes
 * their place.
 */
function useOwner(visible: boolean, onClose: () => void): boolean {
  const { userKey = null } = useOptionalAuth() ?? {};
  const [owner, setOwner] = useState<string | null>(null);
  const next = visible ? (owner ?? userKey) : null;
  if (next !== owner) setOwner(next);
  const isAnothers = next !== null && userKey !== null && userKey !== next;
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (isAnothers) close();
  }, [isAnothers]);
  return next === userKey;
}

const styles = StyleSheet.create({
  scrim: { backgroundColor: colors.scrim },
  room: { flex: 1 },
  sheet: {},
  card: { alignItems: 'center', justifyContent: 'center', paddingHorizontal: space.xl },
  cover: {},
  beside: { flex: 1 },
  content: { flexShrink: 1 },
  wide: { width: '100%', alignItems: 'center', paddingVertical: space.xl },
});
