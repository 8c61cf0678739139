import { Platform } from 'react-native';

/** Letters of one width, as in source code. */
export const MONOSPACE = Platform.OS === 'ios' ? 'ui-monospace' : 'monospace';

/** The phone's own face for words. */
export const WORDS = undefined;

/** How the last line of a paragraph breaks; phones see to that by themselves. */
export const LAST_LINE = {};

/** The size of a figure. Phones make one that is too long smaller by themselves. */
export const fitting = (size: number, _length?: number): number => size;

/** What is typed, and what a field asks for, is no smaller than this. */
export const SMALLEST_TYPED = 0;

/** For fields of one line: phones put what is typed in their middle by themselves. */
export const TYPED_LINE = {};

/** The face for amounts and counts. The build puts it into the app (app.json), so it is there from the first frame. */
export const FIGURES = 'LumoraFigures';

/** Of what is read in one piece or not at all: where it has no room, it is written smaller. */
export const IN_ONE_PIECE = { numberOfLines: 1, adjustsFontSizeToFit: true };

/** For smaller signs within a line, which keeps its height on phones by itself. */
export const IN_LINE = {};
