import { Platform } from 'react-native';
import { createStore } from 'zustand/vanilla';

import { createDialogOrigin } from '../alerts/dialogOrigin';
import { showConfirm } from '../alerts/dialogs';
import { showAboveLayers } from '../view/layerModal';

/**
 * Whether the phone is still loading the photo or video that the user has picked. iPhones need seconds to minutes for a
 * video or a file in iCloud, and show no progress. Android only needs a moment.
 */
export const isMediaLoading = createStore(() => false);

/**
 * The loading message appears after this time. By then, the album or camera covers the app, so the user sees the
 * message only after closing it.
 */
const LOADING_DELAY_MS = 1000;

let latestPick: object | undefined;

/**
 * Opens the phone's album or camera, and returns what the user picks. If an earlier pick is still loading, the user
 * decides whether to wait for it or to pick again. The pick that isn't used returns `undefined`.
 */
export async function openPicker<Chosen>(open: () => Promise<Chosen>): Promise<Chosen | undefined> {
  const earlierPick = latestPick;
  if (earlierPick && !((await confirmNewPick()) && latestPick === earlierPick)) return undefined;
  const thisPick = {};
  const setLoading = (isComing: boolean) => latestPick === thisPick && isMediaLoading.setState(isComing, true);
  latestPick = thisPick;
  setLoading(false);
  const timer = Platform.OS === 'ios' ? setTimeout(() => setLoading(true), LOADING_DELAY_MS) : undefined;
  return showAboveLayers(async () => {
    try {
      const chosen = await open();
      return latestPick === thisPick ? chosen : undefined;
    } finally {
      clearTimeout(timer);
      setLoading(false);
      if (latestPick === thisPick) latestPick = undefined;
    }
  });
}

const confirmNewPick = () =>
  showConfirm(
    createDialogOrigin(),
    '正在读取',
    '刚才选择的内容还没有读取完。重新选择后，尚未读取完的内容不会再使用。',
    {
      yes: '重新选择',
      no: '继续等待',
    },
  );
