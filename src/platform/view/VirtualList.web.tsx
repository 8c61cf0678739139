import type { RenderTarget } from '@shopify/flash-list';
import { defaultRangeExtractor, type Range } from '@tanstack/react-virtual';
import {
  memo,
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance, type ViewInstance, type ViewStyle } from 'react-native';

import { getTabStops } from './lostFocus.web';
import { useVirtualRows } from './useVirtualRows.web';
import type { VirtualListProps } from './VirtualList';

/** Estimated height of a row before it is rendered. */
const DEFAULT_ROW_HEIGHT = 240;
/** Rows are rendered this far beyond the visible area, so that fast scrolling shows no gaps. */
const DEFAULT_DRAW_DISTANCE = 420;
/**
 * The Tab key only reaches rendered controls. So this many lines of the list stay rendered before and after the focused
 * one. If they contain no further control, the Tab key first renders `LINES_TO_SEARCH` lines.
 */
const LINES_AROUND_FOCUS = 2;
const LINES_TO_SEARCH = 100;

/** The row that has the focus, or had it last. `before` and `after` are how many lines around it stay rendered. */
interface FocusedRow {
  key: string;
  before: number;
  after: number;
}

const NONE = { startIndex: 0, endIndex: -1 };

/**
 * Renders the visible rows in their order, each with its own element. So the Tab key reaches them in that order, and a
 * focused button never becomes another row's button.
 */
export function VirtualList<T>({
  data,
  keyExtractor,
  renderItem,
  extraData,
  contentContainerStyle,
  numColumns = 1,
  drawDistance = DEFAULT_DRAW_DISTANCE,
  initialScrollIndex,
  stickyHeaderIndices,
  ItemSeparatorComponent,
  ListHeaderComponent,
  ListEmptyComponent,
  ListFooterComponent,
  onEndReached,
  onEndReachedThreshold = 0.5,
  maintainVisibleContentPosition: _onlyOnPhones,
  ref,
  ...props
}: VirtualListProps<T>) {
  const scroller = useRef<ScrollViewInstance>(null);
  const scrollerNode = () => scroller.current as unknown as HTMLElement | null;
  const header = useRef<ViewInstance>(null);
  const rowsContainer = useRef<HTMLDivElement>(null);
  /** Height of the content above the first row. */
  const [headerHeight, setHeaderHeight] = useState(0);
  const [isScrolledDown, setScrolledDown] = useState(Boolean(initialScrollIndex));
  const [estimate, setEstimate] = useState(DEFAULT_ROW_HEIGHT);
  const [focusedRow, setFocusedRow] = useState<FocusedRow>();
  const focusedIndex = focusedRow ? data.findIndex((item, index) => keyExtractor(item, index) === focusedRow.key) : -1;

  /** The lines around the focus stay rendered, so that the Tab key finds them. */
  const focusedLine = Math.floor(focusedIndex / numColumns);
  const linesAroundFocus =
    focusedRow && focusedIndex >= 0
      ? { startIndex: focusedLine - focusedRow.before, endIndex: focusedLine + focusedRow.after }
      : NONE;

  const extractLines = (range: Range) => {
    // If the lines are low, add and remove several lines at a time: each change of the page takes longer than rendering
    // a few more lines.
    const step = Math.max(1, Math.floor(range.overscan / 2));
    const startIndex = Math.floor(range.startIndex / step) * step;
    const endIndex = Math.max(range.endIndex, startIndex + step + Math.ceil(innerHeight / estimate));
    const lines = new Set(defaultRangeExtractor({ ...range, startIndex, endIndex }));
    // Keep the current sticky header rendered while its rows scroll away under it.
    const sticky = stickyHeaderIndices?.findLast((index) => index <= range.startIndex);
    if (sticky !== undefined) lines.add(sticky);
    for (
      let line = Math.max(0, linesAroundFocus.startIndex);
      line <= Math.min(range.count - 1, linesAroundFocus.endIndex);
      line += 1
    )
      lines.add(line);
    return [...lines].toSorted((a, b) => a - b);
  };
  const { list, rows, visibleRange, height } = useVirtualRows({
    count: Math.ceil(data.length / numColumns),
    getItemKey: (line) => keyExtractor(data[line * numColumns]!, line * numColumns),
    getScrollElement: scrollerNode,
    estimate,
    overscan: Math.ceil(drawDistance / estimate),
    rangeExtractor: extractLines,
    scrollMargin: headerHeight,
    // When rows are added at the top, a user who has scrolled down stays where they are. A user at the top sees the new
    // rows.
    anchorTo: isScrolledDown ? 'end' : 'start',
    scrollEndThreshold: -1,
    onChange: ({ scrollOffset, itemSizeCache }) => {
      const isBelow = (scrollOffset ?? 0) > headerHeight;
      setScrolledDown(isBelow);
      // Correct the estimated height after the first rows, so that later rows don't have to be rendered twice. Only do
      // this at the top of the list, where the user can't see that the rows below move.
      if (estimate === DEFAULT_ROW_HEIGHT && itemSizeCache.size > 2 && !isBelow) setEstimate(getMedian(itemSizeCache));
    },
  });

  const visible = () => {
    const { scrollTop, clientHeight } = scrollerNode()!;
    const getIndexAt = (offset: number) => (list.getVirtualItemForOffset(offset)?.index ?? 0) * numColumns;
    return { startIndex: getIndexAt(scrollTop), endIndex: getIndexAt(scrollTop + clientHeight) };
  };
  const goTo = (index: number) => list.scrollToIndex(Math.floor(index / numColumns), { align: 'start' });
  useImperativeHandle(ref, () => ({
    scrollToOffset: ({ offset }) => list.scrollToOffset(offset),
    scrollToIndex: async ({ index }) => goTo(index),
    getFirstVisibleIndex: () => visible().startIndex,
    computeVisibleIndices: visible as never,
  }));

  const measureHeader = useEffectEvent(() => {
    if (!rowsContainer.current!.offsetParent) return;
    const { offsetTop } = rowsContainer.current!;
    // If the content above the rows changes its height, for example because amounts load late, scroll by the
    // difference. So a user who has scrolled down still sees the same rows.
    if (scrollerNode()!.scrollTop > headerHeight) scrollerNode()!.scrollTop += offsetTop - headerHeight;
    setHeaderHeight(offsetTop);
  });
  const begin = useEffectEvent(() => {
    measureHeader();
    if (initialScrollIndex) goTo(initialScrollIndex);
  });
  useLayoutEffect(() => {
    begin();
    const watcher = new ResizeObserver(() => measureHeader());
    watcher.observe(header.current as unknown as Element);
    return () => watcher.disconnect();
  }, []);

  /** The list for which `onEndReached` has already been called. */
  const requestedFor = useRef<T[]>(undefined);
  // Use the position that the virtualizer knows: reading it from the page would make the browser calculate the layout
  // each time.
  const loadMoreNearEnd = useEffectEvent(() => {
    const { scrollOffset, scrollRect } = list;
    if (scrollOffset === null || !scrollRect?.height || data.length === 0) return;
    const left = headerHeight + list.getTotalSize() - scrollOffset - scrollRect.height;
    const isNear =
      left <= onEndReachedThreshold * scrollRect.height ||
      focusedIndex >= data.length - LINES_AROUND_FOCUS * numColumns;
    if (isNear && requestedFor.current !== data) onEndReached?.();
    requestedFor.current = isNear && onEndReached ? data : undefined;
  });
  // Every scroll and every change renders this component again, so this runs often enough.
  useEffect(() => loadMoreNearEnd());
  const applyEstimate = useEffectEvent(
    (size: number) => size !== DEFAULT_ROW_HEIGHT && list.measure({ keepMeasured: true }),
  );
  useLayoutEffect(() => void applyEstimate(estimate), [estimate]);

  const rememberFocusedRow = ({ target }: React.FocusEvent) => {
    const index = getRowIndex(target);
    if (!rowsContainer.current!.contains(target) || !data[index]) return;
    setFocusedRow({ key: keyExtractor(data[index], index), before: LINES_AROUND_FOCUS, after: LINES_AROUND_FOCUS });
  };
  /**
   * Called when the user presses Tab. Renders more rows in the direction of the next control, unless that control is
   * near: the browser can only focus a control that exists in the page.
   */
  const prepareTab = ({ key, shiftKey, target }: React.KeyboardEvent) => {
    if (key !== 'Tab' || !focusedRow) return;
    const controls = getTabStops(rowsContainer.current!);
    const position = controls.indexOf(target as HTMLElement);
    const next = controls[position + (shiftKey ? -1 : 1)];
    if (position < 0 || (next && Math.abs(getRowIndex(next) - focusedIndex) <= LINES_AROUND_FOCUS * numColumns)) return;
    setFocusedRow(shiftKey ? { ...focusedRow, before: LINES_TO_SEARCH } : { ...focusedRow, after: LINES_TO_SEARCH });
  };

  const stickyLine = stickyHeaderIndices?.findLast((index) => index <= (visibleRange?.startIndex ?? 0));
  // Let the rows determine the height of their container only if all rows are rendered and the user hasn't scrolled
  // down. Otherwise, set a fixed height: if rows turned out lower than estimated, the page would shrink, and the
  // browser would change the scroll position.
  const isAsLongAsRows = !isScrolledDown && rows.length * numColumns >= data.length;
  // Browsers scroll a focused control into view. Keep it above a button or bar that covers the bottom edge.
  const bottomPadding = { scrollPaddingBottom: StyleSheet.flatten(contentContainerStyle)?.paddingBottom } as ViewStyle;
  return (
    <ScrollView
      ref={scroller}
      scrollEventThrottle={100}
      contentContainerStyle={contentContainerStyle}
      style={[styles.scroller, bottomPadding]}
      {...props}
    >
      <View ref={header}>{ListHeaderComponent}</View>
      <div
        ref={rowsContainer}
        style={isAsLongAsRows ? rowsStyle : { ...rowsStyle, height }}
        onFocus={rememberFocusedRow}
        onKeyDown={prepareTab}
      >
        {rows.flatMap(({ index: line, start, size }, drawn) => {
          const previousRow = rows[drawn - 1];
          const gapBefore = previousRow?.index === line - 1 ? 0 : start - (previousRow?.end ?? headerHeight);
          const isNeededNow = isWithin(visibleRange, line) || isWithin(linesAroundFocus, line);
          const first = line * numColumns;
          return data
            .slice(first, first + numColumns)
            .map((item, column) => (
              <Row
                key={keyExtractor(item, first + column)}
                item={item}
                next={data[first + column + 1]}
                index={first + column}
                line={line}
                gapBefore={gapBefore}
                placeholderHeight={isNeededNow ? undefined : size}
                width={`${100 / numColumns}%`}
                isSticky={stickyHeaderIndices?.includes(line)}
                isStuck={line === stickyLine}
                measure={column === 0 ? list.measureElement : undefined}
                renderItem={renderItem as never}
                extraData={extraData}
                Separator={ItemSeparatorComponent as SeparatorComponent}
              />
            ));
        })}
      </div>
      {data.length === 0 && ListEmptyComponent}
      {ListFooterComponent}
    </ScrollView>
  );
}

const isWithin = (lines: Pick<Range, 'startIndex' | 'endIndex'> | null, line: number) =>
  lines !== null && line >= lines.startIndex && line <= lines.endIndex;

const getMedian = (sizes: Map<unknown, number>) =>
  [...sizes.values()].toSorted((a, b) => a - b)[Math.floor(sizes.size / 2)]!;

const getRowIndex = (element: Element) => Number(element.closest<HTMLElement>('[data-place]')?.dataset.place);

type SeparatorComponent = React.ComponentType<{ leadingItem: unknown; trailingItem: unknown }> | undefined;

interface RowProps {
  item: unknown;
  next: unknown;
  index: number;
  line: number;
  /** Height of the rows directly before this one that aren't rendered. */
  gapBefore: number;
  /**
   * Height of the empty space that is shown instead of a row outside the visible area, until there is time to render
   * the row.
   */
  placeholderHeight?: number;
  width: string;
  isSticky?: boolean;
  /** Whether this row is the sticky header that is at the top now. */
  isStuck: boolean;
  measure?: (row: HTMLElement | null) => void;
  renderItem: (row: { item: unknown; index: number; extraData: unknown; target: RenderTarget }) => React.ReactElement;
  extraData: unknown;
  Separator: SeparatorComponent;
}

const Row = memo(function Row({ item, next, index, line, gapBefore, placeholderHeight, width, ...of }: RowProps) {
  const { isSticky, isStuck, measure, renderItem, extraData, Separator } = of;
  const isDrawn = useDeferredValue(true, placeholderHeight === undefined) || placeholderHeight === undefined;
  return (
    <div
      ref={measure}
      data-index={line}
      data-place={index}
      style={{
        ...rowStyle,
        ...(isSticky && stickyStyle),
        width,
        marginTop: gapBefore,
        height: isDrawn ? undefined : placeholderHeight,
      }}
    >
      {isDrawn && renderItem({ item, index, extraData, target: isStuck ? 'StickyHeader' : 'Cell' })}
      {isDrawn && Separator && next !== undefined && <Separator leadingItem={item} trailingItem={next} />}
    </div>
  );
});

const rowsStyle = { position: 'relative', display: 'flex', flexWrap: 'wrap', alignContent: 'flex-start' } as const;
const rowStyle = { display: 'flex', flexDirection: 'column', minWidth: 0, contain: 'layout style' } as const;
const stickyStyle = { position: 'sticky', top: 0, zIndex: 1 } as const;

const styles = StyleSheet.create({
  scroller: { overflowAnchor: 'none', scrollPaddingTop: 48 } as ViewStyle,
});
