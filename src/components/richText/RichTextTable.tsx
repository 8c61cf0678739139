import { ScrollView, StyleSheet, View } from 'react-native';

import { colors, radius, space } from '../tokens';
import type { Block, Cell } from './parseHtmlBlocks';

/** A column is as wide as its text, but within these limits. Longer text wraps. */
const [MIN_COLUMN_WIDTH, MAX_COLUMN_WIDTH] = [104, 220];

interface Props {
  rows: Cell[][];
  /** Width of the text around the table. If the table is wider, it scrolls. */
  width: number;
  /** Margin of the page on the right, over which a wide table extends to the edge of the screen. */
  rightMargin?: number;
  /** Renders the content of a cell. `isHeader` tells whether the cell is the title of a column or row. */
  renderCell: (blocks: Block[], isHeader: boolean) => React.ReactNode;
}

/** A table in HTML from the server. It scrolls sideways if it is wider than the text. */
export function RichTextTable({ rows, width, rightMargin = 0, renderCell }: Props) {
  const naturalWidths = getColumnWidths(rows);
  const totalWidth = naturalWidths.reduce((total, column) => total + column, 0);
  const scrolls = totalWidth > width;
  // Widen the columns of a narrow table, so that it is as wide as the text.
  const columns = scrolls ? naturalWidths : naturalWidths.map((column) => (column * (width - 2)) / totalWidth);
  const getCellWidth = (start: number, span: number) =>
    columns.slice(start, start + span).reduce((total, column) => total + column, 0);

  return (
    <ScrollView
      horizontal
      nestedScrollEnabled
      scrollEnabled={scrolls}
      showsHorizontalScrollIndicator={false}
      // Keyboard users can focus the table, to scroll it with the arrow keys.
      {...(scrolls && { tabIndex: 0 as const, accessibilityLabel: '表格' })}
      style={[styles.frame, scrolls && [styles.open, { marginRight: -rightMargin }]]}
    >
      <View role="table">
        {rows.map((row, index) => {
          let column = 0;
          const isHeaderRow = row.every(({ isHeader }) => isHeader) || index === 0;
          return (
            <View key={index} role="row" style={[styles.row, index > 0 && styles.line, isHeaderRow && styles.header]}>
              {row.map(({ blocks, isHeader, span }, cellIndex) => {
                const start = column;
                column += span;
                return (
                  <View
                    key={cellIndex}
                    role={isHeader || isHeaderRow ? 'columnheader' : 'cell'}
                    style={[styles.cell, { width: getCellWidth(start, span) }]}
                  >
                    {renderCell(blocks, isHeader || isHeaderRow)}
                  </View>
                );
              })}
            </View>
          );
        })}
      </View>
    </ScrollView>
  );
}

function getColumnWidths(rows: Cell[][]): number[] {
  const widths: number[] = [];
  for (const row of rows) {
    let column = 0;
    for (const { blocks, span } of row) {
      const columnWidth =
        Math.min(MAX_COLUMN_WIDTH, Math.max(MIN_COLUMN_WIDTH, estimateTextWidth(blocks) + 2 * space.m)) / span;
      for (const end = column + span; column < end; column += 1)
        widths[column] = Math.max(widths[column] ?? 0, columnWidth);
    }
  }
  return widths;
}

/** Estimates the width of the longest line in points: 15 for a Chinese character, 9 for a letter or a digit. */
const estimateTextWidth = (blocks: Block[]): number =>
  Math.max(
    0,
    ...blocks.map((block) => {
      if (block.kind !== 'words') return MAX_COLUMN_WIDTH;
      const lines = block.spans
        .map(({ text }) => text)
        .join('')
        .split('\n');
      return Math.max(
        ...lines.map((line) => [...line].reduce((totalWidth, sign) => totalWidth + (sign > '\u2000' ? 15 : 9), 0)),
      );
    }),
  );

const styles = StyleSheet.create({
  frame: { flexGrow: 0, borderRadius: radius.m, borderWidth: 1, borderColor: colors.line },
  /** A wide table has no border on the right, where it reaches the edge of the screen. */
  open: { borderTopRightRadius: 0, borderBottomRightRadius: 0, borderRightWidth: 0 },
  row: { flexDirection: 'row' },
  line: { borderTopWidth: 1, borderTopColor: colors.line },
  header: { backgroundColor: colors.background },
  cell: { paddingVertical: 10, paddingHorizontal: space.m },
});
