/*
 * Collects a greeting in a dialog and sends it as a friend request. `Greeting` holds the form and
 * exists only while there is a `person`. A failed request leaves it open, while a successful one
 * closes it first and then hands the result to `onAsked`.
 */
import { AppText } from '../../components/base/AppText';
import { Button, ButtonRow } from '../../components/controls/Button';
import { TextField } from '../../components/controls/TextField';
import { CancelButton } from '../../components/layers/CloseButtons';
import { Dialog } from '../../components/layers/Dialog';
import { useForm } from '../../hooks/useForm';
import { useIsUnmounted } from '../../hooks/useIsUnmounted';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { sendFriendRequest, type FriendRequestResult } from '../../services/people/friendRequests';

/**
 * Limits what can be typed. `usual` isn't shortened to it.
 */
const LONGEST = 100;
const EMPTY = { words: '' };

interface Props {
  /** Whom to ask; it is open as long as there is somebody. */
  person?: { userId: string; name: string };
  placeholder: string;
  /** Sent when nothing is written. */
  usual: string;
  /**
   * Has to clear `person`, because the dialog keeps no open state of its own.
   */
  onClose: () => void;
  onAsked: (origin: DialogOrigin, asked: FriendRequestResult) => void;
}

/** Asks somebody to become a friend. */
export const GreetingDialog = ({ person, onClose, ...greeting }: Props) => (
  <Dialog visible={person !== undefined} title="添加好友" onClose={onClose}>
    {person && <Greeting key={person.userId} person={person} onClose={onClose} {...greeting} />}
  </Dialog>
);

function Greeting({
  person: { userId, name },
  placeholder,
  usual,
  onClose,
  onAsked,
}: Props & { person: NonNullable<Props['person']> }) {
  const { field, busy, submit } = useForm({ kind: 'greeting', recordId: userId }, EMPTY);
  const isUnmounted = useIsUnmounted();

  const send = async ({ words }: typeof EMPTY, origin: DialogOrigin) => {
    // The request and `onAsked` share this origin, so both refer to the same named person.
    const asking = { ...origin, actionName: `「${name}」` };
    const refusal = { title: '添加失败', failureMessage: '请稍后重试' };
    // The words are trimmed before the choice, so a greeting of spaces is replaced by `usual`.
    const asked = await sendFriendRequest(asking, userId, words.trim() || usual, refusal);
    // Nothing is closed here, so the user can change the greeting and send it again.
    if (!asked) return false;
    // After an unmount the dialog is already gone, and `onClose` could hit one opened for the next
    // person. The result is still passed on below, since the request was sent either way.
    if (!isUnmounted.current) onClose();
    onAsked(asking, asked);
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
        maxLength={LONGEST}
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
