import { StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { colors, space } from '../../components/tokens';
import { getReplyAbstract } from '../../services/chat/replyData';
import type { Entry } from '../../services/chat/store/entries';

interface Props {
  entry: Entry;
  /** The message itself, when it is held: what others say about it is only believed without it. */
  quoted?: Entry;
  /** How somebody is called here, by their id. */
  nameOf: (senderId: string | undefined) => string;
  onPress: () => void;
}

/** What a reply answers. */
export function Quote({ entry: { replyToAbstract, replyToSender }, quoted, nameOf, onPress }: Props) {
  const name = nameOf(quoted ? quoted.senderId : replyToSender);
  const words = quoted?.isRevoked ? '[已撤回]' : quoted ? getReplyAbstract(quoted) : replyToAbstract || '[消息]';
  return (
    <Touchable accessibilityRole="link" style={styles.quote} onPress={onPress}>
      <AppText isLongText kind="small" color="textSoft" numberOfLines={2}>
        回复 {name}: {words}
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  quote: { marginBottom: space.xs, paddingLeft: space.s, borderLeftWidth: 3, borderLeftColor: colors.quoteLine },
});
