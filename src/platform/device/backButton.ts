import { BackHandler } from 'react-native';

/** Lets Android's back button close what lies over a page, in place of leaving the page; yields how to end that. */
export function onBackButton(close: () => void): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
    close();
    return true;
  });
  return () => subscription.remove();
}
