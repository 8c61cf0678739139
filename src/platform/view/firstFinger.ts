import RawEventEmitter from 'react-native/Libraries/Core/RawEventEmitter';

/**
 * Has what is pressed answer as soon as one finger leaves the screen. React Native would wait until there is none on it any
 * more: while a thumb rests beside a button, that does nothing, and a recording goes on after people have let go.
 */
export const answerFirstFinger = (): void =>
  void RawEventEmitter.addListener('topTouchEnd', ({ nativeEvent }) => {
    nativeEvent.touches = [];
  });
