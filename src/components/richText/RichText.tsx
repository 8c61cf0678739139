import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { openLink } from '../../platform/otherApps/links';
import { AppText } from '../base/AppText';
import { Figure } from '../base/Figure';
import { Picture } from '../base/Picture';
import { Touchable } from '../base/Touchable';
import { colors, radius, READING_GROWTH, space, typography, type Color } from '../tokens';
import { lookOf, type RichTextLook, type TextSize } from './looks';
import { readBlocks, type Block, type Span } from './readBlocks';
import { Table } from './Table';

interface Props {
  html: string;
  /** Pictures are never wider. */
  width: number;
  textSize?: TextSize;
  linkColor?: Color;
  underlined?: boolean;
  /** The page's margin at the right: a table that is wider than the page runs over it to the screen's edge. */
  margin?: number;
}

/** A text that the server wrote in HTML. Nothing in it runs, and only what is known here is drawn. */
export const RichText = ({ html, textSize = 17, linkColor = 'accentText', underlined = false, ...place }: Props) => (
  <Blocks blocks={readBlocks(html)} look={lookOf(textSize, linkColor, underlined)} {...place} />
);

export interface Place {
  width: number;
  margin?: number;
  look: RichTextLook;
  quoted?: boolean;
}

// The blocks of a text never change places, so their number names them.
const Blocks = ({ blocks, ...place }: Place & { blocks: Block[] }) => (
  <View style={{ gap: place.look.gap }}>
    {blocks.map((block, index) => (
      <OneBlock key={index} block={block} {...place} />
    ))}
  </View>
);

function OneBlock({ block, ...place }: Place & { block: Block }) {
  const { look, quoted } = place;
  switch (block.kind) {
    case 'gap':
      return <View style={styles.gap} />;
    case 'words': {
      const isHeading = block.role.startsWith('heading');
      return (
        <AppText
          reading={!isHeading}
          accessibilityRole={isHeading ? 'header' : undefined}
          style={[look[block.role], quoted && styles.quoted]}
        >
          {block.spans.map((span, index) => (
            <Words key={index} {...span} look={look} />
          ))}
        </AppText>
      );
    }
    case 'picture':
      return <RichPicture {...block} width={place.width} />;
    case 'quote':
      return (
        <View style={styles.quote}>
          <Blocks {...place} margin={0} blocks={block.blocks} quoted />
        </View>
      );
    case 'table':
      return (
        <Table
          {...place}
          rows={block.rows}
          draw={(blocks, named) => <Blocks look={cellLook(look, named)} width={place.width} blocks={blocks} />}
        />
      );
    case 'list':
      return (
        <View style={block.ordered ? styles.steps : styles.points}>
          {block.items.map((item, index) => (
            <View key={index} style={styles.item}>
              <Marker line={look.line}>
                {block.ordered ? (
                  <Figure color="accentText" style={styles.number}>
                    {(block.start ?? 1) + index}
                  </Figure>
                ) : (
                  <View style={styles.dot} />
                )}
              </Marker>
              <View style={styles.itemBody}>
                <Blocks {...place} margin={0} width={place.width - MARKER - space.m} blocks={item} />
              </View>
            </View>
          ))}
        </View>
      );
  }
}

/** Beside the first line of its item, however large that is. */
function Marker({ line, children }: { line: number; children: React.ReactNode }) {
  const { fontScale } = useWindowDimensions();
  return <View style={[styles.marker, { height: line * Math.min(fontScale, READING_GROWTH) }]}>{children}</View>;
}

function cellLook(look: RichTextLook, named: boolean): RichTextLook {
  const text = named ? styles.name : styles.cell;
  return { ...look, text, paragraph: text, gap: space.xs };
}

const Words = ({ text, strong, struck, underlined, code, link, look }: Span & { look: RichTextLook }) => (
  <Text
    style={[
      strong && look.strong,
      code && look.code,
      link && look.link,
      underlined && styles.underlined,
      struck && (underlined ? styles.both : styles.struck),
    ]}
    {...(link && { accessibilityRole: 'link', onPress: () => void openLink(link) })}
  >
    {text}
  </Text>
);

/** As wide as its author wanted it, else as it was made, or as there is room. Its shape follows once it is known. */
function RichPicture({ uri, label, link, size: told, width }: Extract<Block, { kind: 'picture' }> & { width: number }) {
  const [size, setSize] = useState(told ?? { width, height: width / 2 });
  const picture = (
    <Picture
      uri={uri}
      label={label}
      onSize={setSize}
      style={[
        styles.picture,
        { width: Math.min(told?.width ?? size.width, width), aspectRatio: size.width / size.height },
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

const MARKER = 20;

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
  marker: { minWidth: MARKER, alignItems: 'center', justifyContent: 'center' },
  number: { textAlign: 'center' },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.accent },
  itemBody: { flex: 1 },
  quote: { paddingVertical: space.xs, paddingLeft: space.l, borderLeftWidth: 4, borderLeftColor: colors.lit },
  quoted: { fontSize: 15, lineHeight: 24, color: colors.textSoft },
  picture: { alignSelf: 'center', maxWidth: '100%', borderRadius: radius.m },
});
