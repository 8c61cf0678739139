/*
 * Shows a dialog with an editable greeting and sends it as a friend request. A failed request
 * leaves the dialog as it is. After a successful one it closes, and the answer decides whether the
 * parent continues with a new friend or the user is told to wait for consent.
 */
import { Button, ButtonRow } from '../../../components/controls/Button';
import { TextField } from '../../../components/controls/TextField';
import { CancelButton } from '../../../components/layers/CloseButtons';
import { Dialog } from '../../../components/layers/Dialog';
import { useForm } from '../../../hooks/useForm';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { sendFriendRequest } from '../../../services/people/friendRequests';
import { GREETING } from '../../../services/videos/reachOut';

interface Props {
  userId: string;
  name: string;
  visible: boolean;
  onClose: () => void;
  /** They let everybody in. */
  onAdded: () => void;
}

/**
 * The text that the field starts with. Its shape is also the type of what send receives.
 */
const USUAL = { note: GREETING };

/** Asks somebody to become a friend, in words of one's own. */
export function FriendApplication({ userId, name, visible, onClose, onAdded }: Props) {
  const { field, busy, submit } = useForm({ kind: 'greeting from videos', recordId: userId }, USUAL);

  const send = async ({ note }: typeof USUAL, origin: DialogOrigin) => {
    const asking = { ...origin, actionName: `「${name}」` };
    // Trimming comes before the fallback, so "  " counts as empty and the usual greeting is sent
    // in its place.
    const asked = await sendFriendRequest(asking, userId, note.trim() || GREETING, {
      failureMessage: '私信前需要先建立好友关系',
    });
    // False reports the failure to the form, and the dialog remains because onClose isn't reached.
    if (!asked) return false;
    onClose();
    // These two cases exclude each other: a user who was added at once isn't also told to wait.
    if (asked.outcome === 'added') onAdded();
    else showAlert(asking, '提示', '已发送好友申请，待对方同意后即可私信');
    return true;
  };

  return (
    <Dialog visible={visible} title="好友申请附言" onClose={onClose}>
      <TextField
        multiline
        accessibilityLabel="好友申请附言"
        placeholder="说点什么让对方更容易通过"
        maxLength={100}
        {...field('note')}
      />
      <ButtonRow>
        <CancelButton />
        <Button label={busy ? '发送中' : '发送申请'} busy={busy} onPress={() => submit(send)} />
      </ButtonRow>
    </Dialog>
  );
}
