import { toMercator } from '../../src/platform/map/mercator';
import type { Coordinates } from '../../src/services/location/coordinates';
import { pick, share } from '../core/share';

/**
 * The invented town that the map shows. It has no end: every street, house and park follows from its place in a
 * bent net of avenues, so any part of the country can be drawn, and is the same each time.
 *
 * A place in the net is (across, down): whole numbers are avenues, thirds are lanes, what lies between is a block.
 */
export interface NetPoint {
  across: number;
  down: number;
}

/** The whole world's width in metres on the flat map at the latitude of 贵阳. */
const WORLD = 40_075_017 * Math.cos((26.65 * Math.PI) / 180);
const ORIGIN = toMercator({ latitude: 26.6477, longitude: 106.6302 });
const BLOCK_WIDTH = 620;
const BLOCK_HEIGHT = 520;

/** From the net to metres east and south of the town hall: the avenues swing a little. */
export const bend = ({ across, down }: NetPoint) => ({
  east: BLOCK_WIDTH * across + 55 * Math.sin(0.7 * down + 1.7 * across),
  south: BLOCK_HEIGHT * down + 45 * Math.sin(0.8 * across + 2.1 * down),
});

/** And back; three rounds come within a metre. */
export function unbend(east: number, south: number): NetPoint {
  let point = { across: east / BLOCK_WIDTH, down: south / BLOCK_HEIGHT };
  for (let round = 0; round < 3; round += 1) {
    const there = bend(point);
    point = {
      across: point.across + (east - there.east) / BLOCK_WIDTH,
      down: point.down + (south - there.south) / BLOCK_HEIGHT,
    };
  }
  return point;
}

export function metresOf(position: Coordinates) {
  const { x, y } = toMercator(position);
  return { east: (x - ORIGIN.x) * WORLD, south: (y - ORIGIN.y) * WORLD };
}

function positionOf({ east, south }: { east: number; south: number }): Coordinates {
  const x = ORIGIN.x + east / WORLD;
  const y = ORIGIN.y + south / WORLD;
  return { longitude: (x - 0.5) * 360, latitude: (Math.atan(Math.sinh(Math.PI * (1 - 2 * y))) * 180) / Math.PI };
}

/** The part of the flat map, 0 to 1 each way, as metres in the town. */
export const flatToMetres = (x: number, y: number) => ({ east: (x - ORIGIN.x) * WORLD, south: (y - ORIGIN.y) * WORLD });
export const METRES_ON_FLAT_MAP = WORLD;

const AVENUES = [
  '云栖大道',
  '杉林路',
  '映月路',
  '锦川大道',
  '听松路',
  '林泉路',
  '长岭路',
  '金阳大道',
  '枫桥路',
  '望山路',
  '兴筑路',
  '碧海大道',
];
const STREETS = [
  '花果街',
  '梧桐街',
  '石板巷',
  '清溪街',
  '朝阳街',
  '人民路',
  '黔灵街',
  '桂花街',
  '南湖路',
  '和平街',
  '书院街',
  '青云路',
];

const around = <T>(names: T[], index: number): T => names[((index % names.length) + names.length) % names.length]!;
export const avenueName = (across: number) => around(AVENUES, across);
export const streetName = (down: number) => around(STREETS, down);

const TOWNSHIPS = ['云栖街道', '金华园街道', '映月街道', '锦川街道', '林泉街道'];

export interface TownPlace extends Coordinates, NetPoint {
  name: string;
  address: string;
  kind: 'home' | 'school' | 'office' | 'park' | 'station' | 'health';
}

const BEGINNINGS = [
  '云栖',
  '映月',
  '锦川',
  '听松',
  '林泉',
  '枫桥',
  '望山',
  '碧海',
  '金阳',
  '长岭',
  '清溪',
  '梧桐',
  '南湖',
  '青云',
  '花果',
  '黔灵',
];
const ENDINGS: [string, TownPlace['kind']][] = [
  ['花园', 'home'],
  ['雅苑', 'home'],
  ['公馆', 'home'],
  ['新城', 'home'],
  ['小学', 'school'],
  ['中学', 'school'],
  ['大厦', 'office'],
  ['国际中心', 'office'],
  ['公园', 'park'],
  ['地铁站', 'station'],
  ['社区医院', 'health'],
  ['购物广场', 'office'],
];

/** What stands in the block whose corner nearest the origin is (column, row), counted in thirds of the net. */
export function placeIn(column: number, row: number): TownPlace {
  const [ending, kind] = pick(ENDINGS, 'kind', column, row);
  const across = (column + 0.5) / 3;
  const down = (row + 0.5) / 3;
  const position = { across, down };
  return {
    ...position,
    ...positionOf(bend(position)),
    name: pick(BEGINNINGS, 'name', column, row) + ending,
    kind,
    address: addressAt(position),
  };
}

/** The nearest avenue or street with a house number. */
function addressAt({ across, down }: NetPoint): string {
  const street = streetName(Math.round(down));
  return `${street}${Math.abs(Math.round(across * 60)) + 1}号`;
}

export function describe(position: Coordinates) {
  const { east, south } = metresOf(position);
  const { across, down } = unbend(east, south);
  return {
    township: around(TOWNSHIPS, Math.floor(across / 4) + 2 * Math.floor(down / 4)),
    street: streetName(Math.round(down)),
    number: `${Math.abs(Math.round(across * 60)) + 1}号`,
  };
}

/** The named places within `metres` of a position, nearest first. */
export function placesAround(position: Coordinates, metres: number): (TownPlace & { distance: number })[] {
  const here = metresOf(position);
  const { across, down } = unbend(here.east, here.south);
  const reach = Math.ceil((metres / BLOCK_HEIGHT) * 3) + 1;
  const steps = Array.from({ length: 2 * reach + 1 }, (_, index) => index - reach);
  return steps
    .flatMap((row) => steps.map((column) => placeIn(Math.floor(across * 3) + column, Math.floor(down * 3) + row)))
    .map((place) => {
      const there = bend(place);
      return { ...place, distance: Math.hypot(there.east - here.east, there.south - here.south) };
    })
    .filter(({ distance }) => distance <= metres)
    .toSorted((a, b) => a.distance - b.distance);
}

/** Some blocks are green. */
export const isGreen = (column: number, row: number) =>
  placeIn(column, row).kind === 'park' || share('green', Math.floor(column / 3), Math.floor(row / 3)) > 0.9;
