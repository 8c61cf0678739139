import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { openLink } from '../../platform/links';
import { AppText } from '../AppText';
import { Picture } from '../Picture';
import { space } from '../tokens';
import { Touchable } from '../Touchable';
import { readBlocks, type Block, type Span } from './readBlocks';

interface Props {
  html?: string | null;
  /** Pictures are never wider. */
  contentWidth: number;
  /** Inside a card, or in a page that keeps its own margins. */
  surface?: 'card' | 'plain';
}

/** A description that the server wrote in HTML, in one typography whatever its author chose. */
export function ProductDetailRichText({ html, contentWidth, surface = 'card' }: Props) {
  const text = String(html ?? '').trim();
  if (!text) return null;
  return (
    <View style={surface === 'card' ? styles.card : styles.plain}>
      <Blocks blocks={readBlocks(text)} width={contentWidth} />
    </View>
  );
}

interface BlocksProps {
  blocks: Block[];
  width: number;
  quoted?: boolean;
}

// The blocks of a text never change places, so their number names them.
const Blocks = ({ blocks, ...place }: BlocksProps) =>
  blocks.map((block, index) => <OneBlock key={index} block={block} {...place} />);

function OneBlock({ block, width, quoted }: Omit<BlocksProps, 'blocks'> & { block: Block }) {
  switch (block.kind) {
    case 'gap':
      return <View style={styles.gap} />;
    case 'words':
      return (
        <AppText style={[styles.text, styles[block.role], quoted && styles.quoted]}>
          {block.spans.map((span, index) => (
            <Words key={index} {...span} />
          ))}
        </AppText>
      );
    case 'picture':
      return <RichPicture {...block} width={width} />;
    case 'quote':
      return (
        <View style={styles.quote}>
          <Blocks blocks={block.blocks} width={width} quoted />
        </View>
      );
    case 'list':
      return (
        <View style={styles.list}>
          {block.items.map((item, index) => (
            <View key={index} style={styles.item}>
              <AppText style={[styles.text, quoted && styles.quoted, styles.marker]}>{block.ordered ? `${index + 1}.` : '•'}</AppText>
              <View style={styles.itemBody}>
                <Blocks blocks={item} width={width} quoted={quoted} />
              </View>
            </View>
          ))}
        </View>
      );
  }
}

const Words = ({ text, strong, emphasis, link }: Span) => (
  <Text
    style={[strong && styles.strong, emphasis && styles.emphasis, link && styles.link]}
    {...(link && { accessibilityRole: 'link', onPress: () => void openLink(link) })}
  >
    {text}
  </Text>
);

/** As wide as it was made, or as there is room; its height follows once it is known. */
function RichPicture({ uri, label, link, width }: Extract<Block, { kind: 'picture' }> & { width: number }) {
  const [size, setSize] = useState({ width, height: width / 2 });
  const picture = (
    <Picture
      uri={uri}
      label={label}
      onSize={setSize}
      style={[styles.picture, { width: Math.min(size.width, width), aspectRatio: size.width / size.height }]}
    />
  );
  return link ? <Touchable accessibilityRole="link" accessibilityLabel={label} onPress={() => void openLink(link)}>{picture}</Touchable> : picture;
}

const HEADING = { color: '#111827', fontWeight: '700', marginTop: 12, marginBottom: 8 } as const;

/** The look that those who write the descriptions count on. */
const styles = StyleSheet.create({
  card: { paddingHorizontal: space.m, paddingBottom: space.m },
  plain: { paddingBottom: space.xs },
  text: { fontSize: 15, lineHeight: 24, color: '#374151' },
  quoted: { color: '#64748b' },
  paragraph: { marginBottom: 10 },
  heading1: { ...HEADING, fontSize: 20, lineHeight: 28 },
  heading2: { ...HEADING, fontSize: 18, lineHeight: 26 },
  heading3: { ...HEADING, fontSize: 16, lineHeight: 24, marginTop: 10, marginBottom: 6 },
  strong: { color: '#111827', fontWeight: '700' },
  emphasis: { fontStyle: 'italic' },
  link: { color: '#2563eb', textDecorationLine: 'underline' },
  gap: { height: 8 },
  list: { marginVertical: 8 },
  item: { flexDirection: 'row', marginBottom: 6 },
  itemBody: { flex: 1 },
  marker: { width: 20 },
  quote: { marginVertical: 8, paddingLeft: 12, borderLeftWidth: 3, borderLeftColor: '#cbd5e1' },
  picture: { alignSelf: 'center', maxWidth: '100%', marginVertical: 8 },
});
