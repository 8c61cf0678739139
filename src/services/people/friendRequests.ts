import type { FriendRequest } from '../../api/account/friends';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows, readText } from '../../api/core/fields';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { getLoginStatus } from '../chat/startUp';
import type { ExactlyOnceAction, ShowResult } from '../exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../exactlyOnce/sendExactlyOnce';
import { showUnlessDone } from '../exactlyOnce/showUnlessDone';
import { callWithTimeout } from '../exactlyOnce/withTimeout';
import { readFriends } from './relations';

/** Where people see all that was asked and answered. */
const PLACE = '通讯录 > 申请';

export async function readRequests(): Promise<ApiResult<FriendRequest[]>> {
  const { data, ...result } = await apiService.getFriendRequests({ type: 'all' });
  return { ...result, data: result.success ? readRows(data?.requests) : undefined };
}

/**
 * The request that waits for this person's answer. The platform tells of each request only what the other one is called.
 */
export async function findRequestTo(userId: string): Promise<ApiResult<FriendRequest['requestId']>> {
  const [{ data, ...result }, { data: known }] = await Promise.all([
    readRequests(),
    apiService.getUsersBatchInfo([userId]),
  ]);
  const name = readText(readRows(known?.list)[0]?.nickname);
  const isTheirs = (request: FriendRequest) =>
    !isReceived(request) && isPending(request) && (!name || readText(request.nickname) === name);
  return { ...result, data: data?.find(isTheirs)?.requestId };
}

export const isReceived = ({ type }: FriendRequest) => type === 'received';
export const isPending = ({ status }: FriendRequest) => Number(status) === 0;

const STATUS_AFTER = { accept: 1, reject: 2, cancel: 3 };

export type Answer = keyof typeof STATUS_AFTER;

/** Says yes or no to a request, or takes back one's own. */
export const answerRequest = <Told>(
  { requestId, nickname }: FriendRequest,
  answer: Answer,
  showResult: ShowResult<{ friendId?: string }, Told>,
  origin: DialogOrigin,
): Promise<Told> =>
  sendExactlyOnce(
    {
      kind: 'answer friend request',
      of: { requestId, answer },
      called: `「${readText(nickname) || '用户'}」的好友申请`,
      whereToCheck: PLACE,
      loadServerState: async ({ of }) => {
        const { data, ...result } = await readRequests();
        const request = data?.find((each) => String(each.requestId) === String(of.requestId));
        return { ...result, data: Number(request?.status) === STATUS_AFTER[of.answer] ? of.answer : undefined };
      },
      send: ({ of }) =>
        of.answer === 'cancel'
          ? (apiService.cancelFriendRequest(of.requestId) as Promise<ApiResult<{ friendId?: string }>>)
          : apiService.respondFriendRequest({ requestId: of.requestId, action: of.answer }),
      failureMessage: '操作失败',
    },
    showResult,
    origin,
  );

const CHAT_LIMIT_MS = 2000;

export interface Asked {
  /** "pending" when the other one has to agree. */
  outcome: 'added' | 'pending';
  /** The platform has named neither: only its own words say how the two stand. */
  isOther?: boolean;
  /** The platform's own words. */
  message?: string;
}

/**
 * Asks somebody to become a friend; those who let everybody in are one at once. Yields nothing when it isn't done, which
 * people have read by then: under `title` when it was refused. `asking` is called by the other one's name.
 */
export const askToBeFriends = (
  asking: DialogOrigin,
  targetUserId: string,
  greeting: string,
  { failureMessage, title }: Pick<ExactlyOnceAction<unknown>, 'failureMessage'> & { title?: string },
): Promise<Asked | undefined> =>
  sendExactlyOnce(
    {
      kind: 'ask to be friends',
      of: targetUserId,
      called: asking.actionName ?? '好友申请',
      // The other one has one request before them, however it greets.
      unsavedData: greeting,
      whereToCheck: PLACE,
      followUp: 'version',
      loadServerState: async ({ of }) =>
        (await isFriend(of)) ? { success: true, data: 'friends' } : findRequestTo(of),
      send: ({ of, unsavedData }) => apiService.addFriend({ targetUserId: of, message: unsavedData }),
      failureMessage,
    },
    async (result, origin) => {
      if (showUnlessDone(result, origin, title)) return undefined;
      const { data, message } = result;
      const isAdded = data ? data.status === 'added' : await isFriend(targetUserId);
      const isOther = data && !['added', 'pending'].includes(data.status);
      return { outcome: isAdded ? 'added' : 'pending', isOther, message };
    },
    asking,
  );

async function isFriend(id: string): Promise<boolean | undefined> {
  // Asking doesn't need chat, and never waits long for it.
  if (!getLoginStatus()) return false;
  const { data } = await callWithTimeout(CHAT_LIMIT_MS, readFriends());
  return data?.some(({ userId }) => userId === id);
}
