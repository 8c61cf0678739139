/*
 * Lets the user write a short message and sends it with a friend request. If the request fails,
 * the dialog stays open. Otherwise it closes first, and then either the parent is told about the
 * new friend or an alert says that the other user still has to agree.
 */
import { Button, ButtonRow } from '../../../components/controls/Button';
import { TextField } from '../../../components/controls/TextField';
import { CancelButton } from '../../../components/layers/CloseButtons';
import { Dialog } from '../../../components/layers/Dialog';
import { useForm } from '../../../hooks/useForm';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { sendFriendRequest } from '../../../services/people/friendRequests';
import { FRIEND_REQUEST_MESSAGE } from '../../../services/videos/sendFriendRequestIfNeeded';

interface Props {
  userId: string;
  name: string;
  visible: boolean;
  onClose: () => void;
  /** Called if the other user accepts all friend requests automatically, so that both are friends at once. */
  onFriendAdded: () => void;
}

/**
 * Fills the field at the start and also gives the form's values their type.
 */
const DEFAULT_VALUES = { note: FRIEND_REQUEST_MESSAGE };

/** Asks another user to become a friend. The user can edit the message. */
export function AuthorFriendRequestDialog({ userId, name, visible, onClose, onFriendAdded }: Props) {
  const { field, busy, submit } = useForm({ kind: 'greeting from videos', recordId: userId }, DEFAULT_VALUES);

  const send = async ({ note }: typeof DEFAULT_VALUES, origin: DialogOrigin) => {
    const requestOrigin = { ...origin, actionName: `「${name}」` };
    // A message of spaces is trimmed to an empty string and replaced by the default, so a request
    // never goes out with a blank note.
    const result = await sendFriendRequest(requestOrigin, userId, note.trim() || FRIEND_REQUEST_MESSAGE, {
      failureMessage: '私信前需要先建立好友关系',
    });
    // Returning before onClose keeps the dialog on screen, so the user can try again.
    if (!result) return false;
    onClose();
    // Runs after onClose, because the parent may leave for the chat here and the dialog shouldn't
    // still be open then.
    if (result.outcome === 'added') onFriendAdded();
    else showAlert(requestOrigin, '提示', '已发送好友申请，待对方同意后即可私信');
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
