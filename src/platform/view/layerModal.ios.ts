// Opens and closes layers one after another on iPhones.
//
// iOS shows each modal from the one below it, which can only show one. It refuses a second one, also while the first is
// still closing. If a modal is closed while another one is above it, iOS closes only the upper one: the lower one stays,
// invisible, and blocks all touches. iOS reports neither of these errors.
import { useEffect, useEffectEvent, useState } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

import { onTouch } from './lastTouch';
import type * as onOtherPlatforms from './layerModal';

/** If iOS hasn't reported that a modal has opened or closed by this time, it has ignored the request. */
const MODAL_EVENT_TIMEOUT_MS = 1000;
/** React's last change reaches iOS within this time. */
const RETRY_DELAY_MS = 100;
/** The album and the camera need this time to close. iOS doesn't report when they have. */
const PICKER_CLOSING_MS = 600;

/**
 * The album, the camera or the full-screen video that covers all layers now. If there are several, the one that was
 * opened last.
 */
const nativeScreen = createStore<object | undefined>(() => undefined);

type Stage =
  | 'asked'
  /** iOS has ignored the request: hide the modal for a moment, then show it again. */
  | 'refused'
  | 'there'
  | 'going';

export const useModalProps: typeof onOtherPlatforms.useModalProps = ({ open, held, leave, innerSlot }) => {
  const [stage, setStage] = useState<Stage>('asked');
  const [isHidden, setHidden] = useState(false);
  const hasLayerAbove = useStore(innerSlot) !== undefined;
  const isCovered = useStore(nativeScreen) !== undefined || hasLayerAbove;

  if (isHidden && open) setHidden(false);
  // Another layer has opened from this one, so this one must be visible.
  if (stage === 'asked' && hasLayerAbove) setStage('there');
  if (stage !== 'going' && held && isHidden && !isCovered) setStage('going');

  const finishClosing = () => {
    setStage('asked');
    leave();
  };
  const handleTimeout = useEffectEvent(() => {
    if (stage === 'going') finishClosing();
    else setStage(stage === 'asked' ? 'refused' : 'asked');
  });
  useEffect(() => {
    if (!held || stage === 'there') return undefined;
    const timer = setTimeout(() => handleTimeout(), stage === 'refused' ? RETRY_DELAY_MS : MODAL_EVENT_TIMEOUT_MS);
    return () => clearTimeout(timer);
  }, [held, stage]);

  return {
    visible: held && (stage === 'asked' || stage === 'there'),
    onShow: () => setStage((now) => (now === 'asked' ? 'there' : now)),
    onDismiss: () => stage === 'going' && finishClosing(),
    onHidden: () => setHidden(true),
  };
};

export const showAboveLayers: typeof onOtherPlatforms.showAboveLayers = async (show) => {
  const thisScreen = {};
  const isOpen = () => nativeScreen.getState() === thisScreen;
  const leave = () => isOpen() && nativeScreen.setState(undefined, true);
  nativeScreen.setState(thisScreen, true);
  // The album may close long before the picked file has come from iCloud. A touch on the app shows that it has closed.
  const stopListening = onTouch(leave);
  try {
    return await show();
  } finally {
    if (isOpen()) await new Promise((resolve) => setTimeout(resolve, PICKER_CLOSING_MS));
    stopListening();
    leave();
  }
};
