interface Size {
  width: number;
  height: number;
}

/**
 * Phones tell a film's size before it is turned, and upright films are stored lying down: the cover shows which way is up.
 */
export function uprightSize(film: Size, cover = film): Size {
  const disagree = (film.width - film.height) * (cover.width - cover.height) < 0;
  return disagree ? { width: film.height, height: film.width } : film;
}
