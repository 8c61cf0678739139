export interface Coordinates {
  latitude: number;
  longitude: number;
}

const { PI, abs, cos, sin, sqrt } = Math;

/** The size and shape of the earth that GCJ-02 assumes. The axis is in metres. */
const SEMI_MAJOR_AXIS = 6_378_245;
const ECCENTRICITY_SQUARED = 0.006693421622965943;

/**
 * Converts GPS coordinates (WGS-84) to GCJ-02. Chinese maps and the server use GCJ-02, which differs by several hundred
 * metres. The conversion is also used outside China.
 */
export function wgs84ToGcj02(latitude: number, longitude: number): Coordinates {
  const x = longitude - 105;
  const y = latitude - 35;
  const radians = (latitude * PI) / 180;
  const m = 1 - ECCENTRICITY_SQUARED * sin(radians) ** 2;
  const metresByLatitude = (SEMI_MAJOR_AXIS * (1 - ECCENTRICITY_SQUARED)) / (m * sqrt(m));
  const metresByLongitude = (SEMI_MAJOR_AXIS / sqrt(m)) * cos(radians);
  return {
    latitude: latitude + (transformLat(x, y) * 180) / (metresByLatitude * PI),
    longitude: longitude + (transformLon(x, y) * 180) / (metresByLongitude * PI),
  };
}

function transformLat(x: number, y: number): number {
  return (
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * sqrt(abs(x)) +
    ((20 * sin(6 * PI * x) + 20 * sin(2 * PI * x)) * 2) / 3 +
    ((20 * sin(PI * y) + 40 * sin((PI * y) / 3)) * 2) / 3 +
    ((160 * sin((PI * y) / 12) + 320 * sin((PI * y) / 30)) * 2) / 3
  );
}

function transformLon(x: number, y: number): number {
  return (
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * sqrt(abs(x)) +
    ((20 * sin(6 * PI * x) + 20 * sin(2 * PI * x)) * 2) / 3 +
    ((20 * sin(PI * x) + 40 * sin((PI * x) / 3)) * 2) / 3 +
    ((150 * sin((PI * x) / 12) + 300 * sin((PI * x) / 30)) * 2) / 3
  );
}
