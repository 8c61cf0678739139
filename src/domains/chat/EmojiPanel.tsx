import { ScrollView, StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { space } from '../../components/tokens';

const FACES = [...'😀😃😄😁😆😅😂🤣😊😇🙂🙃😉😌😍🥰😘😗😙😚😋😛😝😜🤪🤨🧐🤓😎🤩🥳😏😒😞😔😟😕🙁😣😖'];

interface Props {
  faces?: string[];
  /** What a tap on a face does, for those who hear the screen. */
  verb?: string;
  onPick: (emoji: string) => void;
}

/** Faces to choose from. The screen says whether a tap sends or writes. */
export const EmojiPanel = ({ faces = FACES, verb = '发送', onPick }: Props) => (
  <ScrollView style={styles.panel} contentContainerStyle={styles.faces}>
    {faces.map((face) => (
      <Touchable key={face} accessibilityLabel={`${verb}${face}`} style={styles.face} onPress={() => onPick(face)}>
        <AppText style={styles.drawn}>{face}</AppText>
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
