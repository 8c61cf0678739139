// An iPhone has each layer shown by what lies below it, which can show only one. It refuses a second one, also while the
// first still goes. Told to take away a layer that has something over it, it takes only that: the layer itself stays, unseen,
// and no touch reaches the app any more. It tells of neither. So each waits for the other here.
import { useEffect, useEffectEvent, useState } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

import { onTouch } from './lastTouch';
import type * as anywhere from './layerWindow';

/** After so long without a word, the phone hasn't done what it was asked for. */
const SILENCE_MS = 1000;
/** Until React's last change has reached the phone. */
const MOMENT_MS = 100;
/** As long as the phone's album and camera take to go, which they tell nobody. */
const CLOSING_MS = 600;

/** Or the camera, over all layers: the one that was opened last. */
const openAlbum = createStore<object | undefined>(() => undefined);

type Stage =
  | 'asked'
  /** It is taken back, to be asked for once more. */
  | 'refused'
  | 'there'
  | 'going';

export const useLayerWindow: typeof anywhere.useLayerWindow = ({ open, held, leave, inner }) => {
  const [stage, setStage] = useState<Stage>('asked');
  const [isUnseen, setUnseen] = useState(false);
  const isUnderLayer = useStore(inner) !== undefined;
  const isCovered = useStore(openAlbum) !== undefined || isUnderLayer;

  if (isUnseen && open) setUnseen(false);
  // What has opened from it shows that it is there.
  if (stage === 'asked' && isUnderLayer) setStage('there');
  if (stage !== 'going' && held && isUnseen && !isCovered) setStage('going');

  const gone = () => {
    setStage('asked');
    leave();
  };
  const goOn = useEffectEvent(() => {
    if (stage === 'going') gone();
    else setStage(stage === 'asked' ? 'refused' : 'asked');
  });
  useEffect(() => {
    if (!held || stage === 'there') return undefined;
    const timer = setTimeout(() => goOn(), stage === 'refused' ? MOMENT_MS : SILENCE_MS);
    return () => clearTimeout(timer);
  }, [held, stage]);

  return {
    visible: held && (stage === 'asked' || stage === 'there'),
    onShow: () => setStage((now) => (now === 'asked' ? 'there' : now)),
    onDismiss: () => stage === 'going' && gone(),
    end: () => setUnseen(true),
  };
};

export const overLayers: typeof anywhere.overLayers = async (show) => {
  const album = {};
  const isOpen = () => openAlbum.getState() === album;
  const leave = () => isOpen() && openAlbum.setState(undefined, true);
  openAlbum.setState(album, true);
  // It may go long before what was chosen there has come from iCloud. Then people can touch the app again.
  const stopListening = onTouch(leave);
  try {
    return await show();
  } finally {
    if (isOpen()) await new Promise((resolve) => setTimeout(resolve, CLOSING_MS));
    stopListening();
    leave();
  }
};
