import type { FriendRequest } from '../../api/account/friends';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows, readText } from '../../api/core/fields';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { getLoginStatus } from '../chat/startUp';
import type { ExactlyOnceAction, ShowResult } from '../exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../exactlyOnce/showReasonIfNotDone';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import { loadFriends } from './chatContacts';

/** Tells the user where to find friend requests: contacts > requests. */
const WHERE_TO_CHECK = '通讯录 > 申请';

export async function loadFriendRequests(): Promise<ApiResult<FriendRequest[]>> {
  const { data, ...result } = await apiService.getFriendRequests({ type: 'all' });
  return { ...result, data: result.success ? readRows(data?.requests) : undefined };
}

/**
 * Returns the id of an open friend request to this user, or undefined. The server doesn't send the receiver's id, so
 * the request is found by the receiver's nickname.
 */
export async function loadPendingRequestTo(userId: string): Promise<ApiResult<FriendRequest['requestId']>> {
  const [{ data, ...result }, { data: known }] = await Promise.all([
    loadFriendRequests(),
    apiService.getUsersBatchInfo([userId]),
  ]);
  const name = readText(readRows(known?.list)[0]?.nickname);
  const isToUser = (request: FriendRequest) =>
    !isReceivedRequest(request) && isPendingRequest(request) && (!name || readText(request.nickname) === name);
  return { ...result, data: data?.find(isToUser)?.requestId };
}

export const isReceivedRequest = ({ type }: FriendRequest) => type === 'received';
export const isPendingRequest = ({ status }: FriendRequest) => Number(status) === 0;

const STATUS_AFTER = { accept: 1, reject: 2, cancel: 3 };

export type RequestAnswer = keyof typeof STATUS_AFTER;

/** Accepts or rejects a friend request, or cancels one that the user has sent. */
export const answerOrCancelFriendRequest = <Returned>(
  { requestId, nickname }: FriendRequest,
  answer: RequestAnswer,
  showResult: ShowResult<{ friendId?: string }, Returned>,
  origin: DialogOrigin,
): Promise<Returned> =>
  sendExactlyOnce(
    {
      kind: 'answer friend request',
      target: { requestId, answer },
      actionName: `「${readText(nickname) || '用户'}」的好友申请`,
      whereToCheck: WHERE_TO_CHECK,
      loadServerState: async ({ target }) => {
        const { data, ...result } = await loadFriendRequests();
        const request = data?.find((each) => String(each.requestId) === String(target.requestId));
        return { ...result, data: Number(request?.status) === STATUS_AFTER[target.answer] ? target.answer : undefined };
      },
      send: ({ target }) =>
        target.answer === 'cancel'
          ? (apiService.cancelFriendRequest(target.requestId) as Promise<ApiResult<{ friendId?: string }>>)
          : apiService.respondFriendRequest({ requestId: target.requestId, action: target.answer }),
      failureMessage: '操作失败',
    },
    showResult,
    origin,
  );

const CHAT_TIMEOUT_MS = 2000;

export interface FriendRequestResult {
  /** "pending" if the other user has to accept the request. */
  outcome: 'added' | 'pending';
  /** Whether the server returned neither "added" nor "pending". Then only `message` explains the result. */
  hasOtherStatus?: boolean;
  message?: string;
}

/**
 * Sends a friend request. If the other user accepts all requests, they become friends at once. Returns undefined if the
 * request failed: the user has already seen the error then.
 *
 * `title` is the title of the error if the server refuses. `requestOrigin.actionName` is the other user's name.
 */
export const sendFriendRequest = (
  requestOrigin: DialogOrigin,
  targetUserId: string,
  greeting: string,
  { failureMessage, title }: Pick<ExactlyOnceAction<unknown>, 'failureMessage'> & { title?: string },
): Promise<FriendRequestResult | undefined> =>
  sendExactlyOnce(
    {
      kind: 'ask to be friends',
      target: targetUserId,
      actionName: requestOrigin.actionName ?? '好友申请',
      // The greeting doesn't tell requests apart: a second request to the same user counts as the same request, even
      // with another greeting.
      unsavedData: greeting,
      whereToCheck: WHERE_TO_CHECK,
      followUp: 'version',
      loadServerState: async ({ target }) =>
        (await loadIsFriend(target)) ? { success: true, data: 'friends' } : loadPendingRequestTo(target),
      send: ({ target, unsavedData }) => apiService.addFriend({ targetUserId: target, message: unsavedData }),
      failureMessage,
    },
    async (result, origin) => {
      if (showReasonIfNotDone(result, origin, title)) return undefined;
      const { data, message } = result;
      const isAdded = data ? data.status === 'added' : await loadIsFriend(targetUserId);
      const hasOtherStatus = data && !['added', 'pending'].includes(data.status);
      return { outcome: isAdded ? 'added' : 'pending', hasOtherStatus, message };
    },
    requestOrigin,
  );

export async function loadIsFriend(id: string): Promise<boolean | undefined> {
  // Friend requests work without the chat, so don't wait for its login.
  if (!getLoginStatus()) return false;
  const { data } = await callWithTimeout(CHAT_TIMEOUT_MS, loadFriends());
  return data?.some(({ userId }) => userId === id);
}
