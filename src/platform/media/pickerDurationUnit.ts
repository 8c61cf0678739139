/** The picker tells how long a video is in milliseconds. */
export const pickerDurationUnit = 1;
