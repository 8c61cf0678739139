import type { Coordinates } from './coordinates';

/** The place that the user has picked on the map, in GCJ-02 coordinates. */
export interface MapPickerResult extends Coordinates {
  address: string;
  province?: string;
  city?: string;
  district?: string;
  township?: string;
}
