/** Reports touches before any view receives them. React Native has no types for this module. */
declare module 'react-native/Libraries/Core/RawEventEmitter' {
  interface TouchEndEvent {
    nativeEvent: { touches: object[] };
  }
  const RawEventEmitter: { addListener: (event: 'topTouchEnd', listener: (event: TouchEndEvent) => void) => object };
  export default RawEventEmitter;
}
