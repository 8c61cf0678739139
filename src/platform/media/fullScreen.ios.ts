import { allowScreenRotation } from '../device/screenRotation';
import { showAboveLayers } from '../view/layerModal';

/**
 * Call this when a video enters full screen, and the returned function when it leaves. On iPhones, the video then
 * covers all layers, and rotates only if the whole app may rotate.
 */
export function prepareForFullScreenVideo(): () => void {
  const lockPortrait = allowScreenRotation();
  let finish = () => {};
  void showAboveLayers(() => new Promise<void>((resolve) => (finish = resolve)));
  return () => {
    lockPortrait();
    finish();
  };
}
