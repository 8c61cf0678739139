export const MONOSPACE = 'monospace';

/** The page loads the face before the first script (public/index.html); until it is there, another one holds its place. */
export const FIGURES = 'LumoraFigures, Arial, sans-serif';
