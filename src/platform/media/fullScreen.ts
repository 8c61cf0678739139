/** Does nothing: on Android, a full-screen video has its own window, which rotates freely. */
export const prepareForFullScreenVideo = () => () => {};
