// Opens and closes layers one after another on iPhones. On iOS, each modal can show only one other modal above itself.
// While that modal is open or still closing, iOS ignores a request to show a second one. If the app closes a modal that
// has another modal above it, iOS closes only the upper modal. The lower modal stays: it is invisible, and blocks all
// touches. iOS reports neither of these errors.
import { useEffect, useEffectEvent, useState } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

import { onTouch } from './lastTouch';
import type * as onOtherPlatforms from './layerModal';

/** If iOS hasn't reported that a modal has opened or closed by this time, it has ignored the request. */
const MODAL_EVENT_TIMEOUT_MS = 1000;
/** How long a modal stays hidden before the app asks iOS again to show it. By then, iOS has processed the hiding. */
const RETRY_DELAY_MS = 100;
/** The album and the camera need this time to close. iOS doesn't report when they are closed. */
const PICKER_CLOSING_MS = 600;

/**
 * The album, the camera or the full-screen video that covers all layers now. If there are several, the one that was
 * opened last.
 */
const nativeScreen = createStore<object | undefined>(() => undefined);

/**
 * - `asked`: the app has asked iOS to show the modal
 * - `refused`: iOS has ignored this. The app hides the modal for a moment, and then asks again
 * - `there`: the modal is visible
 * - `going`: the app has asked iOS to close the modal
 */
type Stage = 'asked' | 'refused' | 'there' | 'going';

export const useModalProps: typeof onOtherPlatforms.useModalProps = ({ open, hasSlot, leave, innerSlot }) => {
  const [stage, setStage] = useState<Stage>('asked');
  const [isHidden, setHidden] = useState(false);
  const hasLayerAbove = useStore(innerSlot) !== undefined;
  const isCovered = useStore(nativeScreen) !== undefined || hasLayerAbove;

  if (isHidden && open) setHidden(false);
  // Another layer was opened from inside this one, so iOS must have shown this one already.
  if (stage === 'asked' && hasLayerAbove) setStage('there');
  if (stage !== 'going' && hasSlot && isHidden && !isCovered) setStage('going');

  const finishClosing = () => {
    setStage('asked');
    leave();
  };
  const handleTimeout = useEffectEvent(() => {
    if (stage === 'going') finishClosing();
    else setStage(stage === 'asked' ? 'refused' : 'asked');
  });
  useEffect(() => {
    if (!hasSlot || stage === 'there') return undefined;
    const timer = setTimeout(() => handleTimeout(), stage === 'refused' ? RETRY_DELAY_MS : MODAL_EVENT_TIMEOUT_MS);
    return () => clearTimeout(timer);
  }, [hasSlot, stage]);

  return {
    visible: hasSlot && (stage === 'asked' || stage === 'there'),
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
  // The album may close long before the picked file has come from iCloud. A touch on the app shows that the album has
  // closed, so layers can open again.
  const stopListening = onTouch(leave);
  try {
    return await show();
  } finally {
    if (isOpen()) await new Promise((resolve) => setTimeout(resolve, PICKER_CLOSING_MS));
    stopListening();
    leave();
  }
};
