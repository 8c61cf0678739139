/*
 * Draws one conversation as a row and carries out the actions behind its swipe buttons. Each
 * action first asks the chat service or the conversation's store and calls onChange only once that
 * has succeeded, so the row doesn't show a change that was refused. The component keeps no state
 * of its own for this: the new values come back through row. A failed pin or deletion is reported
 * in an alert.
 */
import { AVATAR_SIZE, ConversationRow, ConversationRowSkeleton } from '../../../components/lists/ConversationRow';
import { SwipeableRow } from '../../../components/lists/SwipeableRow';
import { NoticeAccountIcon } from '../../../domains/chat/NoticeAccountIcon';
import { getNoticeAccount, isNoticeAccount } from '../../../domains/chat/noticeAccounts';
import { useTimeDependentText } from '../../../hooks/useNow';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { imService } from '../../../services/chat';
import { formatMessageTime } from '../../../services/chat/imHelpers';
import { saveConversationMuted, setMutedCache } from '../../../services/chat/muteCache';
import { conversationStores } from '../../../services/chat/store/conversationStores';
import type { ConversationItem } from './useConversationRows';

interface Props {
  row: ConversationItem;
  isLast: boolean;
  onOpen: () => void;
  /** Called with the changes to show in the row, or with undefined to remove the row. */
  onChange: (changes: Partial<ConversationItem> | undefined) => void;
}

/** Shows a conversation in the list. A swipe reveals buttons to pin, mute or delete it. */
export function SwipeableConversation({ row, isLast, onOpen, onChange }: Props) {
  const {
    id,
    username,
    mess,
    statusText,
    lastMessageTime,
    faceUrl,
    userID,
    unread,
    pinned,
    muted,
    isMerchant,
    isNameKnown,
  } = row;
  // The text depends on the current time as well as on the message's, so it can go out of date
  // without any new props.
  const time = useTimeDependentText(() => formatMessageTime(lastMessageTime));

  // pin and remove call this before their first wait, so a later dialog still refers to the moment
  // of the press.
  const createOrigin = () => ({ ...createDialogOrigin(), actionName: `与${username}的会话` });
  const pin = async () => {
    const origin = createOrigin();
    // The new value is the opposite of the one shown when the button was pressed, and the row gets
    // that same value on success.
    if (await imService.pinConversation(id, !pinned)) onChange({ pinned: !pinned });
    else showAlert(origin, '提示', '操作失败，请稍后重试');
  };
  const mute = async () => {
    try {
      await saveConversationMuted(id, !muted);
      onChange({ muted: !muted });
    } catch {
      // Puts the cache back to the value from before the press. A failed save never reaches
      // onChange, so the row still shows that value and the two agree.
      setMutedCache(id, muted);
    }
  };
  const remove = async () => {
    const choices = { yes: '删除', no: '取消', isDestructive: true };
    const origin = createOrigin();
    // Nothing has been deleted up to here, so declining leaves the conversation as it is.
    if (!(await showConfirm(origin, '确认删除', `确定要删除与${username}的会话吗？`, choices))) return;
    // Undefined tells the list to drop the row. This must wait for the deletion, or a conversation
    // that still exists would vanish from the list.
    if (await conversationStores.get(id).delete()) onChange(undefined);
    else showAlert(origin, '提示', '删除失败，请稍后重试');
  };

  // This has to stay below useTimeDependentText, because hooks must run in the same order on each
  // render. Until the name is known, the row can be neither opened nor swiped.
  if (!isNameKnown) return <ConversationRowSkeleton />;
  return (
    <SwipeableRow
      title={username}
      leftActions={[{ label: pinned ? '取消置顶' : '置顶', icon: 'pin', tone: 'lit', onPress: () => void pin() }]}
      rightActions={[
        { label: muted ? '开通知' : '免打扰', icon: muted ? 'bell' : 'bellOff', onPress: () => void mute() },
        { label: '删除', icon: 'xshanchu', tone: 'danger', onPress: () => void remove() },
      ]}
    >
      {(hold) => (
        <ConversationRow
          name={username}
          text={mess}
          statusText={statusText}
          time={time}
          picture={faceUrl}
          avatar={
            isNoticeAccount(userID) ? (
              <NoticeAccountIcon account={getNoticeAccount(userID!)} size={AVATAR_SIZE} />
            ) : undefined
          }
          unread={unread}
          pinned={pinned}
          muted={muted}
          merchant={isMerchant}
          isLast={isLast}
          onPress={onOpen}
          {...hold}
        />
      )}
    </SwipeableRow>
  );
}
