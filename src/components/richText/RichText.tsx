/*
 * Turns HTML into a list of blocks and draws them as native views. `RichText` parses the HTML and
 * chooses the text styles, then `Blocks` gives each block to `BlockView`, which picks the view by
 * the kind of block. Quotes, list items and table cells contain blocks themselves, so they lead
 * back to `Blocks` with an adapted context. The only state kept here is the size of an image.
 */
import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { openLink } from '../../platform/otherApps/links';
import { AppText } from '../base/AppText';
import { NumberText } from '../base/NumberText';
import { Picture } from '../base/Picture';
import { Touchable } from '../base/Touchable';
import { colors, MAX_LONG_TEXT_SCALE, radius, space, typography, type Color } from '../tokens';
import { parseHtmlBlocks, type Block, type Span } from './parseHtmlBlocks';
import { getRichTextStyles, type RichTextStyles, type TextSize } from './richTextStyles';
import { RichTextTable } from './RichTextTable';

interface Props {
  html: string;
  /** Width of the text. Images are never wider. */
  width: number;
  textSize?: TextSize;
  linkColor?: Color;
  underlined?: boolean;
  /** Margin of the page on the right. A wide table extends over this margin to the edge of the screen. */
  rightMargin?: number;
}

/**
 * Renders HTML from the server as native text, images, lists and tables. Scripts are never run, and unknown elements
 * only show their text.
 */
export const RichText = ({ html, textSize = 17, linkColor = 'accentText', underlined = false, ...context }: Props) => (
  <Blocks blocks={parseHtmlBlocks(html)} textStyles={getRichTextStyles(textSize, linkColor, underlined)} {...context} />
);

/**
 * What a block takes over from the text around it. It is handed on at each level of nesting, so
 * whatever is left out there is missing further down: the blocks in a table cell get neither
 * `rightMargin` nor `quoted`.
 */
export interface BlockContext {
  width: number;
  rightMargin?: number;
  textStyles: RichTextStyles;
  quoted?: boolean;
}

// The index is a safe key, since the blocks of a text never change their order.
const Blocks = ({ blocks, ...context }: BlockContext & { blocks: Block[] }) => (
  <View style={{ gap: context.textStyles.gap }}>
    {blocks.map((block, index) => (
      <BlockView key={index} block={block} {...context} />
    ))}
  </View>
);

function BlockView({ block, ...context }: BlockContext & { block: Block }) {
  const { textStyles, quoted } = context;
  switch (block.kind) {
    case 'gap':
      return <View style={styles.gap} />;
    // The style for quotes comes last, so its size, line height and colour replace those of the
    // role, even for a heading.
    case 'words': {
      const isHeading = block.role.startsWith('heading');
      return (
        <AppText
          isLongText={!isHeading}
          accessibilityRole={isHeading ? 'header' : undefined}
          style={[textStyles[block.role], quoted && styles.quoted]}
        >
          {block.spans.map((span, index) => (
            <StyledText key={index} {...span} textStyles={textStyles} />
          ))}
        </AppText>
      );
    }
    case 'picture':
      return <RichTextImage {...block} width={context.width} />;
    // The right margin is 0 because a wide table would otherwise extend over the margin of the
    // page and leave the quote. `quoted` stays in the context, so lists within the quote look the
    // same.
    case 'quote':
      return (
        <View style={styles.quote}>
          <Blocks {...context} rightMargin={0} blocks={block.blocks} quoted />
        </View>
      );
    case 'table':
      // Images in a cell get the width of the whole text as their limit. The `maxWidth` in their
      // own style keeps them within the cell.
      return (
        <RichTextTable
          {...context}
          rows={block.rows}
          renderCell={(blocks, isHeader) => (
            <Blocks textStyles={getCellStyles(textStyles, isHeader)} width={context.width} blocks={blocks} />
          )}
        />
      );
    // Numbers follow the position of the item: with a `start` of 3, the second item shows 3 + 1 =
    // 4. Each level of nesting takes the marker and the gap off the width, so that images and
    // tables are measured against the room that is left.
    case 'list':
      return (
        <View style={block.ordered ? styles.steps : styles.points}>
          {block.items.map((item, index) => (
            <View key={index} style={styles.item}>
              <Marker line={textStyles.line}>
                {block.ordered ? (
                  <NumberText color="accentText" style={styles.number}>
                    {(block.start ?? 1) + index}
                  </NumberText>
                ) : (
                  <View style={styles.dot} />
                )}
              </Marker>
              <View style={styles.itemBody}>
                <Blocks {...context} rightMargin={0} width={context.width - MARKER_WIDTH - space.m} blocks={item} />
              </View>
            </View>
          ))}
        </View>
      );
  }
}

/** The dot or number of a list item, vertically centred on the first line of the item. */
function Marker({ line, children }: { line: number; children: React.ReactNode }) {
  const { fontScale } = useWindowDimensions();
  // The height of one line follows the font size of the system up to the limit: a line of 28 at a
  // scale of 1.25 gives 35, if the limit allows it. With a fixed height, the marker would sit too
  // high beside enlarged text.
  return <View style={[styles.marker, { height: line * Math.min(fontScale, MAX_LONG_TEXT_SCALE) }]}>{children}</View>;
}

/**
 * Replaces both `text` and `paragraph`, so that plain words look alike in a cell whichever of
 * these roles they have. Headings and links keep their styles. The result is a copy, since the
 * blocks outside the table still use the original.
 */
function getCellStyles(textStyles: RichTextStyles, isHeader: boolean): RichTextStyles {
  const text = isHeader ? styles.name : styles.cell;
  return { ...textStyles, text, paragraph: text, gap: space.xs };
}

const StyledText = ({
  text,
  strong,
  struck,
  underlined,
  code,
  link,
  textStyles,
}: Span & { textStyles: RichTextStyles }) => (
  <Text
    style={[
      strong && textStyles.strong,
      code && textStyles.code,
      link && textStyles.link,
      underlined && styles.underlined,
      struck && (underlined ? styles.both : styles.struck),
    ]}
    {...(link && { accessibilityRole: 'link', onPress: () => void openLink(link) })}
  >
    {text}
  </Text>
);

/**
 * An image within the text. It has the width that the HTML asks for, or its original width, but is never wider than the
 * text. Its height is a guess until it has loaded.
 */
function RichTextImage({
  uri,
  label,
  link,
  size: givenSize,
  width,
}: Extract<Block, { kind: 'picture' }> & { width: number }) {
  // Without a size from the HTML, the image starts twice as wide as high: 358 by 179 in a text 358
  // wide. Once the real size is reported, it replaces this guess.
  const [size, setSize] = useState(givenSize ?? { width, height: width / 2 });
  // A width from the HTML still counts after loading, while the ratio then comes from the image:
  // an icon given as 24 by 24 whose file is 300 by 200 ends up 24 by 16.
  const picture = (
    <Picture
      uri={uri}
      label={label}
      onNaturalSize={setSize}
      style={[
        styles.picture,
        { width: Math.min(givenSize?.width ?? size.width, width), aspectRatio: size.width / size.height },
      ]}
    />
  );
  return link ? (
    <Touchable accessibilityRole="link" accessibilityLabel={label} onPress={() => void openLink(link)}>
      {picture}
    </Touchable>
  ) : (
    picture
  );
}

/**
 * Serves both as the minimum width of the marker and as the part of an item's width that its
 * blocks can't use, so the two stay in step.
 */
const MARKER_WIDTH = 20;

/**
 * Underline and strikethrough share the property `textDecorationLine`, where a later style
 * replaces an earlier one. Text with both therefore needs the style `both`.
 */
const styles = StyleSheet.create({
  gap: { height: 8 },
  struck: { textDecorationLine: 'line-through' },
  underlined: { textDecorationLine: 'underline' },
  both: { textDecorationLine: 'underline line-through' },
  name: { ...typography.small, fontWeight: '600' },
  cell: { ...typography.body, fontVariant: ['tabular-nums'] },
  steps: { gap: space.s },
  points: { gap: space.xs },
  item: { flexDirection: 'row', gap: space.m },
  marker: { minWidth: MARKER_WIDTH, alignItems: 'center', justifyContent: 'center' },
  number: { textAlign: 'center' },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.accent },
  itemBody: { flex: 1 },
  quote: { paddingVertical: space.xs, paddingLeft: space.l, borderLeftWidth: 4, borderLeftColor: colors.lit },
  quoted: { fontSize: 15, lineHeight: 24, color: colors.textSoft },
  picture: { alignSelf: 'center', maxWidth: '100%', borderRadius: radius.m },
});
