import {
  observeElementOffset,
  observeElementRect,
  useVirtualizer,
  type VirtualItem,
  type Virtualizer,
  type VirtualizerOptions,
} from '@tanstack/react-virtual';

type RowVirtualizer = Virtualizer<HTMLElement, HTMLElement>;
type Range = NonNullable<RowVirtualizer['range']>;

interface Options extends Partial<VirtualizerOptions<HTMLElement, HTMLElement>> {
  count: number;
  getScrollElement: () => HTMLElement | null;
  getItemKey: (index: number) => string;
  /** Estimated height of a row. */
  estimate: number;
  /**
   * Whether this row counts as above the visible area, which starts at `top`. If such a row grows, for example because
   * an image loads, the visible rows stay in place.
   */
  isAbove?: (row: VirtualItem, top: number) => boolean;
}

interface Rows {
  /** The rows to render, in their order. */
  rows: VirtualItem[];
  visibleRange: Range | null;
  /** The height of all rows together, including those that aren't rendered. */
  height: number;
  /** The virtualizer changes without a new render: read it when an event happens, not while rendering. */
  list: RowVirtualizer;
}

/**
 * Returns which rows of a long list to render in a browser. Each row keeps its own element for as long as it is
 * rendered.
 */
export function useVirtualRows({ estimate, isAbove = ({ end }, top) => end <= top, ...options }: Options): Rows {
  'use no memo';
  // oxlint-disable-next-line react/incompatible-library -- what changes in it doesn't leave this function
  const list = useVirtualizer<HTMLElement, HTMLElement>({
    estimateSize: () => estimate,
    // While another screen covers the list, its height and position are 0. Ignore these values, so that the user finds
    // the list as they left it.
    observeElementRect: (instance, callback) =>
      observeElementRect(instance, (rect) => rect.height > 0 && callback(rect)),
    observeElementOffset: (instance, callback) =>
      observeElementOffset(
        instance,
        (offset, isScrolling) => instance.scrollElement?.clientHeight && callback(offset, isScrolling),
      ),
    // Don't round the height: each row starts exactly where the previous one ends.
    measureElement: (row, entry, instance) =>
      (entry?.borderBoxSize[0]?.blockSize ?? row.getBoundingClientRect().height) ||
      (instance.itemSizeCache.get(instance.options.getItemKey(instance.indexFromElement(row))) ?? estimate),
    // Use `scroll`, not `scrollTo`: React Native for browsers replaces `scrollTo` with a function that expects other
    // parameters.
    scrollToFn: (offset, { adjustments = 0, behavior }, { scrollElement }) =>
      scrollElement?.scroll({ top: offset + adjustments, behavior }),
    ...options,
  });
  list.shouldAdjustScrollPositionOnItemSizeChange = (row, _, { scrollOffset }) => isAbove(row, scrollOffset ?? 0);
  return { list, rows: list.getVirtualItems(), visibleRange: list.range, height: list.getTotalSize() };
}
