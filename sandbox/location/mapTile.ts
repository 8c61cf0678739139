/*
 * Draws square map tiles as SVG text, computed from the tile's numbers without stored images. The
 * constructor of `Tile` works out the scale, the corner and the range of avenues and streets
 * around the tile. The drawing methods loop over these ranges and turn grid points into pixels
 * through `toPixels`. Shapes depend on grid positions and seeds, not on the tile, so neighbouring
 * tiles fit together at their edges. Below zoom level 12 there are only city names, and from there
 * on the town.
 */
import { toMercator } from '../../src/platform/map/mercator';
import { seededRandom } from '../core/seededRandom';
import { cities } from './divisions';
import {
  getAvenueName,
  getPlaceInBlock,
  getStreetName,
  gridToMetres,
  isGreenBlock,
  MAP_WIDTH_METRES,
  mercatorToMetres,
  metresToGrid,
  type GridPoint,
  type TownPlace,
} from './town';

/**
 * Width and height of a tile in drawing units. The SVG asks for twice this size on screen, which
 * leaves all coordinates below between 0 and 256.
 */
const SIZE = 256;

const COLOURS = {
  land: '#F4F1EB',
  green: '#D5EBCB',
  water: '#B5DBF0',
  house: '#E6E0D6',
  houseLine: '#DAD2C5',
  road: '#FFFFFF',
  roadLine: '#E2DACD',
  avenue: '#FFE9B8',
  avenueLine: '#F0CE85',
  label: '#6A625B',
};

const PLACE_COLOURS: Record<TownPlace['kind'], string> = {
  home: '#A08A74',
  school: '#3E8E6E',
  office: '#5B7DB8',
  park: '#4E9A44',
  station: '#2563EB',
  health: '#D4506A',
};

/** Draws a square part of the map as SVG. Zoom level, column and row are numbered as in other web maps. */
export function drawTile(zoom: number, column: number, row: number): string {
  const tile = new Tile(zoom, column, row);
  const body = zoom < 12 ? tile.drawCountry() : tile.drawTown();
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${SIZE} ${SIZE}" width="${2 * SIZE}" height="${2 * SIZE}" font-family="system-ui,'PingFang SC','Noto Sans CJK SC',sans-serif">
<rect width="${SIZE}" height="${SIZE}" fill="${COLOURS.land}"/>${body}</svg>`;
}

type Range = [first: number, last: number];

/**
 * Includes both ends: `[2, 4]` gives 2, 3, 4.
 */
const listIntegers = ([first, last]: Range) => Array.from({ length: last - first + 1 }, (_, index) => first + index);

class Tile {
  /**
   * The top left corner of the tile, in metres east and south of the town centre.
   */
  private readonly corner;
  /** Pixels per metre. */
  private readonly scale: number;
  /** The first and last avenue (`across`) and street (`down`) that cross the tile or lie next to it. */
  private readonly across: Range;
  private readonly down: Range;

  constructor(
    private readonly zoom: number,
    private readonly column: number,
    private readonly row: number,
  ) {
    // The world is `tiles` wide and high, so `column / tiles` runs from 0 to 1. At zoom level 1,
    // column 1 begins at 0.5.
    const tiles = 2 ** zoom;
    this.corner = mercatorToMetres(column / tiles, row / tiles);
    // At zoom level 16 this is about 0.47 pixels per metre, so a tile covers some 550 metres.
    this.scale = (SIZE * tiles) / MAP_WIDTH_METRES;
    const first = metresToGrid(this.corner.east, this.corner.south);
    const extent = SIZE / this.scale;
    const last = metresToGrid(this.corner.east + extent, this.corner.south + extent);
    // Roads bend, so two corners don't show exactly which ones cross the tile. The extra one on
    // each side catches those that swing in, and labels that reach over the edge. For example, 2.3
    // to 3.1 becomes `[1, 5]`.
    this.across = [Math.floor(first.across) - 1, Math.ceil(last.across) + 1];
    this.down = [Math.floor(first.down) - 1, Math.ceil(last.down) + 1];
  }

  /**
   * Points outside the tile get values below 0 or above 256, and the edge of the SVG cuts them
   * off.
   */
  private toPixels(point: GridPoint): [x: number, y: number] {
    const { east, south } = gridToMetres(point);
    return [(east - this.corner.east) * this.scale, (south - this.corner.south) * this.scale];
  }

  private path = (points: GridPoint[]) =>
    points
      .map(
        (point, index) =>
          `${index ? 'L' : 'M'}${this.toPixels(point)
            .map((each) => each.toFixed(1))
            .join(' ')}`,
      )
      .join('');

  /** Draws a line along the grid in short steps, so that it looks curved. */
  private line(from: GridPoint, to: GridPoint): string {
    // Four steps per grid unit: from 1 to 5, there are 16 steps and 17 points. `to` must lie
    // beyond `from` in one direction, or the division by `steps` fails; the widened ranges ensure
    // this.
    const steps = Math.ceil(Math.max(to.across - from.across, to.down - from.down) * 4);
    return this.path(
      listIntegers([0, steps]).map((step) => ({
        across: from.across + ((to.across - from.across) * step) / steps,
        down: from.down + ((to.down - from.down) * step) / steps,
      })),
    );
  }

  /**
   * These are arrow functions so that `roads` can hand them to `map` without losing `this`. They
   * read the ranges only when called, after the constructor has set them.
   */
  private vertical = (across: number) => this.line({ across, down: this.down[0] }, { across, down: this.down[1] });
  private horizontal = (down: number) => this.line({ across: this.across[0], down }, { across: this.across[1], down });

  /** Draws lanes first and avenues on top of them. Each has a darker border. */
  private roads(): string {
    // Counts in thirds and skips the multiples of 3, where avenues and streets lie. The range `[1,
    // 2]` gives 4/3 and 5/3.
    const lanes = (range: Range) =>
      listIntegers([range[0] * 3, range[1] * 3])
        .filter((third) => third % 3)
        .map((third) => third / 3);
    const lane = [...lanes(this.across).map(this.vertical), ...lanes(this.down).map(this.horizontal)].join('');
    const street = listIntegers(this.down).map(this.horizontal).join('');
    const avenue = listIntegers(this.across).map(this.vertical).join('');
    // Draws the same path twice, first 1.2 wider in the border colour, which leaves 0.6 on each
    // side. All roads of a kind share one path, so their borders don't cut through crossings.
    const draw = (path: string, metres: number, colour: string, edge: string) => {
      // The minimum keeps roads visible from afar: at zoom level 12, an avenue of 24 metres would
      // be only 0.7 wide.
      const width = Math.max(1.2, metres * this.scale);
      return `<g fill="none" stroke-linecap="round"><path d="${path}" stroke="${edge}" stroke-width="${(width + 1.2).toFixed(1)}"/><path d="${path}" stroke="${colour}" stroke-width="${width.toFixed(1)}"/></g>`;
    };
    return (
      (this.zoom >= 14 ? draw(lane, 9, COLOURS.road, COLOURS.roadLine) : '') +
      draw(street, 16, COLOURS.road, COLOURS.roadLine) +
      draw(avenue, 24, COLOURS.avenue, COLOURS.avenueLine)
    );
  }

  private river(): string {
    // The two sine terms move the middle of the river by at most 0.7, so it stays between 1.75 and
    // 3.15 on the `down` axis.
    const course = listIntegers([this.across[0] * 4, this.across[1] * 4]).map((quarter) => {
      const across = quarter / 4;
      return { across, down: 2.45 + 0.5 * Math.sin(across * 0.55) + 0.2 * Math.sin(across * 1.3) };
    });
    return `<path d="${this.path(course)}" fill="none" stroke="${COLOURS.water}" stroke-width="${(70 * this.scale).toFixed(1)}" stroke-linejoin="round"/>`;
  }

  /** Joins the results of `draw` for all blocks on the tile. */
  private blocks(draw: (column: number, row: number) => string): string {
    // Each grid unit holds three blocks. The range `[1, 3]` covers blocks 3 to 8; block 9 would
    // already lie beyond the last line, hence the `- 1`.
    return listIntegers([this.down[0] * 3, this.down[1] * 3 - 1])
      .flatMap((row) => listIntegers([this.across[0] * 3, this.across[1] * 3 - 1]).map((column) => draw(column, row)))
      .join('');
  }

  /**
   * Converts each corner on its own, so that the shape follows the bends of the roads.
   */
  private area = (left: number, top: number, width: number, height: number) =>
    `${this.path([
      { across: left, down: top },
      { across: left + width, down: top },
      { across: left + width, down: top + height },
      { across: left, down: top + height },
    ])}Z`;

  private parks = () =>
    `<path fill="${COLOURS.green}" d="${this.blocks((column, row) => (isGreenBlock(column, row) ? this.area(column / 3, row / 3, 1 / 3, 1 / 3) : ''))}"/>`;

  /** Draws four or six houses in each block, in two rows. */
  private houses(): string {
    const house = (column: number, row: number) => {
      if (isGreenBlock(column, row)) return '';
      // Seeded by the block, so that each tile showing part of this block draws the same houses.
      const inRow = 2 + Math.round(seededRandom('houses', column, row));
      return listIntegers([0, inRow * 2 - 1])
        .map((index) => {
          // A row is 0.24 wide, in a block of 0.33. With two houses, each has 0.12 and fills 55 to
          // 85 percent of it, which leaves a gap. The rows begin at 0.05 and 0.175 and are at most
          // 0.1 deep, so they don't touch.
          const width = 0.24 / inRow;
          const left = column / 3 + 0.05 + ((index % inRow) * 0.24) / inRow;
          const top = row / 3 + 0.05 + Math.floor(index / inRow) * 0.125;
          return this.area(
            left,
            top,
            width * (0.55 + 0.3 * seededRandom('width', column, row, index)),
            0.05 + 0.05 * seededRandom('depth', column, row, index),
          );
        })
        .join('');
    };
    return `<path fill="${COLOURS.house}" stroke="${COLOURS.houseLine}" stroke-width=".7" d="${this.blocks(house)}"/>`;
  }

  private drawLabel(text: string, [x, y]: [number, number], size: number, colour: string, upright = false): string {
    // Labels just outside are still drawn, so that text across an edge continues on the next tile.
    // Those further away are left out.
    if (x < -90 || y < -90 || x > SIZE + 90 || y > SIZE + 90) return '';
    const letters = upright
      ? [...text]
          .map(
            (letter, index) =>
              `<tspan x="${x.toFixed(1)}" y="${(y + index * (size + 2)).toFixed(1)}">${letter}</tspan>`,
          )
          .join('')
      : text;
    return `<text x="${x.toFixed(1)}" y="${y.toFixed(1)}" font-size="${size}" text-anchor="middle" fill="${colour}" stroke="#fff" stroke-width="3" stroke-linejoin="round" paint-order="stroke">${letters}</text>`;
  }

  private streetNames = () =>
    listIntegers(this.across)
      .flatMap((across) =>
        listIntegers(this.down).map((down) => {
          // Street names stand midway between two avenues, away from the crossings. The 4 pixels
          // move the baseline down, so that the letters sit on the middle of the road.
          const [x, y] = this.toPixels({ across: across + 0.5, down });
          return (
            this.drawLabel(
              getAvenueName(across),
              this.toPixels({ across, down: down + 0.36 }),
              10,
              COLOURS.label,
              true,
            ) + this.drawLabel(getStreetName(down), [x, y + 4], 10, COLOURS.label)
          );
        }),
      )
      .join('');

  private placeNames = () =>
    this.blocks((column, row) => {
      // At lower zoom levels, only label every third block, so that the labels don't overlap.
      if (this.zoom < 17 && (column + row) % 3) return '';
      const place = getPlaceInBlock(column, row);
      // Blocks in a larger green area have no houses, so their places get no label. Parks are
      // green themselves and must be excepted.
      if (place.kind !== 'park' && isGreenBlock(column, row)) return '';
      const [x, y] = this.toPixels(place);
      const dot = `<circle cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" r="4.500" fill="${PLACE_COLOURS[place.kind]}" stroke="#fff" stroke-width="1.5"/>`;
      return dot + this.drawLabel(place.name, [x, y + 16], 10.5, PLACE_COLOURS[place.kind]);
    });

  /**
   * Later parts cover earlier ones: roads cross over the river, and names come last. Details join
   * in as the zoom level rises.
   */
  drawTown(): string {
    return [
      this.parks(),
      this.zoom >= 16 ? this.houses() : '',
      this.river(),
      this.roads(),
      this.zoom >= 15 ? this.streetNames() : '',
      this.zoom >= 16 ? this.placeNames() : '',
    ].join('');
  }

  /** Draws only the names of cities, for low zoom levels. */
  drawCountry(): string {
    const tiles = 2 ** this.zoom;
    // Cities with an invented position only appear from zoom level 8.
    return cities
      .filter((city) => city.hasKnownPosition || this.zoom > 7)
      .map((city) => {
        const { x, y } = toMercator(city);
        // The whole part of `x * tiles` is the column, and the rest the place within it. At zoom
        // level 8, 贵阳 has 203.826, which is 211 pixels into column 203.
        const at: [number, number] = [(x * tiles - this.column) * SIZE, (y * tiles - this.row) * SIZE];
        const name = this.drawLabel(city.short, [at[0], at[1] - 8], 12, COLOURS.label);
        // An empty label means that the city is too far outside, so its dot is left out, too.
        return (
          name && `<circle cx="${at[0].toFixed(1)}" cy="${at[1].toFixed(1)}" r="3" fill="${COLOURS.label}"/>${name}`
        );
      })
      .join('');
  }
}
