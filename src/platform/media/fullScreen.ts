/** Android shows a film in full screen on a page of its own, which turns as it likes. */
export const beginFullScreen = () => () => {};
