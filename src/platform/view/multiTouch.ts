import RawEventEmitter from 'react-native/Libraries/Core/RawEventEmitter';

/**
 * Ends a press as soon as one finger leaves the screen. React Native would wait until no finger touches it. While a
 * thumb rests beside a button, the button would do nothing, and a voice recording would continue after the user has
 * released it.
 */
export const endPressOnFirstTouchEnd = (): void =>
  void RawEventEmitter.addListener('topTouchEnd', ({ nativeEvent }) => {
    nativeEvent.touches = [];
  });
