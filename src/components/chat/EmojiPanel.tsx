/*
 * Shows the emoji in a scrolling grid and hands the pressed one to `onPick`.
 */
import { ScrollView, StyleSheet } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { space } from '../tokens';

/**
 * Spreading splits the string by code points, so an emoji built from several of them would fall
 * apart here. Each face is also a React key and must occur only once.
 */
const FACES = [...'😀😃😄😁😆😅😂🤣😊😇🙂🙃😉😌😍🥰😘😗😙😚😋😛😝😜🤪🤨🧐🤓😎🤩🥳😏😒😞😔😟😕🙁😣😖'];

/** A tap on a face sends it. */
export const EmojiPanel = ({ onPick }: { onPick: (emoji: string) => void }) => (
  <ScrollView style={styles.panel} contentContainerStyle={styles.faces}>
    {FACES.map((face) => (
      <Touchable key={face} accessibilityLabel={`发送${face}`} style={styles.face} onPress={() => onPick(face)}>
        <AppText style={styles.drawn}>{face}</AppText>
      </Touchable>
    ))}
  </ScrollView>
);

/**
 * Eight faces fill a row: 8 × 12.5 % = 100 %.
 */
const styles = StyleSheet.create({
  panel: { height: 220 },
  faces: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: space.s },
  face: { width: '12.5%', height: 44, alignItems: 'center', justifyContent: 'center' },
  drawn: { fontSize: 28, lineHeight: 36 },
});
