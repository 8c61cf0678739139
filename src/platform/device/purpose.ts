import { Platform } from 'react-native';
import { createStore } from 'zustand/vanilla';

export interface Purpose {
  text: string;
  kind: 'purpose';
}

/** What the app wants for which Android is asking people now: the kit's `ToastHost` draws it. */
export const shownPurpose = createStore<Purpose | undefined>(() => undefined);

const nextPicture = () => new Promise(requestAnimationFrame);

/**
 * Android asks without a word of what for: that stands over its question meanwhile. An iPhone shows the words of app.json.
 * While people are asked, Android draws nothing new of the app, so the words come first: two pictures later they are on
 * the screen.
 */
export async function withPurpose<Answer>(text: string, ask: () => Promise<Answer>): Promise<Answer> {
  if (Platform.OS !== 'android') return ask();
  const purpose = { text, kind: 'purpose' } as const;
  shownPurpose.setState(purpose, true);
  try {
    await nextPicture();
    await nextPicture();
    return await ask();
  } finally {
    if (shownPurpose.getState() === purpose) shownPurpose.setState(undefined, true);
  }
}
