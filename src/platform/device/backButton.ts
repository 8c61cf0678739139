import { BackHandler } from 'react-native';

/** Lets Android's back button close what lies over a page, in place of leaving the page; yields how to end that. */
export function onBackButton(close: () => void): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
    close();
    return true;
  });
  return () => subscription.remove();
}

/** Android only: the phone's home screen comes to the front, the app goes on behind it. */
export const leaveToBackground = () => BackHandler.exitApp();
