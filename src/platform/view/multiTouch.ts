import RawEventEmitter from 'react-native/Libraries/Core/RawEventEmitter';

/**
 * Ends a press as soon as one finger leaves the screen. By default, React Native waits until no finger touches the
 * screen. If a thumb rested beside a button, the button would do nothing, and a voice recording would continue after
 * the user has released its button.
 */
export const endPressOnFirstTouchEnd = (): void =>
  void RawEventEmitter.addListener('topTouchEnd', ({ nativeEvent }) => {
    nativeEvent.touches = [];
  });
