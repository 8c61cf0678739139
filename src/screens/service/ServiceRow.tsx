/*
 * Turns one transcript row into its view, with the layout chosen by who is speaking. What the app
 * itself says becomes a centred notice; what the user or the service says becomes a bubble with a
 * face beside it and a line below. That line holds the time, followed by the row's waiting text
 * or, failing that, a link for sending a failed entry again. Everything shown comes from `row`,
 * and everything the user does leaves through the three callbacks.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import { MessageBubble, type Spot } from '../../domains/chat/MessageBubble';
import { FailureLink } from '../../domains/chat/MessageRow';
import { TimeLabel } from '../../domains/chat/TimeLabel';
import { useFetchedAhead } from '../../domains/chat/useMedium';
import type { TranscriptRow } from '../../services/customerService/transcript';
import { formatClock } from '../../services/formats/formatTime';

interface Props {
  row: TranscriptRow;
  /**
   * Handed to the bubble unchanged and called without the entry, so the parent has to bind it to
   * the right row.
   */
  onOpenMedium: () => void;
  /**
   * Reachable from two places: the actions of the bubble and the failure link below it.
   */
  onResend: () => void;
  /** Of what has not gone out. */
  onHold: (at: Spot) => void;
}

/**
 * The wording of the failure link, which needs `sending` to be `failed` and `waitingText` to be
 * empty.
 */
const UNSENT = '未发送，点击重发';

/** One thing that was said: by the user, by the service, or by the app on how it stands. */
export function ServiceRow({ row, onOpenMedium, onResend, onHold }: Props) {
  // `waitingText` arrives ready to show, so this component needn't know the phase of the chat. An
  // empty or missing text makes room for the failure link.
  const { by, entry, conversationID, since, title, related, waitingText } = row;
  // A hook, and so called before the first return: if system rows skipped it, a row that changed
  // its kind would break React's order of hooks.
  useFetchedAhead(entry.videoUri);
  // Leaves before the face, the bubble and the foot are built, so none of the callbacks is used
  // for a system row.
  if (by === 'system')
    return (
      <View style={styles.system}>
        <AppText isLongText kind="small" color="textSoft" center style={styles.notice}>
          {entry.content}
        </AppText>
      </View>
    );
  // From here on there are two sides only: a `by` other than `user` gets the service's icon and
  // label.
  const isOwn = by === 'user';
  // The related questions go into the bubble only if there is at least one; an empty list would
  // otherwise leave a heading with nothing under it. Holding the bubble is wired up for failed
  // entries alone, and the first argument of that handler is ignored because the parent already
  // knows the row. A missing sender name becomes an empty string.
  return (
    <View style={[styles.row, isOwn && styles.reversed]}>
      <View style={[styles.face, isOwn && styles.ownFace]}>
        {isOwn ? <AppText strong>我</AppText> : <Icon name="xkefu" size={20} color="onInk" />}
      </View>
      <View style={[styles.column, isOwn && styles.atEnd]}>
        <View style={styles.bubble}>
          <MessageBubble
            speaker={isOwn ? '我' : '客服'}
            entry={entry}
            title={title}
            foot={related && related.length > 0 && <Related questions={related} />}
            conversationID={conversationID}
            nameOf={(sender) => sender ?? ''}
            actions={{
              onOpenMedium,
              onResend,
              // The action is filled with an empty function, so asking for a quoted message does
              // nothing here.
              onShowQuoted: () => {},
              onHold: entry.sending === 'failed' ? (_, at) => onHold(at) : undefined,
            }}
          />
        </View>
        <View style={styles.foot}>
          <TimeLabel timestamp={entry.timestamp} sending={entry.sending} since={since} write={formatClock} />
          {waitingText ? (
            <View style={styles.waiting}>
              <Icon name="xliulanjilu" size={12} color="textSoft" />
              <AppText kind="caption" strong color="textSoft" style={styles.until}>
                {waitingText}
              </AppText>
            </View>
          ) : (
            entry.sending === 'failed' && <FailureLink entry={entry} words={UNSENT} onPress={onResend} />
          )}
        </View>
      </View>
    </View>
  );
}

/** What else the help centre has on it, smaller and under a line. */
const Related = ({ questions }: { questions: string[] }) => (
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
 * `reversed` and `ownFace` are laid over `row` and `face` for the user's own rows, so they hold
 * only what differs. Sizes and spacing changed in the base styles apply to both sides.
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
