import { Platform } from 'react-native';
import { createStore } from 'zustand/vanilla';

export interface PermissionPurpose {
  text: string;
  kind: 'purpose';
}

/** Why the app needs the permission that Android is asking the user for right now. `ToastHost` shows this text. */
export const shownPermissionPurpose = createStore<PermissionPurpose | undefined>(() => undefined);

const waitForNextFrame = () => new Promise(requestAnimationFrame);

/**
 * Shows why the app needs a permission, while Android's permission dialog is open. The dialog itself gives no reason.
 * iPhones show the reason from app.json.
 *
 * Android doesn't redraw the app while its dialog is open. So the text is shown first, and the dialog opens two frames
 * later.
 */
export async function withPermissionPurpose<Answer>(text: string, ask: () => Promise<Answer>): Promise<Answer> {
  if (Platform.OS !== 'android') return ask();
  const purpose = { text, kind: 'purpose' } as const;
  shownPermissionPurpose.setState(purpose, true);
  try {
    await waitForNextFrame();
    await waitForNextFrame();
    return await ask();
  } finally {
    if (shownPermissionPurpose.getState() === purpose) shownPermissionPurpose.setState(undefined, true);
  }
}
