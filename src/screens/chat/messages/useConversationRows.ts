import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useLatestResult } from '../../../hooks/useLatestResult';
import type { SdkGroup } from '../../../platform/chat/chatSdk.types';
import { imService } from '../../../services/chat';
import type { Conversation } from '../../../services/chat/conversations';
import { convertConversationToMessageItem } from '../../../services/chat/imHelpers';
import {
  areMerchantsKnown,
  getMerchantFaceUrl,
  getMerchantInfo,
  getPossibleMerchantIDs,
  loadMerchantCacheFromStorage,
  refreshMerchants,
} from '../../../services/chat/merchantCache';
import { isSystemAccount } from '../../../services/chat/messageAbstract';
import { isConversationMutedSync, loadMutedConversations } from '../../../services/chat/muteCache';
import { isStaff } from '../../../services/chat/staff';
import {
  addConversationUpdateListener,
  checkAndLoginIM,
  removeConversationUpdateListener,
} from '../../../services/chat/startUp';
import { getUnsentMessages } from '../../../services/chat/store/unsentMessages';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { begunHere, lookForArrived, UNSENT, useUnsent, withUnsent } from './unsentRows';

export type Row = ReturnType<typeof convertConversationToMessageItem> & {
  /** Seconds. */
  saidAt: number;
  /** Of the message that was said last. */
  lastID?: string;
  /** The last words have yet to go out. */
  mark?: string;
  muted: boolean;
  isMerchant: boolean;
  /** Whether the partner is a shop, and so what they are called, is known, or has been waited for. */
  isNamed: boolean;
  /** Of a group. */
  memberCount?: number;
};

interface State {
  phase: 'loading' | 'ready' | 'failed';
  /** In the chat service's order. */
  rows: Row[];
  /** Whose they are. */
  user: string;
}

/** Events come in bursts. */
const PAUSE_MS = 300;
const PATIENCE_MS = 6000;
/** Shops keep the name that they are first seen by, but nobody waits long for it. */
const NAMES_MS = 1000;

/** The user's conversations as rows, kept fresh while people look at them; nothing for somebody who isn't signed in. */
export function useConversationRows(user: string | undefined) {
  const isScreenVisible = useIsScreenVisible();
  const [kept, setKept] = useState<State>(() => {
    // Chat may still know those of somebody who was signed in before.
    const known = user === imService.getCurrentUserID() ? imService.getCachedConversations() : undefined;
    return known && user
      ? { phase: 'ready', rows: rowsOf(withoutStaff(known), []), user }
      : { phase: 'loading', rows: [], user: '' };
  });
  const state: State = kept.user === user ? kept : { phase: 'loading', rows: [], user: user ?? '' };
  const [refreshing, setRefreshing] = useState(false);
  const groups = useRef<SdkGroup[]>([]);
  const unsent = useUnsent(user);

  const { run } = useLatestResult(isScreenVisible ? user : undefined, async (asked, isCurrent) => {
    const tellFailure = () =>
      isCurrent() &&
      setKept((old) =>
        old.user === asked && old.phase === 'ready' ? old : { phase: 'failed', rows: [], user: asked },
      );
    // Calls wait longer than people do for the line to come back. What comes later is still shown.
    const patience = setTimeout(tellFailure, PATIENCE_MS);
    const conversations = (await checkAndLoginIM()) ? await imService.loadConversations() : undefined;
    clearTimeout(patience);
    if (!isCurrent()) return;
    if (!conversations) return void tellFailure();
    await getUnsentMessages(asked).ready;
    const all = [...conversations, ...(await begunHere(conversations, asked))];
    lookForArrived(asked);
    const people = withoutStaff(all);
    await loadMerchantCacheFromStorage();
    // From then on each row knows by itself.
    await loadMutedConversations(people.map(({ conversationID }) => conversationID));
    const show = () =>
      isCurrent() &&
      setKept(({ rows: former }) => {
        const wasNamed = ({ id }: Row) => former.some((row) => row.id === id && row.isNamed);
        const rows = rowsOf(people, groups.current).map((row) => ({ ...row, isNamed: row.isNamed || wasNamed(row) }));
        return { phase: 'ready', rows, user: asked };
      });
    show();
    void refreshMerchants(getPossibleMerchantIDs(people)).then(show);
    groups.current = await imService.getGroupList();
    show();
  });

  const isNaming = kept.rows.some(({ isNamed }) => !isNamed);
  useEffect(() => {
    if (!isNaming) return undefined;
    const showAll = () => setKept((old) => ({ ...old, rows: old.rows.map((row) => ({ ...row, isNamed: true })) }));
    const timer = setTimeout(showAll, NAMES_MS);
    return () => clearTimeout(timer);
  }, [isNaming]);

  const renew = useEffectEvent(() => void run());
  useEffect(() => {
    if (!isScreenVisible || user === undefined) return undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const onUpdate = () => {
      clearTimeout(timer);
      timer = setTimeout(() => renew(), PAUSE_MS);
    };
    addConversationUpdateListener(onUpdate);
    return () => {
      clearTimeout(timer);
      removeConversationUpdateListener(onUpdate);
    };
  }, [isScreenVisible, user]);

  return {
    ...state,
    rows: state.rows.map((row) => withUnsent(row, unsent)),
    refreshing,
    refresh: async () => {
      setRefreshing(true);
      await run().finally(() => setRefreshing(false));
    },
    retry: () => {
      setKept({ ...state, phase: 'loading' });
      void run();
    },
    /** Until the chat service tells the same; nothing takes the row away. */
    change: (id: string, changes: Partial<Row> | undefined) =>
      setKept((old) => ({
        ...old,
        rows: old.rows.flatMap((row) => (row.id !== id ? row : changes ? { ...row, ...changes } : [])),
      })),
  };
}

/** Talks with the customer service have a page of their own. */
const withoutStaff = (all: Conversation[]) => all.filter(({ userID }) => !isStaff(userID));

const rowsOf = (conversations: Conversation[], groups: SdkGroup[]): Row[] =>
  conversations.map((conversation) => {
    const { userID, conversationID, lastMessage, lastMessageTime: saidAt, faceUrl } = conversation;
    const row = {
      ...convertConversationToMessageItem(conversation),
      saidAt,
      lastID: lastMessage?.id,
      mark: lastMessage && imService.isOwnFailedMessage(lastMessage) ? UNSENT : undefined,
      muted: isConversationMutedSync(conversationID) ?? false,
      isNamed: areMerchantsKnown(getPossibleMerchantIDs([conversation])),
      memberCount: groups.find(({ groupID }) => groupID && groupID === conversation.groupID)?.memberCount,
    };
    if (userID === 'vaxo_buz') row.username = '商家助手';
    const shop = userID && !isSystemAccount(userID) ? getMerchantInfo(userID) : null;
    if (!shop) return { ...row, isMerchant: false };
    return { ...row, isMerchant: true, username: shop.store_name, faceUrl: getMerchantFaceUrl(shop) || faceUrl };
  });
