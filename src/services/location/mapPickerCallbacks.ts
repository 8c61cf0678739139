import type { Coordinates } from './coordinates';

/** The place that the map picker hands back, in GCJ-02 degrees. */
export interface MapPickerResult extends Coordinates {
  address: string;
  province?: string;
  city?: string;
  district?: string;
  township?: string;
}

type MapPickerCallback = (result: MapPickerResult) => void;

const callbacks = new Map<string, MapPickerCallback>();

/** The route `MapPicker` takes the id that this yields as `callbackId`; route parameters can't hold functions. */
export function registerMapPickerCallback(callback: MapPickerCallback): string {
  const random = Array.from({ length: 8 }, () => Math.floor(Math.random() * 36).toString(36)).join('');
  const id = `${Date.now()}_${random}`;
  callbacks.set(id, callback);
  return id;
}

/** Answers the opener, once. */
export function invokeMapPickerCallback(id: string | undefined, result: MapPickerResult): void {
  const callback = callbacks.get(id ?? '');
  callbacks.delete(id ?? '');
  callback?.(result);
}
