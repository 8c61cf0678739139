import { StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { colors, space } from '../../components/tokens';
import { getReplyAbstract } from '../../services/chat/replyData';
import type { Entry } from '../../services/chat/store/entries';

interface Props {
  entry: Entry;
  /**
   * The quoted message, if it is loaded. Otherwise, the text that came with the reply is shown, which the reply's
   * sender could have forged.
   */
  quoted?: Entry;
  getSenderName: (senderId: string | undefined) => string;
  onPress: () => void;
}

/** Shows the quoted message above a reply. A press scrolls to the quoted message. */
export function MessageQuote({ entry: { replyToAbstract, replyToSender }, quoted, getSenderName, onPress }: Props) {
  const name = getSenderName(quoted ? quoted.senderId : replyToSender);
  const text = quoted?.isRevoked ? '[已撤回]' : quoted ? getReplyAbstract(quoted) : replyToAbstract || '[消息]';
  return (
    <Touchable accessibilityRole="link" style={styles.quote} onPress={onPress}>
      <AppText isLongText kind="small" color="textSoft" numberOfLines={2}>
        回复 {name}: {text.replace(/\s*\n\s*/g, ' ')}
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  quote: { marginBottom: space.xs, paddingLeft: space.s, borderLeftWidth: 3, borderLeftColor: colors.quoteLine },
});
