/*
 * Asks for a greeting and sends it with a friend request to the given user. The form is mounted
 * only while there is a user, and its `send` runs through `submit`, which passes in the written
 * words and the origin for alerts. The caller owns the open state: it has to clear `user` in
 * `onClose`, and learns about a sent request through `onSent`.
 */
import { AppText } from '../../components/base/AppText';
import { Button, ButtonRow } from '../../components/controls/Button';
import { TextField } from '../../components/controls/TextField';
import { CancelButton } from '../../components/layers/CloseButtons';
import { Dialog } from '../../components/layers/Dialog';
import { useForm } from '../../hooks/useForm';
import { useIsUnmounted } from '../../hooks/useIsUnmounted';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { loadIsFriend, sendFriendRequest, type FriendRequestResult } from '../../services/people/friendRequests';

const MAX_MESSAGE_LENGTH = 100;
/**
 * Defined outside the form, so each render passes the same object. Its type also describes the
 * values that `send` gets.
 */
const EMPTY = { words: '' };

interface Props {
  /** The user who gets the request. The dialog is open while this is set. */
  user?: { userId: string; name: string };
  placeholder: string;
  /** Sent if the user writes no message. */
  defaultMessage: string;
  onClose: () => void;
  onSent: (origin: DialogOrigin, result: FriendRequestResult) => void;
}

/**
 * The key gives each user a form of their own, so a switch to another user starts with new state.
 */
export const FriendRequestDialog = ({ user, onClose, ...greeting }: Props) => (
  <Dialog visible={user !== undefined} title="添加好友" onClose={onClose}>
    {user && <FriendRequestForm key={user.userId} user={user} onClose={onClose} {...greeting} />}
  </Dialog>
);

function FriendRequestForm({
  user: { userId, name },
  placeholder,
  defaultMessage,
  onClose,
  onSent,
}: Props & { user: NonNullable<Props['user']> }) {
  const { field, busy, submit } = useForm({ kind: 'greeting', recordId: userId }, EMPTY);
  const isUnmounted = useIsUnmounted();

  const send = async ({ words }: typeof EMPTY, origin: DialogOrigin) => {
    const requestOrigin = { ...origin, actionName: `「${name}」` };
    const refusal = { title: '添加失败', failureMessage: '请稍后重试' };
    // Spaces alone count as no message: '   ' is trimmed to '', and `defaultMessage` is sent.
    const result = await sendFriendRequest(requestOrigin, userId, words.trim() || defaultMessage, refusal);
    // After a refusal, the user can change the greeting and send it again, unless the two are friends already.
    if (!result && !(await loadIsFriend(userId))) return false;
    // The dialog may have been closed while the request was running. Calling `onClose` then could
    // close one that has since been opened for somebody else.
    if (!isUnmounted.current) onClose();
    // There is no result if the two were friends already. The dialog still closes, but the caller
    // isn't told that a request was sent.
    if (result) onSent(requestOrigin, result);
    return true;
  };
  return (
    <>
      <AppText numberOfLines={1}>{name}</AppText>
      <TextField
        autoFocus
        multiline
        label="打招呼（选填）"
        placeholder={placeholder}
        maxLength={MAX_MESSAGE_LENGTH}
        {...field('words')}
      />
      <ButtonRow equalWidths>
        <CancelButton size="medium" />
        <Button
          kind="ink"
          size="medium"
          label={busy ? '发送中...' : '发送'}
          busy={busy}
          onPress={() => void submit(send)}
        />
      </ButtonRow>
    </>
  );
}
