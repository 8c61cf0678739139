import type { Coordinates } from './coordinates';

/** The place that the map picker hands back, in GCJ-02 degrees. */
export interface MapPickerResult extends Coordinates {
  address: string;
  province?: string;
  city?: string;
  district?: string;
  township?: string;
}
