/*
 * Switches one row of a friend's details between the saved remark and a small form for a new one.
 * `RemarkRow` holds the open state; `RemarkForm` mounts on a press and unmounts through `onClose`.
 * A successful save runs in a fixed order: the chat service stores the name, `friendRenamed` is
 * emitted, `onSaved` is awaited, and then the form closes. A refused save stops before all of that
 * and leaves the form open.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Button, ButtonRow } from '../../../components/controls/Button';
import { TextField } from '../../../components/controls/TextField';
import { Icon } from '../../../components/icons/Icon';
import { DetailRow } from '../../../components/lists/DetailRow';
import { space } from '../../../components/tokens';
import { useForm } from '../../../hooks/useForm';
import { showAlert } from '../../../platform/alerts/dialogs';
import { appEvents } from '../../../services/appEvents';
import { imService } from '../../../services/chat';
import type { ContactProfile } from '../../../services/people/contactProfile';

const MAX_REMARK_LENGTH = 20;

interface Props {
  person: ContactProfile;
  onSaved: () => Promise<void>;
}

/** Shows the name that the user has given to a friend, and lets the user edit it in place. */
export function RemarkRow({ person, onSaved }: Props) {
  const [isOpen, setOpen] = useState(false);
  // An empty remark shows 未设置 too; with `??` it would appear as a blank value.
  const shown = person.remark || '未设置';
  // The user can only give names to friends.
  if (!person.isFriend) return <DetailRow label="备注名" value={shown} />;
  if (isOpen) return <RemarkForm person={person} onSaved={onSaved} onClose={() => setOpen(false)} />;
  return (
    <Touchable
      accessibilityLabel={`备注名，${shown}`}
      pressEffect="background"
      style={styles.row}
      onPress={() => setOpen(true)}
    >
      <AppText color="textSoft">备注名</AppText>
      <AppText numberOfLines={1} style={styles.value}>
        {shown}
      </AppText>
      <Icon name="xyoujiantou" size={18} color="textFaint" />
    </Touchable>
  );
}

function RemarkForm({ person: { userId, remark, nickname }, onSaved, onClose }: Props & { onClose: () => void }) {
  const { field, reset, busy, submit } = useForm({ kind: 'remark', recordId: userId }, { remark });
  const save = () =>
    submit(async (typed, dialogOrigin) => {
      // Both outcomes use this origin. The success alert comes after `onClose`, so it must not
      // depend on the form still being mounted.
      const origin = { ...dialogOrigin, actionName: `${nickname}的备注` };
      const name = typed.remark.trim();
      if (!(await imService.setFriendRemark(userId, name))) {
        showAlert(origin, '提示', '设置备注失败，请稍后重试');
        return false;
      }
      // Listeners get the name to display. Typing only spaces gives '' after the trim, so the
      // event carries the nickname, while " Li " gives "Li".
      appEvents.emit('friendRenamed', { userId, name: name || nickname });
      // Awaited before closing, so that whatever the caller does to update `person` is finished
      // when the row appears again. Closing first could show the old remark for a moment.
      await onSaved();
      onClose();
      showAlert(origin, '提示', '备注已保存');
      return true;
    });
  const cancel = () => {
    reset();
    onClose();
  };
  return (
    <View style={styles.form}>
      <TextField
        autoFocus
        label="备注名"
        placeholder="请输入备注名"
        maxLength={MAX_REMARK_LENGTH}
        {...field('remark')}
        onSubmitEditing={() => void save()}
      />
      <ButtonRow equalWidths>
        <Button kind="outline" size="medium" label="取消" onPress={cancel} />
        <Button kind="ink" size="medium" label="保存" busy={busy} onPress={() => void save()} />
      </ButtonRow>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: space.l, paddingHorizontal: space.l },
  value: { flex: 1, textAlign: 'right' },
  form: { gap: space.m, padding: space.l },
});
