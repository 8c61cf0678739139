/*
 * Renders one row of the customer service transcript. System entries take an early exit and appear
 * as a centred notice. Other entries get an avatar, a bubble and a foot with the time, and the
 * user's own are mirrored to the opposite side. The foot also shows either a waiting text or a
 * resend link, never both. The component keeps no state of its own: taps and long presses are
 * passed to the callbacks of the parent.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import { MessageBubble, type ScreenRect } from '../../domains/chat/MessageBubble';
import { ResendLink } from '../../domains/chat/MessageRow';
import { MessageTime } from '../../domains/chat/MessageTime';
import { usePrefetchVideo } from '../../domains/chat/useCachedMedia';
import { NOT_SENT_YET, WAITING_FOR_AGENT } from '../../services/customerService/serviceTexts';
import type { TranscriptRow } from '../../services/customerService/transcript';
import { formatTimeWithDateUnlessToday } from '../../services/formats/formatTime';

interface Props {
  row: TranscriptRow;
  /**
   * Only chooses between the two waiting texts, and so has no effect on entries that aren't
   * waiting for an agent.
   */
  isQueued: boolean;
  onOpenMedia: () => void;
  onResend: () => void;
  /** Called on a long press, but only if the message wasn't sent. */
  onLongPress: (at: ScreenRect) => void;
}

/**
 * Shown only for a failed entry that has no waiting text.
 */
const UNSENT_TEXT = '未发送，点击重发';

/** One message by the user, by customer service, or by the app about the status of the chat. */
export function ServiceMessageRow({ row, isQueued, onOpenMedia, onResend, onLongPress }: Props) {
  const { by, entry, conversationID, since, title, related } = row;
  // Stays undefined unless the entry waits for an agent. When set, it takes precedence over the
  // resend link in the foot, even if `sending` is `failed`.
  const waitingText = entry.waitsFor === 'agent' ? (isQueued ? WAITING_FOR_AGENT : NOT_SENT_YET) : undefined;
  // Must stay above the early return for system entries, because React requires hooks to run in
  // the same order on every render. It is therefore also called when there is no video.
  usePrefetchVideo(entry.videoUri);
  // A notice shows only the content of the entry: no time, no resend link and no long press.
  if (by === 'system')
    return (
      <View style={styles.system}>
        <AppText isLongText kind="small" color="textSoft" center style={styles.notice}>
          {entry.content}
        </AppText>
      </View>
    );
  // System entries are gone at this point, so whatever isn't from the user is drawn as customer
  // service.
  const isOwn = by === 'user';
  // Own rows are mirrored by two styles that belong together: `reversed` moves the avatar to the
  // other side, and `atEnd` aligns the bubble and the foot with it. The long-press menu is passed
  // on only for failed entries; otherwise the bubble gets undefined.
  return (
    <View style={[styles.row, isOwn && styles.reversed]}>
      <View style={[styles.face, isOwn && styles.ownFace]}>
        {isOwn ? <AppText strong>我</AppText> : <Icon name="xkefu" size={20} color="onInk" />}
      </View>
      <View style={[styles.column, isOwn && styles.atEnd]}>
        <View style={styles.bubble}>
          <MessageBubble
            senderLabel={isOwn ? '我' : '客服'}
            entry={entry}
            title={title}
            footer={related && related.length > 0 && <RelatedQuestions questions={related} />}
            conversationID={conversationID}
            getSenderName={(sender) => sender ?? ''}
            actions={{
              onOpenMedia,
              onResend,
              // Showing a quoted message has no effect in this chat.
              onShowQuoted: () => {},
              onOpenMenu: entry.sending === 'failed' ? (_, at) => onLongPress(at) : undefined,
            }}
          />
        </View>
        <View style={styles.foot}>
          <MessageTime
            timestamp={entry.timestamp}
            sending={entry.sending}
            sendingSince={since}
            format={formatTimeWithDateUnlessToday}
          />
          {waitingText ? (
            <View style={styles.waiting}>
              <Icon name="xliulanjilu" size={12} color="textSoft" />
              <AppText kind="caption" strong color="textSoft" style={styles.until}>
                {waitingText}
              </AppText>
            </View>
          ) : (
            entry.sending === 'failed' && <ResendLink entry={entry} text={UNSENT_TEXT} onPress={onResend} />
          )}
        </View>
      </View>
    </View>
  );
}

/**
 * The questions are plain text and can't be tapped. Each one is its own React key, so a list must
 * not contain the same question twice. The caller leaves this block out when the list is missing
 * or empty.
 */
const RelatedQuestions = ({ questions }: { questions: string[] }) => (
  <View style={styles.related}>
    <AppText kind="small" color="textSoft">
      您还可能想了解：
    </AppText>
    {questions.map((question) => (
      <AppText isLongText key={question}>
        • {question}
      </AppText>
    ))}
  </View>
);

/**
 * `bubble` and `notice` have fixed maximum widths, while `column`, `waiting` and `until` may
 * shrink, so that a long waiting text can give way inside the row.
 */
const styles = StyleSheet.create({
  system: { alignItems: 'center', paddingHorizontal: space.l, paddingBottom: space.l },
  notice: {
    maxWidth: 300,
    paddingVertical: 6,
    paddingHorizontal: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.sunken,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: space.s,
    paddingHorizontal: space.l,
    paddingBottom: space.l,
  },
  reversed: { flexDirection: 'row-reverse' },
  face: {
    width: 36,
    height: 36,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.ink,
  },
  ownFace: { backgroundColor: colors.lit },
  column: { flexShrink: 1, alignItems: 'flex-start', gap: space.xs },
  bubble: { maxWidth: 268 },
  atEnd: { alignItems: 'flex-end' },
  related: { alignSelf: 'stretch', paddingTop: space.s, borderTopWidth: 1, borderTopColor: colors.line },
  waiting: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: space.xxs },
  until: { flexShrink: 1 },
  foot: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingHorizontal: space.xxs },
});
