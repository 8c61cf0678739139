import {
  observeElementOffset,
  observeElementRect,
  useVirtualizer,
  type VirtualItem,
  type Virtualizer,
  type VirtualizerOptions,
} from '@tanstack/react-virtual';

type List = Virtualizer<HTMLElement, HTMLElement>;
type Range = NonNullable<List['range']>;

interface Options extends Partial<VirtualizerOptions<HTMLElement, HTMLElement>> {
  count: number;
  getScrollElement: () => HTMLElement | null;
  getItemKey: (index: number) => string;
  /** How high a row is likely to be. */
  estimate: number;
  /** Whether the view stays where it is while this row grows, such as by a picture: those above it must not push it down. */
  isAbove?: (row: VirtualItem, top: number) => boolean;
}

interface Rows {
  /** Those to be drawn, in their order. */
  rows: VirtualItem[];
  /** Which of them are in sight. */
  inSight: Range | null;
  /** How high all of them are together. */
  height: number;
  /** One object that changes: what it says is asked for when something happens, not while drawing. */
  list: List;
}

/** Which rows of a long list a browser draws. Each has an element of its own, for as long as it is drawn. */
export function useRows({ estimate, isAbove = ({ end }, top) => end <= top, ...options }: Options): Rows {
  'use no memo';
  // oxlint-disable-next-line react/incompatible-library -- what changes in it doesn't leave this function
  const list = useVirtualizer<HTMLElement, HTMLElement>({
    estimateSize: () => estimate,
    // Under another screen nothing has a height or a place. All stays as it was, so that people find theirs again.
    observeElementRect: (instance, tell) => observeElementRect(instance, (rect) => rect.height > 0 && tell(rect)),
    observeElementOffset: (instance, tell) =>
      observeElementOffset(
        instance,
        (offset, isScrolling) => instance.scrollElement?.clientHeight && tell(offset, isScrolling),
      ),
    // Not rounded, as the rows follow each other in the page.
    measureElement: (row, entry, instance) =>
      (entry?.borderBoxSize[0]?.blockSize ?? row.getBoundingClientRect().height) ||
      (instance.itemSizeCache.get(instance.options.getItemKey(instance.indexFromElement(row))) ?? estimate),
    // The toolkit gives its own scroll views a `scrollTo` that reads other fields.
    scrollToFn: (offset, { adjustments = 0, behavior }, { scrollElement }) =>
      scrollElement?.scroll({ top: offset + adjustments, behavior }),
    ...options,
  });
  list.shouldAdjustScrollPositionOnItemSizeChange = (row, _, { scrollOffset }) => isAbove(row, scrollOffset ?? 0);
  return { list, rows: list.getVirtualItems(), inSight: list.range, height: list.getTotalSize() };
}
