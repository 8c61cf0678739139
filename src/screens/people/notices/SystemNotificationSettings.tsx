/*
 * Controls whether one sender's conversation is muted, and wipes its messages on request. The
 * switch shows the stored setting until the user picks a value, which is saved first and shown
 * afterwards. Clearing asks for confirmation, removes the history and the conversation, leaves a
 * request for the list screen and then goes back.
 */
import { useState } from 'react';

import { SwitchRow } from '../../../components/controls/SwitchRow';
import { ListRow, Section } from '../../../components/lists/ListRow';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { createDialogOrigin, type DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { imService } from '../../../services/chat';
import { isConversationMuted, saveConversationMuted, setMutedCache } from '../../../services/chat/muteCache';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';

/** Settings for the notifications of one sender: mute them, or delete them all. */
export function SystemNotificationSettings() {
  const { userID = 'vaxo_services' } = useParams('SystemNotificationSettings');
  const conversationID = `c2c_${userID}`;
  const navigation = useAppNavigation();
  const { run } = useOneAtATime();
  const { data: stored } = useLatestResult(conversationID, isConversationMuted);
  const [chosen, setChosen] = useState<boolean>();
  // `??` keeps a chosen `false`: with `stored` true and the switch turned off, `muted` is false,
  // where `||` would give true again.
  const muted = chosen ?? stored;

  const mute = async (wanted: boolean, origin: DialogOrigin) => {
    try {
      await saveConversationMuted(conversationID, wanted);
      setChosen(wanted);
    } catch {
      // The cache gets the opposite of the failed choice, which is the value before the switch was
      // moved. `chosen` stays as it was, so the switch shows its previous position too.
      setMutedCache(conversationID, !wanted);
      showAlert(origin, '提示', '设置失败，请稍后重试');
    }
  };
  const clear = async () => {
    const origin = { ...createDialogOrigin(), actionName: '清空服务通知' };
    const question = '确定要清空所有服务通知记录吗？清空后本地消息与会话将一并移除，无法恢复。';
    if (!(await showConfirm(origin, '清空所有记录', question, { yes: '清空', no: '取消', isDestructive: true })))
      return;
    // The conversation is deleted only after the history was cleared. If the second step fails,
    // the history is already gone, and a retry runs both steps again.
    const isDone =
      (await imService.clearC2CLocalHistory(conversationID)) && (await imService.deleteConversation(conversationID));
    if (!isDone) return showAlert(origin, '提示', '清空失败，请重试');
    // The previous screen still shows the notifications, so tell it to remove them.
    imService.requestConversationClear(conversationID);
    // Confirming goes back to the previous screen. `useNoticesAndMarkRead` consumes the clear
    // request when its screen becomes visible, so the request must exist before this alert.
    showAlert(origin, '提示', '已清空所有记录', [{ text: '确定', onPress: navigation.goBack }]);
  };

  return (
    <Screen header={<ScreenHeader title="服务通知设置" />}>
      <Section>
        <SwitchRow label="免打扰" on={muted} onChange={mute} />
      </Section>
      <Section>
        <ListRow danger label="清空所有记录" onPress={() => void run(clear)} />
      </Section>
    </Screen>
  );
}
