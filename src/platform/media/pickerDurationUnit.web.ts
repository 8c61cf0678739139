/** In browsers, the picker returns the duration of a video in seconds. */
export const PICKER_DURATION_UNIT_MS = 1000;
