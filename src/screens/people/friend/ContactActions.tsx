/*
 * Offers the actions that fit the relation to a person and carries them out. Each press goes
 * through one shared runner, asks for confirmation where needed, calls a service and ends with an
 * alert. While an action runs, its button shows a busy label and the others are disabled. Success
 * either reloads the profile or leaves the screen. The chat button is a component of its own, so
 * that other screens can place it elsewhere.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Button, ButtonRow } from '../../../components/controls/Button';
import { space } from '../../../components/tokens';
import { useMerchantShop } from '../../../domains/chat/useMerchantShop';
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

/**
 * Shows the possible actions: friends can be blocked or removed, blocked users unblocked, and others added as friends.
 */
export function ContactActions({ person, reload }: Props) {
  const { userId, name, nickname, isFriend, isBlocked } = person;
  const navigation = useAppNavigation();
  const { busy, run } = useOneAtATime();
  const { isNarrow } = useScreenSize();
  /** The action that is running. Undefined while the user still has to confirm it. */
  const [runningAction, setRunningAction] = useState<'block' | 'delete' | 'add'>();
  // Wraps an action as a press handler. The name is added to the origin for the dialogs, and
  // finally clears the running action on every way out, including a refused question and an error.
  const createHandler = (work: (origin: DialogOrigin) => Promise<void>) => () =>
    void run((origin) => work({ ...origin, actionName: `「${name}」` }).finally(() => setRunningAction(undefined)));
  // Going back hangs on the alert's button, so the profile stays behind the message until the user
  // presses it.
  const showAlertAndGoBack = (origin: DialogOrigin, words: string) =>
    showAlert(origin, '提示', words, [{ text: '确定', onPress: navigation.goBack }]);

  const unblock = createHandler(async (origin) => {
    const question = `确定将「${name}」移出黑名单吗？`;
    if (!(await showConfirm(origin, '移出黑名单', question, { yes: '移出', no: '取消' }))) return;
    // Unblocking shares the job name with blocking. The two buttons are never shown together, so
    // one name is enough.
    setRunningAction('block');
    if (!(await setBlocked(userId, false))) return showAlert(origin, '提示', '移出黑名单失败，请稍后重试');
    // The profile is reloaded before the message appears, and the button stays busy meanwhile
    // because the action has not ended yet.
    await reload();
    showAlert(origin, '提示', '已移出黑名单');
  });
  const block = createHandler(async (origin) => {
    const question = `确定将「${name}」加入黑名单？加入后对方将无法给你发消息。聊天记录将一并清空。`;
    if (!(await showConfirm(origin, '加入黑名单', question, { yes: '加入', no: '取消', isDestructive: true }))) return;
    setRunningAction('block');
    if (!(await setBlocked(userId, true))) return showAlert(origin, '提示', '加入黑名单失败，请稍后重试');
    // Comes after the block has succeeded: a failed block returns above and leaves the messages
    // alone.
    await deleteChatWith(userId);
    showAlertAndGoBack(origin, '已加入黑名单');
  });
  const remove = createHandler(async (origin) => {
    const question = `确定要删除好友 ${nickname} 吗？`;
    if (!(await showConfirm(origin, '确认删除', question, { yes: '删除', no: '取消', isDestructive: true }))) return;
    setRunningAction('delete');
    const { success, message } = await endFriendship(userId);
    if (success) showAlertAndGoBack(origin, '已删除好友');
    else showAlert(origin, '提示', message || '删除好友失败，请稍后重试');
  });
  const add = createHandler(async (origin) => {
    // Adding asks no question first, so the button turns busy at once.
    setRunningAction('add');
    const result = await sendFriendRequest(origin, userId, '', { failureMessage: '添加好友失败，请稍后重试' });
    if (!result) return;
    // A pending request has not made the two friends yet, so this path returns without a reload.
    // Any other outcome goes on to reload the profile, which can then show the buttons for
    // friends.
    if (result.outcome === 'pending')
      return showAlert(origin, '提示', result.message || '已发送好友申请，请等待对方同意');
    await reload();
    showAlert(origin, '提示', '已添加为好友');
  });

  // Picks the label by index. While 'delete' runs, its button takes labels[1], '删除中...', and the
  // block button keeps labels[0] but cannot be pressed either.
  const button = (
    job: typeof runningAction,
    labels: [rest: string, busy: string],
    kind: ButtonKind,
    onPress: () => void,
  ) => (
    <Button
      kind={kind}
      label={labels[runningAction === job ? 1 : 0]}
      busy={runningAction === job}
      disabled={busy}
      onPress={onPress}
    />
  );
  return (
    <View style={styles.actions}>
      {isBlocked ? (
        button('block', ['移出黑名单', '处理中...'], 'ink', unblock)
      ) : isFriend ? (
        <>
          {!isNarrow && <OpenChatButton contact={person} />}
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

export function OpenChatButton({ contact: { userId, name, picture } }: { contact: ContactProfile }) {
  const navigation = useAppNavigation();
  // Show merchants with the name and logo of their shop, as in the list of conversations.
  const { data: shop } = useMerchantShop(userId);
  // The name falls back only if the shop or its store_name is null or undefined, while an empty
  // face URL also falls back to the contact's picture.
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
 * The automatic top margin takes up the free height and so pushes the actions to the bottom of
 * their column.
 */
const styles = StyleSheet.create({ actions: { gap: space.m, marginTop: 'auto', paddingTop: space.s } });
