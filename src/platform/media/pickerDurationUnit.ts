/** On phones, the picker returns the duration of a video in milliseconds. */
export const PICKER_DURATION_UNIT_MS = 1;
