/*
 * Lets the user block, unblock, remove or add a person, depending on how isBlocked and isFriend
 * are set. The handlers share one runner and one state that names the job in progress, from which
 * the buttons take their labels and spinners. Blocking and removing end by leaving the screen,
 * while unblocking and a completed friendship reload the profile in place. A separate button opens
 * the chat and looks up the person's shop for it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Button, ButtonRow } from '../../../components/controls/Button';
import { space } from '../../../components/tokens';
import { useMerchant } from '../../../domains/chat/useMerchant';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenSize } from '../../../hooks/useScreenSize';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { getMerchantFaceUrl } from '../../../services/chat/merchantCache';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import {
  deleteChatWith,
  endFriendship,
  setBlocked,
  type ContactProfile,
} from '../../../services/people/contactProfile';
import { sendFriendRequest } from '../../../services/people/friendRequests';

interface Props {
  person: ContactProfile;
  reload: () => Promise<void>;
}

/** What fits how the two stand to each other. */
export function FriendActions({ person, reload }: Props) {
  const { userId, name, nickname, isFriend, isBlocked } = person;
  const navigation = useAppNavigation();
  // One runner serves all handlers, so its busy flag disables every button here and not just the
  // pressed one.
  const { busy, run } = useOneAtATime();
  const { isNarrow } = useScreenSize();
  /** What has begun, once its question was answered. */
  const [doing, setDoing] = useState<'block' | 'delete' | 'add'>();
  // Gives back a function for onPress and discards the promise. The job is cleared in finally, so
  // no button stays busy after a failure or a cancelled question.
  const act = (work: (asking: DialogOrigin) => Promise<void>) => () =>
    void run((origin) => work({ ...origin, actionName: `「${name}」` }).finally(() => setDoing(undefined)));
  const tellAndLeave = (origin: DialogOrigin, words: string) =>
    showAlert(origin, '提示', words, [{ text: '确定', onPress: navigation.goBack }]);

  const unblock = act(async (origin) => {
    const question = `确定将「${name}」移出黑名单吗？`;
    // Answering no ends the handler before doing is set, so the button has not switched to its
    // busy label.
    if (!(await showConfirm(origin, '移出黑名单', question, { yes: '移出', no: '取消' }))) return;
    setDoing('block');
    if (!(await setBlocked(userId, false))) return showAlert(origin, '提示', '移出黑名单失败，请稍后重试');
    // Waits for the new profile first, so that the message is not shown over buttons for a blocked
    // person.
    await reload();
    showAlert(origin, '提示', '已移出黑名单');
  });
  const block = act(async (origin) => {
    const question = `确定将「${name}」加入黑名单？加入后对方将无法给你发消息。聊天记录将一并清空。`;
    if (!(await showConfirm(origin, '加入黑名单', question, { yes: '加入', no: '取消', isDestructive: true }))) return;
    setDoing('block');
    // On failure nothing else happens: the chat is kept and the user stays on this screen.
    if (!(await setBlocked(userId, true))) return showAlert(origin, '提示', '加入黑名单失败，请稍后重试');
    await deleteChatWith(userId);
    tellAndLeave(origin, '已加入黑名单');
  });
  const remove = act(async (origin) => {
    const question = `确定要删除好友 ${nickname} 吗？`;
    if (!(await showConfirm(origin, '确认删除', question, { yes: '删除', no: '取消', isDestructive: true }))) return;
    setDoing('delete');
    // A failure is reported in the result. Its message is preferred, and the fixed text stands in
    // when the message is empty or undefined.
    const { success, message } = await endFriendship(userId);
    if (success) tellAndLeave(origin, '已删除好友');
    else showAlert(origin, '提示', message || '删除好友失败，请稍后重试');
  });
  const add = act(async (origin) => {
    setDoing('add');
    const asked = await sendFriendRequest(origin, userId, '', { failureMessage: '添加好友失败，请稍后重试' });
    // Without a result there is nothing to announce or reload, so this handler ends without an
    // alert of its own.
    if (!asked) return;
    if (asked.outcome === 'pending')
      return showAlert(origin, '提示', asked.message || '已发送好友申请，请等待对方同意');
    // Reached when the outcome is not 'pending'. The reload lets isFriend change, and with it the
    // set of buttons.
    await reload();
    showAlert(origin, '提示', '已添加为好友');
  });

  // With doing set to 'block', the block button has index 1 and reads '处理中...', while the delete
  // button has index 0 and keeps its resting label. When doing is undefined, all use index 0.
  const button = (job: typeof doing, labels: [rest: string, busy: string], kind: ButtonKind, onPress: () => void) => (
    <Button kind={kind} label={labels[doing === job ? 1 : 0]} busy={doing === job} disabled={busy} onPress={onPress} />
  );
  return (
    <View style={styles.actions}>
      {isBlocked ? (
        button('block', ['移出黑名单', '处理中...'], 'ink', unblock)
      ) : isFriend ? (
        <>
          {!isNarrow && <SendMessage to={person} />}
          <ButtonRow equalWidths>
            {button('block', ['加入黑名单', '处理中...'], 'outline', block)}
            {button('delete', ['删除好友', '删除中...'], 'outlineDanger', remove)}
          </ButtonRow>
        </>
      ) : (
        button('add', ['添加好友', '发送中...'], 'primary', add)
      )}
    </View>
  );
}

export function SendMessage({ to: { userId, name, picture } }: { to: ContactProfile }) {
  const navigation = useAppNavigation();
  // Merchants chat as their shops, as the list of talks shows them.
  const { latest: shop } = useMerchant(userId);
  // Until a shop is known, the contact's own name and picture are used, so the button works
  // without waiting for the lookup.
  const open = () =>
    navigation.popTo('SingleChat', {
      userId,
      nickname: shop?.store_name ?? name,
      faceUrl: (shop && getMerchantFaceUrl(shop)) || picture,
    });
  return <Button icon="xxiaoxi-zhihui" label="发送消息" onPress={open} />;
}

type ButtonKind = React.ComponentProps<typeof Button>['kind'];

/**
 * With marginTop set to auto, the buttons sit at the lower end when the content above leaves room.
 */
const styles = StyleSheet.create({ actions: { gap: space.m, marginTop: 'auto', paddingTop: space.s } });
