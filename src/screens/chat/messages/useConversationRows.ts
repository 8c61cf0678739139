import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useLatestResult } from '../../../hooks/useLatestResult';
import type { SdkGroup } from '../../../platform/chat/chatSdk.types';
import { imService } from '../../../services/chat';
import type { Conversation } from '../../../services/chat/conversations';
import { convertConversationToMessageItem } from '../../../services/chat/imHelpers';
import {
  getMerchantFaceUrl,
  getMerchantInfo,
  getPossibleMerchantIDs,
  isShopOwnershipKnown,
  loadMerchantCacheFromStorage,
  refreshMerchantsOnce,
} from '../../../services/chat/merchantCache';
import { isSystemAccount } from '../../../services/chat/messageAbstract';
import { isConversationMutedSync, loadMutedConversations } from '../../../services/chat/muteCache';
import { isCustomerServiceAccount } from '../../../services/chat/staff';
import {
  addConversationUpdateListener,
  checkAndLoginIM,
  removeConversationUpdateListener,
} from '../../../services/chat/startUp';
import { getUnsentMessageStore } from '../../../services/chat/store/unsentMessages';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import {
  findUnsentConversations,
  loadInterruptedConversations,
  UNSENT_LABEL,
  useUnsentMessages,
  withUnsentMessage,
} from './unsentRows';

export type ConversationItem = ReturnType<typeof convertConversationToMessageItem> & {
  /** Unix time in seconds. */
  lastMessageTime: number;
  lastMessageID?: string;
  /** Set if the last message hasn't been sent, such as [发送中] (sending). */
  statusText?: string;
  muted: boolean;
  isMerchant: boolean;
  /**
   * Whether the final name is known. If the other user is a merchant, the shop's name has to be loaded first. Also true
   * after a timeout.
   */
  isNameKnown: boolean;
  /** Only set for groups. */
  memberCount?: number;
};

interface State {
  phase: 'loading' | 'ready' | 'failed';
  /** Sorted as in the chat server's response. */
  rows: ConversationItem[];
  userKey: string;
}

/** Updates arrive in bursts, so wait for a pause before the list is loaded again. */
const UPDATE_PAUSE_MS = 300;
const CONNECT_TIMEOUT_MS = 6000;
/** Rows wait this long for the name of a shop, so that a name doesn't change while the user reads it. */
const MAX_NAME_WAIT_MS = 1000;

/**
 * Returns the conversations of a user, and keeps them up to date while the screen is visible. Without a user, returns
 * no rows.
 */
export function useConversationRows(userKey: string | undefined) {
  const isScreenVisible = useIsScreenVisible();
  const [storedState, setStoredState] = useState<State>(() => {
    // Use the cached conversations only if they belong to this user. The chat service may still have those of the
    // previous user.
    const known = userKey === imService.getCurrentUserID() ? imService.getCachedConversations() : undefined;
    return known && userKey
      ? { phase: 'ready', rows: toItems(removeStaff(known), []), userKey }
      : { phase: 'loading', rows: [], userKey: '' };
  });
  const state: State =
    storedState.userKey === userKey ? storedState : { phase: 'loading', rows: [], userKey: userKey ?? '' };
  const [refreshing, setRefreshing] = useState(false);
  const groups = useRef<SdkGroup[]>([]);
  const unsent = useUnsentMessages(userKey);

  const { run } = useLatestResult(isScreenVisible ? userKey : undefined, async (requestedKey, isCurrent) => {
    const showFailure = () =>
      isCurrent() &&
      setStoredState((old) =>
        old.userKey === requestedKey && old.phase === 'ready'
          ? old
          : { phase: 'failed', rows: [], userKey: requestedKey },
      );
    // Show an error before the request itself times out. If the response arrives later, it is still shown.
    const failureTimer = setTimeout(showFailure, CONNECT_TIMEOUT_MS);
    const conversations = (await checkAndLoginIM()) ? await imService.loadConversations() : undefined;
    clearTimeout(failureTimer);
    if (!isCurrent()) return;
    if (!conversations) return void showFailure();
    await getUnsentMessageStore(requestedKey).ready;
    const all = [...conversations, ...(await findUnsentConversations(conversations, requestedKey))];
    loadInterruptedConversations(requestedKey);
    const shownConversations = removeStaff(all);
    await loadMerchantCacheFromStorage();
    // Fill the cache, from which each row then reads whether it is muted.
    await loadMutedConversations(shownConversations.map(({ conversationID }) => conversationID));
    const show = () =>
      isCurrent() &&
      setStoredState(({ rows: former }) => {
        const wasNameKnown = ({ id }: ConversationItem) => former.some((row) => row.id === id && row.isNameKnown);
        const rows = toItems(shownConversations, groups.current).map((row) => ({
          ...row,
          isNameKnown: row.isNameKnown || wasNameKnown(row),
        }));
        return { phase: 'ready', rows, userKey: requestedKey };
      });
    show();
    void refreshMerchantsOnce(getPossibleMerchantIDs(shownConversations)).then(show);
    groups.current = await imService.getGroupList();
    show();
  });

  const hasUnknownNames = storedState.rows.some(({ isNameKnown }) => !isNameKnown);
  useEffect(() => {
    if (!hasUnknownNames) return undefined;
    const showAll = () =>
      setStoredState((old) => ({ ...old, rows: old.rows.map((row) => ({ ...row, isNameKnown: true })) }));
    const timer = setTimeout(showAll, MAX_NAME_WAIT_MS);
    return () => clearTimeout(timer);
  }, [hasUnknownNames]);

  const renew = useEffectEvent(() => void run());
  useEffect(() => {
    if (!isScreenVisible || userKey === undefined) return undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const onUpdate = () => {
      clearTimeout(timer);
      timer = setTimeout(() => renew(), UPDATE_PAUSE_MS);
    };
    addConversationUpdateListener(onUpdate);
    return () => {
      clearTimeout(timer);
      removeConversationUpdateListener(onUpdate);
    };
  }, [isScreenVisible, userKey]);

  return {
    ...state,
    rows: state.rows.map((row) => withUnsentMessage(row, unsent)),
    refreshing,
    refresh: async () => {
      setRefreshing(true);
      await run().finally(() => setRefreshing(false));
    },
    retry: () => {
      setStoredState({ ...state, phase: 'loading' });
      void run();
    },
    /** Changes a row until the chat server sends the new state. Pass undefined to remove the row. */
    change: (id: string, changes: Partial<ConversationItem> | undefined) =>
      setStoredState((old) => ({
        ...old,
        rows: old.rows.flatMap((row) => (row.id !== id ? row : changes ? { ...row, ...changes } : [])),
      })),
  };
}

/** Removes chats with the customer service, which have a page of their own. */
const removeStaff = (all: Conversation[]) => all.filter(({ userID }) => !isCustomerServiceAccount(userID));

const toItems = (conversations: Conversation[], groups: SdkGroup[]): ConversationItem[] =>
  conversations.map((conversation) => {
    const { userID, conversationID, lastMessage, lastMessageTime, faceUrl } = conversation;
    const row = {
      ...convertConversationToMessageItem(conversation),
      lastMessageTime,
      lastMessageID: lastMessage?.id,
      statusText: lastMessage && imService.isOwnFailedMessage(lastMessage) ? UNSENT_LABEL : undefined,
      muted: isConversationMutedSync(conversationID) ?? false,
      isNameKnown: isShopOwnershipKnown(getPossibleMerchantIDs([conversation])),
      memberCount: groups.find(({ groupID }) => groupID && groupID === conversation.groupID)?.memberCount,
    };
    if (userID === 'vaxo_buz') row.username = '商家助手';
    const shop = userID && !isSystemAccount(userID) ? getMerchantInfo(userID) : null;
    if (!shop) return { ...row, isMerchant: false };
    return { ...row, isMerchant: true, username: shop.store_name, faceUrl: getMerchantFaceUrl(shop) || faceUrl };
  });
