import { toMercator } from '../../src/platform/map/mercator';
import type { Coordinates } from '../../src/services/location/coordinates';
import { seededPick, seededRandom } from '../core/seededRandom';

/**
 * A position in the invented town that the map shows. Avenues and streets lie at whole numbers, and smaller lanes at
 * thirds. The blocks with the houses lie between them.
 *
 * Each street, house and park is computed from its position. So the town never ends, and looks the same each time.
 */
export interface GridPoint {
  across: number;
  down: number;
}

/** Width of the world on a Mercator map, in metres at the latitude of 贵阳. */
const WORLD_WIDTH_METRES = 40_075_017 * Math.cos((26.65 * Math.PI) / 180);
const ORIGIN = toMercator({ latitude: 26.6477, longitude: 106.6302 });
const BLOCK_WIDTH = 620;
const BLOCK_HEIGHT = 520;

/** Converts a grid position to metres east and south of the town centre. The sine terms bend the avenues a little. */
export const gridToMetres = ({ across, down }: GridPoint) => ({
  east: BLOCK_WIDTH * across + 55 * Math.sin(0.7 * down + 1.7 * across),
  south: BLOCK_HEIGHT * down + 45 * Math.sin(0.8 * across + 2.1 * down),
});

/**
 * Converts metres east and south of the town centre to a grid position. Three rounds of correction make the result
 * exact to a metre.
 */
export function metresToGrid(east: number, south: number): GridPoint {
  let point = { across: east / BLOCK_WIDTH, down: south / BLOCK_HEIGHT };
  for (let round = 0; round < 3; round += 1) {
    const there = gridToMetres(point);
    point = {
      across: point.across + (east - there.east) / BLOCK_WIDTH,
      down: point.down + (south - there.south) / BLOCK_HEIGHT,
    };
  }
  return point;
}

export function positionToMetres(position: Coordinates) {
  const { x, y } = toMercator(position);
  return { east: (x - ORIGIN.x) * WORLD_WIDTH_METRES, south: (y - ORIGIN.y) * WORLD_WIDTH_METRES };
}

function metresToPosition({ east, south }: { east: number; south: number }): Coordinates {
  const x = ORIGIN.x + east / WORLD_WIDTH_METRES;
  const y = ORIGIN.y + south / WORLD_WIDTH_METRES;
  return { longitude: (x - 0.5) * 360, latitude: (Math.atan(Math.sinh(Math.PI * (1 - 2 * y))) * 180) / Math.PI };
}

/** Converts a position on the Mercator map, from 0 to 1, to metres east and south of the town centre. */
export const mercatorToMetres = (x: number, y: number) => ({
  east: (x - ORIGIN.x) * WORLD_WIDTH_METRES,
  south: (y - ORIGIN.y) * WORLD_WIDTH_METRES,
});
export const MAP_WIDTH_METRES = WORLD_WIDTH_METRES;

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

const getCyclic = <T>(names: T[], index: number): T => names[((index % names.length) + names.length) % names.length]!;
export const getAvenueName = (across: number) => getCyclic(AVENUES, across);
export const getStreetName = (down: number) => getCyclic(STREETS, down);

const TOWNSHIPS = ['云栖街道', '金华园街道', '映月街道', '锦川街道', '林泉街道'];

export interface TownPlace extends Coordinates, GridPoint {
  name: string;
  address: string;
  kind: 'home' | 'school' | 'office' | 'park' | 'station' | 'health';
}

const NAME_BEGINNINGS = [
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
const NAME_ENDINGS: [string, TownPlace['kind']][] = [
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

/** Returns the place in a block. `column` and `row` count the blocks from the town centre. */
export function getPlaceInBlock(column: number, row: number): TownPlace {
  const [ending, kind] = seededPick(NAME_ENDINGS, 'kind', column, row);
  const across = (column + 0.5) / 3;
  const down = (row + 0.5) / 3;
  const position = { across, down };
  return {
    ...position,
    ...metresToPosition(gridToMetres(position)),
    name: seededPick(NAME_BEGINNINGS, 'name', column, row) + ending,
    kind,
    address: addressAt(position),
  };
}

/** Returns a house number below 1000. Far from the town centre, the numbers begin again. */
const getHouseNumber = (across: number) => `${(Math.abs(Math.round(across * 60)) % 999) + 1}号`;

/** Returns the nearest street with a house number. */
const addressAt = ({ across, down }: GridPoint) => getStreetName(Math.round(down)) + getHouseNumber(across);

export function getAddressParts(position: Coordinates) {
  const { east, south } = positionToMetres(position);
  const { across, down } = metresToGrid(east, south);
  return {
    township: getCyclic(TOWNSHIPS, Math.floor(across / 4) + 2 * Math.floor(down / 4)),
    street: getStreetName(Math.round(down)),
    number: getHouseNumber(across),
  };
}

/** Returns the places within this distance, nearest first. */
export function findPlacesNear(position: Coordinates, metres: number): (TownPlace & { distance: number })[] {
  const here = positionToMetres(position);
  const { across, down } = metresToGrid(here.east, here.south);
  const reach = Math.ceil((metres / BLOCK_HEIGHT) * 3) + 1;
  const steps = Array.from({ length: 2 * reach + 1 }, (_, index) => index - reach);
  return steps
    .flatMap((row) =>
      steps.map((column) => getPlaceInBlock(Math.floor(across * 3) + column, Math.floor(down * 3) + row)),
    )
    .map((place) => {
      const there = gridToMetres(place);
      return { ...place, distance: Math.hypot(there.east - here.east, there.south - here.south) };
    })
    .filter(({ distance }) => distance <= metres)
    .toSorted((a, b) => a.distance - b.distance);
}

/** Whether the block is green, either as a park with a name or as part of a larger green area. */
export const isGreenBlock = (column: number, row: number) =>
  getPlaceInBlock(column, row).kind === 'park' ||
  seededRandom('green', Math.floor(column / 3), Math.floor(row / 3)) > 0.9;
