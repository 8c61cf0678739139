/*
 * Shows one friend request and, while it is pending, lets the user accept or reject it, or cancel
 * it if they sent it. A press runs `answer`, which sends the choice, reports success or the reason
 * for a failure, and then calls `onAnswered` so that the owner can reload. The row never changes
 * the request itself: the buttons give way to the outcome when `request` arrives with a new
 * status.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { FriendRequest } from '../../../api/account/friends';
import { readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { Avatar, initialLetter } from '../../../components/lists/Avatar';
import { colors, radius, space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert } from '../../../platform/alerts/dialogs';
import { imService } from '../../../services/chat';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { formatDateTimeWithSeconds } from '../../../services/formats/displayDate';
import {
  answerOrCancelFriendRequest,
  isPendingRequest,
  isReceivedRequest,
  type RequestAnswer,
} from '../../../services/people/friendRequests';

const SUCCESS_MESSAGES: Record<RequestAnswer, string> = {
  accept: '已同意好友申请',
  reject: '已拒绝好友申请',
  cancel: '已取消好友申请',
};

/** The chat server needs a moment to create the chat with a new friend. */
const CHAT_CREATION_MS = 1500;

interface Props {
  request: FriendRequest;
  /**
   * Should load the requests again, as the row relies on that to show the new status.
   */
  onAnswered: () => Promise<void>;
}

/** Shows a friend request, with buttons to answer it, or with the answer that was given. */
export function FriendRequestRow({ request, onAnswered }: Props) {
  const { busy, run } = useOneAtATime();
  // Tells which button was pressed last. It isn't reset afterwards, so it means something only
  // together with `busy`.
  const [answering, setAnswering] = useState<RequestAnswer>();
  const { nickname, username, avatar, message, createdAt } = request;
  // `||` also skips names that read as empty: without a nickname the username is shown, and
  // without both a general word for a user.
  const name = readText(nickname) || readText(username) || '用户';
  const greeting = readText(message);
  const pending = isPendingRequest(request);

  const answer = (choice: RequestAnswer) =>
    run(async (origin) => {
      setAnswering(choice);
      await answerOrCancelFriendRequest(
        request,
        choice,
        async (result, origin) => {
          // The function returns true if it had to show a reason, so this branch runs only after a
          // success. The inner `origin` hides the outer one, and the alerts here belong to the
          // result.
          if (!showReasonIfNotDone(result, origin)) {
            showAlert(origin, '提示', SUCCESS_MESSAGES[choice]);
            // Without a friend id there is no chat to load. The timer isn't tied to the row, so
            // the messages are still pulled if the reload has removed the row by then.
            const friendId = readText(result.data?.friendId);
            if (friendId)
              setTimeout(() => void imService.pullHistoryMessagesForConversation(friendId), CHAT_CREATION_MS);
          }
          // Runs after a failure too, because the request may no longer be in the state that the
          // row shows.
          await onAnswered();
        },
        origin,
      );
    });
  // One press disables all buttons of the row, but only the pressed one shows progress. After a
  // press on accept, reject is disabled without looking busy.
  const button = (choice: RequestAnswer, label: string, kind: 'ink' | 'outline') => (
    <Button
      label={label}
      labelSuffix={name}
      kind={kind}
      size="medium"
      busy={busy && answering === choice}
      disabled={busy}
      onPress={() => void answer(choice)}
    />
  );

  // Direction and state are separate: `isReceivedRequest` chooses the sentence and the buttons,
  // while `pending` decides whether there are buttons or an outcome.
  return (
    <View style={styles.row}>
      <Avatar uri={avatar} size={48} letter={initialLetter(name)} />
      <View style={styles.words}>
        <AppText kind="title" numberOfLines={1}>
          {name}
        </AppText>
        <AppText kind="small" color="textSoft">
          {isReceivedRequest(request) ? '申请添加您为好友' : '您申请添加对方为好友'}
        </AppText>
        {greeting !== '' && (
          <View style={styles.greeting}>
            <AppText numberOfLines={2}>{greeting}</AppText>
          </View>
        )}
        <View style={[styles.foot, pending && styles.tall]}>
          <AppText kind="caption" color="textFaint" style={styles.time}>
            {formatDateTimeWithSeconds(createdAt).replaceAll('-', '/')}
          </AppText>
          {pending && (
            <View style={styles.answers}>
              {isReceivedRequest(request) ? (
                <>
                  {button('reject', '拒绝', 'outline')}
                  {button('accept', '同意', 'ink')}
                </>
              ) : (
                button('cancel', '取消', 'outline')
              )}
            </View>
          )}
        </View>
      </View>
      {!pending && <Outcome status={Number(request.status)} />}
    </View>
  );
}

/**
 * Holds only the two outcomes with a text of their own. Any other number has no entry, which the
 * type makes callers handle.
 */
const OUTCOMES: Record<number, string | undefined> = { 1: '已同意', 2: '已拒绝' };

/**
 * A status of '1' becomes the number 1 in the row above and is shown as accepted, in the success
 * colour. A status that isn't a number becomes NaN, finds no entry and is shown as cancelled.
 */
const Outcome = ({ status }: { status: number }) => (
  <AppText kind="small" strong color={status === 1 ? 'success' : 'textFaint'}>
    {OUTCOMES[status] ?? '已取消'}
  </AppText>
);

/**
 * If the time and the buttons don't fit side by side, `foot` wraps, and the automatic left margin
 * of `answers` keeps the buttons at the right edge.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: space.m,
    paddingVertical: space.l,
    borderBottomWidth: 1,
    borderBottomColor: colors.line,
  },
  words: { flex: 1, gap: space.xxs },
  greeting: {
    marginTop: space.s,
    paddingVertical: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.s,
    marginTop: space.xs,
  },
  tall: { minHeight: 44, marginTop: space.s },
  time: { fontVariant: ['tabular-nums'] },
  answers: { flexDirection: 'row', gap: space.s, marginLeft: 'auto' },
});
