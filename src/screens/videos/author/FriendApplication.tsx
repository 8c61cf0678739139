import { useState } from 'react';

import { Button, ButtonRow } from '../../../components/controls/Button';
import { TextField } from '../../../components/controls/TextField';
import { Dialog } from '../../../components/layers/Dialog';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert } from '../../../platform/alerts/alert';
import { askToBeFriends } from '../../../services/people/friendRequests';
import { GREETING } from '../../../services/videos/reachOut';

interface Props {
  userId: string;
  visible: boolean;
  onClose: () => void;
  /** They let everybody in. */
  onAdded: () => void;
}

/** Asks somebody to become a friend, in words of one's own. */
export function FriendApplication({ userId, visible, onClose, onAdded }: Props) {
  const [note, setNote] = useState(GREETING);
  const { busy, run } = useOneAtATime();

  const send = async () => {
    const { outcome, message } = await askToBeFriends(userId, note.trim() || GREETING);
    if (outcome === 'failed') return showAlert('提示', message || '私信前需要先建立好友关系');
    onClose();
    if (outcome === 'added') onAdded();
    else showAlert('提示', '已发送好友申请，待对方同意后即可私信');
  };

  return (
    <Dialog visible={visible} title="好友申请附言" onClose={onClose}>
      <TextField
        multiline
        accessibilityLabel="好友申请附言"
        placeholder="说点什么让对方更容易通过"
        maxLength={100}
        value={note}
        onChangeText={setNote}
      />
      <ButtonRow>
        <Button label="取消" kind="outline" disabled={busy} onPress={onClose} />
        <Button label={busy ? '发送中' : '发送申请'} busy={busy} onPress={() => run(send)} />
      </ButtonRow>
    </Dialog>
  );
}
