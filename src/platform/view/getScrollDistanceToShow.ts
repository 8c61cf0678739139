/** Space to keep between the field and the edge of the visible area. */
const MARGIN = 24;

/**
 * Returns how far to scroll down to show a field that is below the visible area, or 0. If the field is higher than the
 * visible area, its top stays visible.
 */
export const getScrollDistanceToShow = (viewport: Edges, field: Edges) =>
  Math.max(0, Math.min(field.bottom + MARGIN - viewport.bottom, field.top - MARGIN - viewport.top));

type Edges = Pick<DOMRect, 'top' | 'bottom'>;
