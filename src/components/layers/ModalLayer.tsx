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

import { confirmDiscard, FormContainerContext, useUnsavedFormsTracker } from '../../hooks/formContainer';
import { useReducedMotion } from '../../hooks/useReducedMotion';
import { useScreenSize } from '../../hooks/useScreenSize';
import { registerLayer } from '../../platform/alerts/dialogValidity';
import { openKeyboardInLayer } from '../../platform/view/focusInput';
import { KeyboardAvoider } from '../../platform/view/KeyboardAvoider';
import { useModalProps } from '../../platform/view/layerModal';
import { hasNativeDriver } from '../../platform/view/nativeDriver';
import { getFocusHistory, RestoreFocus } from '../../platform/view/RestoreFocus';
import { useAllowFocus } from '../../platform/view/useAllowFocus';
import { useBrowserBack } from '../../services/navigation/browserBack';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useOptionalAuth } from '../../services/session/AuthContext';
import { colors, space } from '../tokens';
import { CropHost } from './CropHost';
import { DoubleTapShield, useDoubleTapGuard } from './DoubleTapShield';
import { CloseLayerContext, createLayerSlot, IsLayerClosingContext, LayerSlotContext, useLayerSlot } from './layerSlot';
import { ToastHost } from './ToastHost';

interface Props {
  visible: boolean;
  /**
   * Called when the user presses beside the layer, goes back, or presses a `CloseIconButton`. If unsaved input would be
   * lost, the user is asked first.
   */
  onClose: () => void;
  /** `sheet` slides up from the bottom, `card` appears in the middle, `cover` fills the screen. */
  kind: 'sheet' | 'card' | 'cover';
  /**
   * Closes a `card` when the user presses beside it. Set this only for cards without input. A `sheet` always closes
   * this way.
   */
  closesOnBackdropPress?: boolean;
  /**
   * Closes the layer without asking about unsaved input. Set it for a form that belongs to the page: its input is kept,
   * and the page asks before the user leaves.
   */
  keepsInput?: boolean;
  /** Name of the layer for screen readers, usually its title. */
  label?: string;
  /** Called when the layer has completely disappeared. Only then can a phone open its album or camera. */
  onClosed?: () => void;
  children: React.ReactNode;
}

/**
 * Shows content above a screen: the base of all sheets, dialogs and viewers. The layer is hidden while another screen
 * is shown. It is also hidden after the session has expired, until the same user signs in again. If another user signs
 * in, the layer closes.
 *
 * An iPhone shows only one modal at a time, unless the second modal is rendered inside the first. So if a sheet opens
 * another sheet, render the second sheet among the children of the first. If they are siblings, the second sheet only
 * appears after the first has closed.
 */
export function ModalLayer({
  visible,
  onClose,
  kind,
  closesOnBackdropPress,
  keepsInput,
  label,
  onClosed,
  children,
}: Props) {
  const isScreenVisible = useIsScreenVisible();
  const belongsToUser = useBelongsToUser(visible, onClose);
  const open = visible && isScreenVisible && belongsToUser;
  const { container, unsaved } = useUnsavedFormsTracker();
  const around = use(FormContainerContext);
  const close = () => {
    if (!unsaved) return onClose();
    void confirmDiscard(unsaved).then((isAgreed) => {
      if (!isAgreed) return;
      onClose();
      container.reset();
    });
  };
  const { hasSlot, leave } = useLayerSlot(open);
  const [innerSlot] = useState(createLayerSlot);
  const { onHidden, ...shown } = useModalProps({ open, isScreenVisible, hasSlot, leave, innerSlot });
  const { height } = useScreenSize();
  const reduced = useReducedMotion();
  const [progress] = useState(() => new Animated.Value(0));
  const [ownHeight, setOwnHeight] = useState(height);
  // Keep showing the old content during the closing animation: callers often clear the content when they close the
  // layer.
  const [content, setContent] = useState(children);
  if (visible && content !== children) setContent(children);
  useBrowserBack(hasSlot && open, close);
  useDoubleTapGuard(hasSlot ? open : undefined);
  const view = useRef<ViewInstance>(null);
  const opener = useRef<unknown>(undefined);
  useEffect(() => {
    if (open) opener.current = getFocusHistory();
  }, [open]);

  useEffect(() => (open ? registerLayer() : undefined), [open]);

  const endNow = useEffectEvent(onHidden);
  useEffect(() => {
    if (!hasSlot) return undefined;
    const move = Animated.timing(progress, { ...OPEN_CLOSE_ANIMATION, toValue: open ? 1 : 0 });
    move.start(({ finished }) => finished && (open ? openKeyboardInLayer(view.current) : endNow()));
    return () => move.stop();
  }, [hasSlot, open, progress]);
  // Hide the layer at once when another screen opens: not even its closing animation may cover that screen.
  useEffect(() => {
    if (isScreenVisible) return;
    progress.setValue(0);
    endNow();
  }, [isScreenVisible, progress]);

  const notifyClosed = useEffectEvent(() => onClosed?.());
  useEffect(() => (hasSlot ? () => notifyClosed() : undefined), [hasSlot]);

  const slideDistance = { sheet: ownHeight, card: space.s, cover: 0 }[kind];
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [reduced ? 0 : slideDistance, 0] });
  const fades = reduced || kind !== 'sheet';
  return (
    <Modal
      {...shown}
      transparent
      statusBarTranslucent
      animationType="none"
      aria-label={label}
      supportedOrientations={ORIENTATIONS}
      onRequestClose={close}
    >
      <LayerSlotContext value={innerSlot}>
        <Animated.View style={[StyleSheet.absoluteFill, kind !== 'cover' && styles.scrim, { opacity: progress }]} />
        <KeyboardAvoider hasBottomInset={kind === 'sheet'} style={[styles.container, styles[kind]]}>
          {kind === 'sheet' && <Backdrop style={styles.backdrop} onPress={close} />}
          {closesOnBackdropPress && <Backdrop style={StyleSheet.absoluteFill} onPress={close} />}
          <LayerContent
            view={view}
            open={open}
            pointerEvents={closesOnBackdropPress ? 'box-none' : 'auto'}
            style={[
              styles.content,
              kind === 'cover' && styles.container,
              kind === 'card' && styles.wide,
              fades && { opacity: progress },
              { transform: [{ translateY }] },
            ]}
            onLayout={({ nativeEvent }) => setOwnHeight(nativeEvent.layout.height)}
          >
            <FormContainerContext value={(keepsInput && around) || container}>
              <CloseLayerContext value={close}>{content}</CloseLayerContext>
            </FormContainerContext>
          </LayerContent>
        </KeyboardAvoider>
        <CropHost />
        <ToastHost />
        <DoubleTapShield />
        <RestoreFocus to={opener} />
      </LayerSlotContext>
    </Modal>
  );
}

/** An iPhone rotates a modal only if the modal allows these orientations, and if the screen below can rotate. */
const ORIENTATIONS: ModalProps['supportedOrientations'] = ['portrait', 'landscape'];

const OPEN_CLOSE_ANIMATION = {
  duration: 280,
  easing: Easing.bezier(0.2, 0.8, 0.2, 1),
  useNativeDriver: hasNativeDriver,
};

interface ContentProps extends React.ComponentProps<typeof Animated.View> {
  view: React.RefObject<ViewInstance | null>;
  open: boolean;
  /** `box-none` lets touches beside the content reach the backdrop. */
  pointerEvents: 'auto' | 'box-none';
  children: React.ReactNode;
}

/** Ignores touches and keys during the closing animation. */
function LayerContent({ view, open, pointerEvents, children, ...props }: ContentProps) {
  useAllowFocus(view, open);
  return (
    <Animated.View ref={view} pointerEvents={open ? pointerEvents : 'none'} {...props}>
      <IsLayerClosingContext value={!open}>{children}</IsLayerClosingContext>
    </Animated.View>
  );
}

interface BackdropProps {
  style: StyleProp<ViewStyle>;
  onPress: () => void;
}

/**
 * Area beside a layer, which closes the layer when it is touched. Screen readers and keyboards can't reach it: they
 * have the close button, and a focusable backdrop would take the focus from the layer.
 */
export const Backdrop = ({ style, onPress }: BackdropProps) => (
  <View aria-hidden style={style} onStartShouldSetResponder={() => true} onResponderRelease={onPress} />
);

/**
 * Returns whether the signed-in user may see the layer: only the user who opened it, or who was the first to sign in
 * while it was open. Closes the layer when another user signs in.
 */
function useBelongsToUser(visible: boolean, onClose: () => void): boolean {
  const { userKey = null } = useOptionalAuth() ?? {};
  const [owner, setOwner] = useState<string | null>(null);
  const next = visible ? (owner ?? userKey) : null;
  if (next !== owner) setOwner(next);
  const belongsToOtherUser = next !== null && userKey !== null && userKey !== next;
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (belongsToOtherUser) close();
  }, [belongsToOtherUser]);
  return next === userKey;
}

const styles = StyleSheet.create({
  scrim: { backgroundColor: colors.scrim },
  container: { flex: 1 },
  sheet: {},
  card: { alignItems: 'center', justifyContent: 'center', paddingHorizontal: space.xl },
  cover: {},
  backdrop: { flex: 1 },
  content: { flexShrink: 1 },
  wide: { width: '100%', alignItems: 'center', paddingVertical: space.xl },
});
