/** A packaged sound, by the number under which the bundle knows it. */
declare module '*.mp3' {
  const sound: number;
  export default sound;
}
