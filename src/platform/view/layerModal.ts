import type { ModalProps } from 'react-native';
import type { StoreApi } from 'zustand/vanilla';

interface LayerState {
  open: boolean;
  /** Whether the screen under the layer is visible. */
  isScreenVisible: boolean;
  /**
   * Whether this layer holds the slot (see `useLayerSlot`). Only one layer at a time can open in a slot, and keeps it
   * until it calls `leave`.
   */
  hasSlot: boolean;
  leave: () => void;
  /** Slot for the layers that are opened from inside this one. */
  innerSlot: StoreApi<object | undefined>;
}

interface LayerModalProps extends Pick<ModalProps, 'visible' | 'onShow' | 'onDismiss'> {
  /** Call this when the user can't see the layer any more, after its closing animation. */
  onHidden: () => void;
}

/**
 * Returns the props that open and close a layer's `Modal` at once. On iPhones, layers must wait for each other: see
 * layerModal.ios.ts.
 */
export const useModalProps = ({ isScreenVisible, hasSlot, leave }: LayerState): LayerModalProps => ({
  visible: hasSlot && isScreenVisible,
  onHidden: leave,
});

/**
 * Opens a native screen, such as the album or the camera, above all layers. Returns its result once layers can open
 * again.
 */
export const showAboveLayers = <Answer>(show: () => Promise<Answer>): Promise<Answer> => show();
