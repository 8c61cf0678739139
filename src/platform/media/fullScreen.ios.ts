import { letScreenTurn } from '../device/screenTurning';
import { overLayers } from '../view/layerWindow';

/** An iPhone shows a film in full screen over the layer that it lies in, and turns it only where the app may turn, too. */
export function beginFullScreen(): () => void {
  const keepUpright = letScreenTurn();
  let leave = () => {};
  void overLayers(() => new Promise<void>((resolve) => (leave = resolve)));
  return () => {
    keepUpright();
    leave();
  };
}
