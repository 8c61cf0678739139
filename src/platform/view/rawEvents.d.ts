/** Hears what the phone tells before any view does. React Native has no types for it. */
declare module 'react-native/Libraries/Core/RawEventEmitter' {
  interface Told {
    nativeEvent: { touches: object[] };
  }
  const RawEventEmitter: { addListener: (event: 'topTouchEnd', listener: (told: Told) => void) => object };
  export default RawEventEmitter;
}
