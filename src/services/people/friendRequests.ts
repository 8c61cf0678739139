import type { FriendRequest } from '../../api/account/friends';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows, readText } from '../../api/core/fields';
import { getLoginStatus } from '../chat/startUp';
import { settle } from '../settle/settle';
import { answerWithin } from '../settle/within';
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
export const answerRequest = ({ requestId }: FriendRequest, answer: Answer) =>
  settle<{ friendId?: string }>({
    what: `${answer} friend request ${requestId}`,
    where: PLACE,
    trace: async () => {
      const { data, ...result } = await readRequests();
      const request = data?.find((each) => String(each.requestId) === String(requestId));
      return { ...result, data: Number(request?.status) === STATUS_AFTER[answer] ? answer : undefined };
    },
    send: () =>
      answer === 'cancel'
        ? (apiService.cancelFriendRequest(requestId) as Promise<ApiResult<{ friendId?: string }>>)
        : apiService.respondFriendRequest({ requestId, action: answer }),
  });

const CHAT_LIMIT_MS = 2000;

export interface Asked {
  /** "pending" when the other one has to agree. */
  outcome: 'added' | 'pending' | 'failed';
  /** The platform's own words. */
  message?: string;
}

/** Asks somebody to become a friend; those who let everybody in are one at once. */
export async function askToBeFriends(targetUserId: string, greeting: string): Promise<Asked> {
  const isFriend = async () => {
    // Asking doesn't need chat, and never waits long for it.
    if (!getLoginStatus()) return false;
    const { data } = await answerWithin(CHAT_LIMIT_MS, readFriends());
    return data?.some(({ userId }) => userId === targetUserId);
  };
  let message: string | undefined;
  const settled = await settle({
    what: `ask ${targetUserId} to be friends`,
    where: PLACE,
    trace: async () => {
      if (await isFriend()) return { success: true, data: 'friends' };
      return findRequestTo(targetUserId);
    },
    send: async () => {
      const answer = await apiService.addFriend({ targetUserId, message: greeting });
      message = answer.message;
      return answer;
    },
  });
  if (settled.outcome !== 'done') return { outcome: 'failed', message: settled.message };
  const isAdded = settled.data ? settled.data.status === 'added' : await isFriend();
  return { outcome: isAdded ? 'added' : 'pending', message };
}
