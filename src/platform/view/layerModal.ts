import type { ModalProps } from 'react-native';
import type { StoreApi } from 'zustand/vanilla';

interface LayerState {
  open: boolean;
  /** Whether the screen under the layer is visible. */
  isScreenVisible: boolean;
  /**
   * Whether the layer occupies the slot, in which only one layer can be open. It stays there until it calls `leave`.
   */
  held: boolean;
  leave: () => void;
  /** The slot for a layer that opens from inside this one. */
  innerSlot: StoreApi<object | undefined>;
}

interface LayerModalProps extends Pick<ModalProps, 'visible' | 'onShow' | 'onDismiss'> {
  /** Call this when the user can't see the layer any more, after its closing animation. */
  onHidden: () => void;
}

/**
 * Returns the props that open and close a layer's `Modal`. This version does so at once; iPhones need
 * layerModal.ios.ts.
 */
export const useModalProps = ({ isScreenVisible, held, leave }: LayerState): LayerModalProps => ({
  visible: held && isScreenVisible,
  onHidden: leave,
});

/**
 * Opens a native screen, such as the album or the camera, above all layers. Returns its result once layers can open
 * again.
 */
export const showAboveLayers = <Answer>(show: () => Promise<Answer>): Promise<Answer> => show();
