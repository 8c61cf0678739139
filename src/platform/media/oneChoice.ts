import { Platform } from 'react-native';
import { createStore } from 'zustand/vanilla';

import { createDialogOrigin } from '../alerts/dialogOrigin';
import { showConfirm } from '../alerts/dialogs';
import { overLayers } from '../view/layerWindow';

/**
 * An iPhone takes seconds to minutes to hand over a film, or what has to come from iCloud, and shows nothing of it. Android
 * copies what it hands over, which takes a moment.
 */
export const comingMedia = createStore(() => false);

/** By now the album or camera covers the app: what says that something is coming is seen once that has gone. */
const OPEN_MS = 1000;

let present: object | undefined;

/**
 * Opens the phone's album or camera, and waits for what people choose there. While an earlier choice is still coming, they
 * decide which of the two they want; nothing comes of the other one.
 */
export async function oneChoice<Chosen>(open: () => Promise<Chosen>): Promise<Chosen | undefined> {
  const earlier = present;
  if (earlier && !((await isMeantAnew()) && present === earlier)) return undefined;
  const own = {};
  const tell = (isComing: boolean) => present === own && comingMedia.setState(isComing, true);
  present = own;
  tell(false);
  const timer = Platform.OS === 'ios' ? setTimeout(() => tell(true), OPEN_MS) : undefined;
  return overLayers(async () => {
    try {
      const chosen = await open();
      return present === own ? chosen : undefined;
    } finally {
      clearTimeout(timer);
      tell(false);
      if (present === own) present = undefined;
    }
  });
}

const isMeantAnew = () =>
  showConfirm(
    createDialogOrigin(),
    '正在读取',
    '刚才选择的内容还没有读取完。重新选择后，尚未读取完的内容不会再使用。',
    {
      yes: '重新选择',
      no: '继续等待',
    },
  );
