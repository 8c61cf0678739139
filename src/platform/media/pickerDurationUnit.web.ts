/** In browsers the picker tells seconds. */
export const pickerDurationUnit = 1000;
