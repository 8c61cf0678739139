/** What stays between a field and the edge of the page. */
const AIR = 24;

/** How far a page must scroll to show a field that reaches below it. Of one that is higher than the page, the beginning stays. */
export const hiddenBelow = (page: Edges, field: Edges) =>
  Math.max(0, Math.min(field.bottom + AIR - page.bottom, field.top - AIR - page.top));

type Edges = Pick<DOMRect, 'top' | 'bottom'>;
