import { useState } from 'react';

import { AppText } from '../../components/base/AppText';
import { Button, ButtonRow } from '../../components/controls/Button';
import { TextField } from '../../components/controls/TextField';
import { Dialog } from '../../components/layers/Dialog';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { showAlert } from '../../platform/alerts/alert';
import { askToBeFriends, type Asked } from '../../services/people/friendRequests';

const LONGEST = 100;

interface Props {
  /** Whom to ask; it is open as long as there is somebody. */
  person?: { userId: string; name: string };
  placeholder: string;
  /** Sent when nothing is written. */
  usual: string;
  onClose: () => void;
  onAsked: (outcome: Exclude<Asked['outcome'], 'failed'>) => void;
}

/** Asks somebody to become a friend. What was written stays until it has been sent or given up. */
export function GreetingDialog({ person, placeholder, usual, onClose, onAsked }: Props) {
  const [greeting, setGreeting] = useState({ to: '', words: '' });
  const { busy, run } = useOneAtATime();
  const words = greeting.to === person?.userId ? greeting.words : '';

  const giveUp = () => {
    setGreeting({ to: '', words: '' });
    onClose();
  };
  const send = async () => {
    if (!person) return;
    const { outcome, message } = await askToBeFriends(person.userId, words.trim() || usual);
    if (outcome === 'failed') return showAlert('添加失败', message || '请稍后重试');
    giveUp();
    onAsked(outcome);
  };
  return (
    <Dialog visible={person !== undefined} title="添加好友" onClose={() => !busy && onClose()}>
      <AppText numberOfLines={1}>{person?.name}</AppText>
      <TextField
        autoFocus
        multiline
        label="打招呼（选填）"
        placeholder={placeholder}
        maxLength={LONGEST}
        value={words}
        onChangeText={(text) => setGreeting({ to: person?.userId ?? '', words: text })}
      />
      <ButtonRow even>
        <Button kind="outline" size="medium" label="取消" disabled={busy} onPress={giveUp} />
        <Button
          kind="ink"
          size="medium"
          label={busy ? '发送中...' : '发送'}
          busy={busy}
          onPress={() => void run(send)}
        />
      </ButtonRow>
    </Dialog>
  );
}
