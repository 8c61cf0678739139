import { ScrollView, StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { space } from '../../components/tokens';

const DEFAULT_EMOJIS = [...'😀😃😄😁😆😅😂🤣😊😇🙂🙃😉😌😍🥰😘😗😙😚😋😛😝😜🤪🤨🧐🤓😎🤩🥳😏😒😞😔😟😕🙁😣😖'];

interface Props {
  emojis?: string[];
  /** What a tap does, for screen readers: "发送" (send) or "输入" (type). */
  verb?: string;
  onPick: (emoji: string) => void;
}

/** Panel of emojis. The screen decides whether a tap sends the emoji or adds it to the text. */
export const EmojiPanel = ({ emojis = DEFAULT_EMOJIS, verb = '发送', onPick }: Props) => (
  <ScrollView style={styles.panel} contentContainerStyle={styles.faces}>
    {emojis.map((emoji) => (
      <Touchable key={emoji} accessibilityLabel={`${verb}${emoji}`} style={styles.face} onPress={() => onPick(emoji)}>
        <AppText style={styles.drawn}>{emoji}</AppText>
      </Touchable>
    ))}
  </ScrollView>
);

const styles = StyleSheet.create({
  panel: { height: 220 },
  faces: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: space.s },
  face: { width: '12.5%', height: 44, alignItems: 'center', justifyContent: 'center' },
  drawn: { fontSize: 28, lineHeight: 36 },
});
