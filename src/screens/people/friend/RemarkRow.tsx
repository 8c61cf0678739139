import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Button, ButtonRow } from '../../../components/controls/Button';
import { TextField } from '../../../components/controls/TextField';
import { Icon } from '../../../components/icons/Icon';
import { DetailRow } from '../../../components/lists/DetailRow';
import { space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert } from '../../../platform/alerts/alert';
import { appEvents } from '../../../services/appEvents';
import { imService } from '../../../services/chat';
import type { Person } from '../../../services/people/person';

const LONGEST = 20;

/** What the user calls a friend, changed where it stands. */
export function RemarkRow({
  person: { userId, remark, nickname, isFriend },
  onSaved,
}: {
  person: Person;
  onSaved: () => Promise<void>;
}) {
  const [written, setWritten] = useState<string>();
  const { busy, run } = useOneAtATime();

  const save = async () => {
    if (!(await imService.setFriendRemark(userId, written?.trim()))) {
      return showAlert('提示', '设置备注失败，请稍后重试');
    }
    appEvents.emit('friendRenamed', { userId, name: written?.trim() || nickname });
    await onSaved();
    setWritten(undefined);
    showAlert('提示', '备注已保存');
  };

  const shown = remark || '未设置';
  // Only friends have one.
  if (!isFriend) return <DetailRow label="备注名" value={shown} />;
  if (written === undefined) {
    return (
      <Touchable
        accessibilityLabel={`备注名，${shown}`}
        feel="background"
        style={styles.row}
        onPress={() => setWritten(remark)}
      >
        <AppText color="textSoft">备注名</AppText>
        <AppText numberOfLines={1} style={styles.value}>
          {shown}
        </AppText>
        <Icon name="xyoujiantou" size={18} color="textFaint" />
      </Touchable>
    );
  }
  return (
    <View style={styles.form}>
      <TextField
        autoFocus
        label="备注名"
        placeholder="请输入备注名"
        maxLength={LONGEST}
        value={written}
        onChangeText={setWritten}
        onSubmitEditing={() => void run(save)}
      />
      <ButtonRow even>
        <Button kind="outline" size="medium" label="取消" disabled={busy} onPress={() => setWritten(undefined)} />
        <Button kind="ink" size="medium" label="保存" busy={busy} onPress={() => void run(save)} />
      </ButtonRow>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: space.l, paddingHorizontal: space.l },
  value: { flex: 1, textAlign: 'right' },
  form: { gap: space.m, padding: space.l },
});
