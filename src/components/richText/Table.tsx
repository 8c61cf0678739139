import { ScrollView, StyleSheet, View } from 'react-native';

import { colors, radius, space } from '../tokens';
import type { Block, Cell } from './readBlocks';

/** A column is as wide as its words, within these bounds; longer ones take several lines. */
const [NARROWEST, WIDEST] = [104, 220];

interface Props {
  rows: Cell[][];
  /** What the text has; a wider table scrolls. */
  width: number;
  /** At its right the page ends; a wide table goes on to there. */
  margin?: number;
  /** Draws what stands in a cell; `named` for one that names its column or row. */
  draw: (blocks: Block[], named: boolean) => React.ReactNode;
}

/** A table from the server. One that is wider than the page scrolls sideways. */
export function Table({ rows, width, margin = 0, draw }: Props) {
  const natural = columnWidths(rows);
  const sum = natural.reduce((total, column) => total + column, 0);
  const scrolls = sum > width;
  // What is left of the page is shared out, so that the last column ends where the text does.
  const columns = scrolls ? natural : natural.map((column) => (column * (width - 2)) / sum);
  const widthFrom = (start: number, span: number) =>
    columns.slice(start, start + span).reduce((total, column) => total + column, 0);

  return (
    <ScrollView
      horizontal
      nestedScrollEnabled
      scrollEnabled={scrolls}
      showsHorizontalScrollIndicator={false}
      // A keyboard reaches what lies beyond the edge.
      {...(scrolls && { tabIndex: 0 as const, accessibilityLabel: '表格' })}
      style={[styles.frame, scrolls && [styles.open, { marginRight: -margin }]]}
    >
      <View role="table">
        {rows.map((row, index) => {
          let column = 0;
          const named = row.every(({ head }) => head) || index === 0;
          return (
            <View key={index} role="row" style={[styles.row, index > 0 && styles.line, named && styles.head]}>
              {row.map(({ blocks, head, span }, place) => {
                const start = column;
                column += span;
                return (
                  <View
                    key={place}
                    role={head || named ? 'columnheader' : 'cell'}
                    style={[styles.cell, { width: widthFrom(start, span) }]}
                  >
                    {draw(blocks, head || named)}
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

function columnWidths(rows: Cell[][]): number[] {
  const widths: number[] = [];
  for (const row of rows) {
    let column = 0;
    for (const { blocks, span } of row) {
      const each = Math.min(WIDEST, Math.max(NARROWEST, wordsWidth(blocks) + 2 * space.m)) / span;
      for (const end = column + span; column < end; column += 1) widths[column] = Math.max(widths[column] ?? 0, each);
    }
  }
  return widths;
}

/** About how wide the longest line is: a Chinese sign takes its size, a letter or digit some 0.6 of it. */
const wordsWidth = (blocks: Block[]): number =>
  Math.max(
    0,
    ...blocks.map((block) => {
      if (block.kind !== 'words') return WIDEST;
      const lines = block.spans
        .map(({ text }) => text)
        .join('')
        .split('\n');
      return Math.max(...lines.map((line) => [...line].reduce((sum, sign) => sum + (sign > '\u2000' ? 15 : 9), 0)));
    }),
  );

const styles = StyleSheet.create({
  frame: { flexGrow: 0, borderRadius: radius.m, borderWidth: 1, borderColor: colors.line },
  /** It goes on beyond the edge. */
  open: { borderTopRightRadius: 0, borderBottomRightRadius: 0, borderRightWidth: 0 },
  row: { flexDirection: 'row' },
  line: { borderTopWidth: 1, borderTopColor: colors.line },
  head: { backgroundColor: colors.background },
  cell: { paddingVertical: 10, paddingHorizontal: space.m },
});
