import type { ModalProps } from 'react-native';
import type { StoreApi } from 'zustand/vanilla';

interface Stay {
  /** Whether people should see it. */
  open: boolean;
  /** Whether the screen that it lies over is in front. */
  inFront: boolean;
  /** It has the place where one layer can lie, until it calls `leave`. */
  held: boolean;
  leave: () => void;
  /** The place for those that open from it. */
  inner: StoreApi<object | undefined>;
}

interface LayerWindow extends Pick<ModalProps, 'visible' | 'onShow' | 'onDismiss'> {
  /** People see nothing of it any more. */
  end: () => void;
}

/** When the phone puts a layer on its screen, and takes it off: at once, but for iPhones. */
export const useLayerWindow = ({ inFront: isScreenVisible, held, leave }: Stay): LayerWindow => ({
  visible: held && isScreenVisible,
  end: leave,
});

/** Opens the phone's own album or camera over the app, and waits for what comes of it, until layers can open again. */
export const overLayers = <Answer>(show: () => Promise<Answer>): Promise<Answer> => show();
