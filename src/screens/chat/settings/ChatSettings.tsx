/*
 * Shows the settings of one chat and starts the actions that belong to it. The chat partner comes
 * from the route by way of `useChatPartner`, and the same values are handed on to the profile, the
 * chat and the report sheet. Reporting and clearing share one runner and ask the server or the
 * user before they change anything. The mute switch keeps its own state and writes through the
 * mute cache that the conversation list also reads.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../../api/ApiService';
import { readFlag } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { SwitchRow } from '../../../components/controls/SwitchRow';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { Avatar, initialLetter } from '../../../components/lists/Avatar';
import { ListRow, Section } from '../../../components/lists/ListRow';
import { SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, radius, space } from '../../../components/tokens';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { loadMutedConversations, saveConversationMuted, setMutedCache } from '../../../services/chat/muteCache';
import { conversationStores } from '../../../services/chat/store/conversationStores';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useAuth } from '../../../services/session/AuthContext';
import { ReportSheet } from './ReportSheet';
import { useChatPartner } from './useChatPartner';

/** Settings of a chat: mute it, report the user, or search and clear the history. */
export function ChatSettings() {
  const navigation = useAppNavigation();
  const { isLoggedIn, isLoading } = useAuth();
  // The conversation's ID is split off because only the mute switch and the message store need it.
  // What remains in `partner` is passed whole as route parameters.
  const { conversationID, ...partner } = useChatPartner();
  const { userId, nickname, faceUrl } = partner;
  // The sheet is mounted only while this is true, so it is set only after the server has allowed a
  // report.
  const [reporting, setReporting] = useState(false);
  // Both actions below must go through this one `run`, so that a report check and the clearing of
  // the history are not handled independently.
  const { run } = useOneAtATime();

  const openReport = async () => {
    if (!userId) return;
    // Created before the request, so that the alert refers to the place where the action began and
    // not to where the user is when the answer arrives.
    const origin = { ...createDialogOrigin(), actionName: `举报${nickname}` };
    const { success, data, message } = await apiService.checkCanReportUser(userId);
    // The server's own message comes first in the alert. Without one, a successful answer that
    // doesn't allow a report means the user was already reported today, while a failed request
    // gives the text about trying again.
    if (success && readFlag(data?.canReport)) setReporting(true);
    else
      showAlert(origin, '提示', message || (success ? '您今天已举报过该用户，请勿重复举报' : '检查失败，请稍后重试'));
  };
  const clear = async () => {
    const origin = { ...createDialogOrigin(), actionName: `与${nickname}的聊天记录` };
    const message = '清空后无法恢复，确定要清空与对方的聊天记录吗？';
    // Clearing can't be undone, so nothing is touched until the user confirms. Cancelling ends
    // here without a message.
    if (!(await showConfirm(origin, '清空聊天记录', message, { yes: '清空', no: '取消', isDestructive: true }))) return;
    // If the history can't be cleared, the screen stays open and the user can try again from the
    // same row.
    if (!(await conversationStores.get(conversationID).clearHistory()))
      return showAlert(origin, '提示', '清空失败，请重试');
    // The user may have left this screen while the history was being cleared. Going back to the
    // chat then would pull them away from wherever they are now.
    if (navigation.isFocused()) navigation.popTo('SingleChat', partner);
  };

  return (
    <Screen header={<ScreenHeader title="聊天详情" />}>
      {!isLoggedIn && !isLoading ? (
        <SignedOutState />
      ) : (
        <>
          <View style={styles.people}>
            <Touchable
              accessibilityLabel={`${nickname}的资料`}
              disabled={!userId}
              style={styles.person}
              onPress={() => navigation.navigate('FriendDetail', partner)}
            >
              <Avatar uri={faceUrl} letter={initialLetter(nickname.trim() || '好')} size={AVATAR_SIZE} />
              <AppText kind="small" numberOfLines={1}>
                {nickname}
              </AppText>
            </Touchable>
            <View aria-hidden style={styles.place}>
              <Icon name="plus" color="textSoft" />
            </View>
          </View>
          <Section>
            <MuteRow icon="bellOff" conversationID={conversationID} />
            <ListRow icon="flag" label="投诉" onPress={() => void run(openReport)} />
            <ListRow icon="eraser" label="清空聊天记录" onPress={() => void run(clear)} />
          </Section>
          <Section>
            <ListRow
              icon="xsousuo"
              label="查找聊天记录"
              onPress={() => navigation.navigate('ChatSearch', { userId, nickname })}
            />
          </Section>
        </>
      )}
      {reporting && <ReportSheet userId={userId} nickname={nickname} onClose={() => setReporting(false)} />}
    </Screen>
  );
}

/** The parent must pass the icon: `Section` checks this prop to align the dividers between its rows. */
function MuteRow({ icon, conversationID }: { icon: IconName; conversationID: string }) {
  // Stays undefined until a change has been saved. From then on it overrides the loaded value,
  // even when it is false, because `??` falls back only on null and undefined.
  const [chosen, setChosen] = useState<boolean>();
  // The result holds the muted conversations among those asked for. Only one ID is passed, so a
  // size of 1 means this chat is muted and 0 means it isn't.
  const { data: stored } = useLatestResult(conversationID, async (id) => (await loadMutedConversations([id])).size > 0);
  const change = async (muted: boolean) => {
    try {
      await saveConversationMuted(conversationID, muted);
      // Set only after saving has succeeded, so a failed save leaves the switch's value here as it
      // was.
      setChosen(muted);
    } catch {
      // Puts the former value back into the cache after a failed save. If muting fails, for
      // example, `muted` is true and the cache gets false, which is what the conversation list
      // then reads.
      setMutedCache(conversationID, !muted);
    }
  };
  return <SwitchRow icon={icon} label="免打扰" on={chosen ?? stored} onChange={change} />;
}

/**
 * Also the size of the dashed circle beside the avatar, so that both line up.
 */
const AVATAR_SIZE = 64;

/**
 * The column is 72 wide, 8 more than the avatar, which leaves a long name slightly more room
 * before it is cut to one line.
 */
const styles = StyleSheet.create({
  people: { flexDirection: 'row', gap: space.xl, paddingHorizontal: space.xs },
  person: { width: 72, alignItems: 'center', gap: space.s },
  place: {
    width: AVATAR_SIZE,
    height: AVATAR_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.idle,
  },
});
