import { useState } from 'react';
import { StyleSheet, Text, View, type TextStyle, type ViewStyle } from 'react-native';

import { openLink } from '../../platform/links';
import { AppText } from '../base/AppText';
import { Picture } from '../base/Picture';
import { Touchable } from '../base/Touchable';
import { readBlocks, type Block, type Role, type Span } from './readBlocks';

/** The typography of one kind of text. */
export interface RichTextLook extends Partial<Record<Role, TextStyle>> {
  /** All words start from here. */
  text: TextStyle;
  strong: TextStyle;
  link: TextStyle;
  code?: TextStyle;
  /** The words in a quote. */
  quoted?: TextStyle;
  quote: ViewStyle;
  list: ViewStyle;
  item: ViewStyle;
  /** The number or dot of an item; its width indents the list. */
  marker: TextStyle;
}

interface Props {
  html: string;
  /** Pictures are never wider. */
  width: number;
  look: RichTextLook;
}

/** A text that the server wrote in HTML. Nothing in it runs, and only what is known here is drawn. */
export const RichText = ({ html, ...place }: Props) => (
  <View>
    <Blocks blocks={readBlocks(html)} {...place} />
  </View>
);

interface BlocksProps extends Omit<Props, 'html'> {
  blocks: Block[];
  quoted?: boolean;
}

// The blocks of a text never change places, so their number names them.
const Blocks = ({ blocks, ...place }: BlocksProps) =>
  blocks.map((block, index) => <OneBlock key={index} block={block} {...place} />);

function OneBlock({ block, ...place }: Omit<BlocksProps, 'blocks'> & { block: Block }) {
  const { look, quoted } = place;
  switch (block.kind) {
    case 'gap':
      return <View style={styles.gap} />;
    case 'words':
      return (
        <AppText style={[look.text, look[block.role], quoted && look.quoted]}>
          {block.spans.map((span, index) => (
            <Words key={index} {...span} look={look} />
          ))}
        </AppText>
      );
    case 'picture':
      return <RichPicture {...block} width={place.width} />;
    case 'quote':
      return (
        <View style={look.quote}>
          <Blocks {...place} blocks={block.blocks} quoted />
        </View>
      );
    case 'list':
      return (
        <View style={look.list}>
          {block.items.map((item, index) => (
            <View key={index} style={[styles.item, look.item]}>
              <AppText style={[look.text, quoted && look.quoted, look.marker]}>
                {block.ordered ? `${index + 1}.` : '•'}
              </AppText>
              <View style={styles.itemBody}>
                <Blocks {...place} blocks={item} />
              </View>
            </View>
          ))}
        </View>
      );
  }
}

const Words = ({ text, strong, emphasis, code, link, look }: Span & { look: RichTextLook }) => (
  <Text
    style={[strong && look.strong, emphasis && styles.emphasis, code && look.code, link && look.link]}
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
  return link ? (
    <Touchable accessibilityRole="link" accessibilityLabel={label} onPress={() => void openLink(link)}>
      {picture}
    </Touchable>
  ) : (
    picture
  );
}

const styles = StyleSheet.create({
  emphasis: { fontStyle: 'italic' },
  gap: { height: 8 },
  item: { flexDirection: 'row' },
  itemBody: { flex: 1 },
  picture: { alignSelf: 'center', maxWidth: '100%', marginVertical: 8 },
});
