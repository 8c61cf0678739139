/*
 * Answers the requests for finding users, making and ending friendships, and reporting people, and
 * adds three events that play a scene for one fixed user. Accounts come from `users`; friendships
 * and requests come from the `contacts` of the shared `Chat` state, so endpoints and events change
 * the same data. Adding by phone and by scanned code meet in `sendFriendRequest`, which refuses,
 * befriends at once or leaves a request to be answered later. Such a request then ends through the
 * respond or cancel endpoint, or through an event. Handlers run after `addEndpoints` has returned,
 * so they may use helpers that are declared further down.
 */
import { createDecipheriv, createHash } from 'node:crypto';

import type { FriendRequest as FriendRequestRow, UserReport } from '../../src/api/account/friends';
import { FRIEND_CODE_PASSPHRASE } from '../../src/config/settings';
import { maskPhone } from '../../src/services/formats/maskPhone';
import { Chat, textContent } from '../chat/Chat';
import { sendNotice } from '../chat/notices';
import { formatDate, formatDateTime } from '../core/dates';
import { requireSignIn, type LocalServer } from '../core/LocalServer';
import { ok, okWithMessage, refuse } from '../core/replies';
import type { User } from '../core/users';
import type { FriendRequest } from './FriendRequests';

/**
 * Shared by the respond endpoint and the "accepted" event, so both leave the same first message in
 * the chat.
 */
const GREETING = '我通过了你的朋友验证请求，现在我们可以开始聊天了';

/** Adds the endpoints to find users, to add and remove friends, and to report users. */
export function addEndpoints(server: LocalServer): void {
  const { users } = server;
  const chat = server.getState(Chat);
  const { contacts } = chat;
  // Holds the keys built by `reportKey`. It belongs to this call of `addEndpoints`, so another
  // call starts with an empty set.
  const reports = new Set<string>();

  // Reads the chat profile, not the account in `users`, and renames its fields for the client. A
  // missing nickname becomes empty text, while the avatar gets no default.
  const toSummary = (userId: string) => {
    const { nickName = '', faceUrl } = contacts.getProfile(userId);
    return { userId, nickname: nickName, avatar: faceUrl };
  };

  /** Sends a friend request, or adds the friend at once if the other user accepts everyone. */
  const sendFriendRequest = (user: User, target: string, message: string, how: 'scan' | 'phone') => {
    const { uuid, nickname } = user.profile;
    // The checks go from self to unknown user to existing friend, and the first that fails decides
    // the reply. They stand before `requestFriendship`, so a try that fails here changes nothing.
    if (target === uuid) return refuse('不能添加自己为好友');
    if (!users.findByUuid(target)) return refuse('用户不存在');
    if (contacts.relationsOf(uuid).friends.has(target)) return refuse('你们已经是好友了');
    // Gives 'refused', 'added' or another value. The code below treats that other value as a
    // request that still waits for an answer.
    const outcome = contacts.requestFriendship(uuid, target, message);
    if (outcome === 'refused') return refuse('对方拒绝添加好友');
    // The notice goes to the target, not to the sender. A new friend is only told about it, while
    // a waiting request also carries the sender's message and the text for an action.
    sendNotice(
      chat,
      outcome === 'added'
        ? {
            from: 'vaxo_services',
            to: target,
            title: `${nickname} 已成为您的好友`,
            about: { type: `friend_added_by_${how}` },
          }
        : {
            from: 'vaxo_services',
            to: target,
            title: `${nickname}申请添加您为好友`,
            content: message,
            type: 'friend_request',
            actionText: '去处理',
            about: { type: 'friend_request' },
          },
    );
    return okWithMessage(outcome === 'added' ? '添加成功' : '好友申请已发送', { status: outcome });
  };

  server.addEndpoint<'searchUser'>(
    'POST /user/search',
    requireSignIn(({ body }) => {
      const found = users.findByPhone(body.phone);
      if (!found) return refuse('未找到该用户');
      const { uuid, nickname = '', avatar } = found.profile;
      return ok({ uuid, nickname, avatar, allowPhoneSearch: contacts.relationsOf(uuid).allowPhoneSearch });
    }),
  );

  server.addEndpoint<'addFriend'>(
    'POST /user/friend/add',
    requireSignIn(({ user, body }) => sendFriendRequest(user, body.targetUserId, body.message ?? '', 'phone')),
  );

  server.addEndpoint<'scanAddFriend'>(
    'POST /user/friend/scan-add',
    requireSignIn(({ user, body }) => {
      // A code that can't be read gives undefined, while an expired one still decodes. That is why
      // the two cases can have different replies.
      const code = readFriendCode(body.qrToken);
      if (!code) return refuse('二维码无效');
      // The comparison is strict, so a code still works in the very millisecond of its `exp`. A
      // scan has no message, so the request gets an empty one.
      return code.exp < Date.now()
        ? refuse('二维码已过期，请对方刷新后重试')
        : sendFriendRequest(user, code.uid, '', 'scan');
    }),
  );

  server.addEndpoint<'getFriendRequests'>(
    'GET /user/friend/requests',
    requireSignIn(({ user: { profile } }) => {
      // Keeps requests in which the user is on either side, whatever their status. `add` appends
      // to `all`, so reversing the filtered copy puts the latest first and leaves the shared list
      // in its order.
      const mine = contacts.requests.all.filter(({ from, to }) => [from, to].includes(profile.uuid));
      return ok({ requests: mine.toReversed().map((each) => asRow(each, profile.uuid)) });
    }),
  );

  // Shows the request from the viewer's side, with the name and picture of the other person. For a
  // request from A to B, A gets B's summary and 'sent', and B gets A's summary and 'received'.
  const asRow = ({ id, from, to, wording, status, at }: FriendRequest, viewer: string): FriendRequestRow => {
    const { nickname, avatar } = toSummary(from === viewer ? to : from);
    return {
      id,
      requestId: id,
      type: to === viewer ? 'received' : 'sent',
      status,
      nickname,
      avatar,
      message: wording,
      createdAt: formatDateTime(at),
    };
  };

  server.addEndpoint<'respondFriendRequest'>(
    'POST /user/friend/request/respond',
    requireSignIn(({ user: { profile }, body }) => {
      // Searching only the pending requests to this user means that nobody else can answer one,
      // and that an answered one isn't found again. Ids are compared as text, so 6001 and '6001'
      // match.
      const friendRequest = contacts.requests
        .pendingTo(profile.uuid)
        .find(({ id }) => String(id) === String(body.requestId));
      if (!friendRequest) return refuse('申请不存在或已处理');
      const accepts = body.action === 'accept';
      // The greeting is written in the name of the user who accepts, after the friendship is made.
      // Rejecting needs only the status, and `setStatus` changes just the pending requests between
      // these two users.
      if (accepts) {
        contacts.befriend(profile.uuid, friendRequest.from);
        chat.write(profile.uuid, { userID: friendRequest.from }, textContent(GREETING));
      } else contacts.requests.setStatus(friendRequest.from, profile.uuid, 2);
      sendNotice(chat, {
        from: 'vaxo_services',
        to: friendRequest.from,
        title: accepts ? `${profile.nickname}通过了您的申请` : `${profile.nickname}拒绝了您的申请`,
        about: { type: accepts ? 'friend_request_accepted' : 'friend_request_rejected' },
      });
      return okWithMessage(accepts ? '已添加为好友' : '已拒绝', accepts ? { friendId: friendRequest.from } : {});
    }),
  );

  server.addEndpoint<'cancelFriendRequest'>(
    'POST /user/friend/request/cancel',
    requireSignIn(({ user: { profile }, body }) => {
      // The mirror image of responding: only the sender can cancel, and only while the request is
      // pending. `find` returns the stored object, so setting its status updates the shared list,
      // where the request stays as cancelled.
      const asked = contacts.requests.all.find(
        ({ id, from, status }) => String(id) === String(body.requestId) && from === profile.uuid && status === 0,
      );
      if (!asked) return refuse('申请不存在或已处理');
      asked.status = 3;
      return okWithMessage('已取消申请');
    }),
  );

  // `map` also passes an index and the array, but `toSummary` takes one parameter and ignores
  // them. The reply keeps the order and the duplicates of the ids.
  server.addEndpoint<'getUsersBatchInfo'>(
    'POST /user/friend/users-batch-info',
    requireSignIn(({ body }) => ok({ list: (body.userIds as string[]).map(toSummary) })),
  );

  server.addEndpoint<'getContactsCheck'>(
    'POST /user/friend/contacts-check',
    requireSignIn(({ user, body }) => {
      // Drops all but digits, then a leading 86 if exactly eleven digits starting with 1 follow.
      // So '+86 137 0000 1001' becomes '13700001001', while a shorter number that happens to start
      // with 86 stays whole.
      const digits = (phone: string) => phone.replace(/\D/g, '').replace(/^86(?=1\d{10}$)/, '');
      // Numbers without an account, and the user's own, yield an empty array, which `flatMap`
      // removes. The phone goes back as it was sent, so that the client can match it with its own
      // entry.
      const list = (body.phones as string[]).flatMap((phone) => {
        const found = users.findByPhone(digits(phone));
        return found && found !== user ? { phone, ...toSummary(found.profile.uuid) } : [];
      });
      return ok({ list });
    }),
  );

  server.addEndpoint<'getFriendProfile'>(
    'GET /user/friend/profile',
    requireSignIn(({ query }) => {
      const found = users.findByUuid(query.im_uid ?? '');
      return found ? ok({ phoneMasked: maskPhone(found.profile.phone) }) : refuse('用户不存在');
    }),
  );

  server.addEndpoint<'deleteFriend'>(
    'POST /user/friend/delete',
    requireSignIn(({ user, body }) => {
      contacts.unfriend(user.profile.uuid, body.targetUserId);
      return okWithMessage('已删除好友');
    }),
  );

  server.addEndpoint<'ensureMerchantContact'>(
    'POST /user/friend/ensure-merchant-contact',
    requireSignIn(({ user, body }) => {
      // Goes straight to `befriend`, so this handler sends no request, notice or greeting.
      contacts.befriend(user.profile.uuid, body.merchantOwnerUuid);
      return ok(null);
    }),
  );

  // Joins reporter, reported user and the current day. As the date is part of the key, yesterday's
  // entries stop matching without being removed.
  const reportKey = (user: User, reported?: string) => `${user.profile.uuid} ${reported} ${formatDate(new Date())}`;
  server.addEndpoint<'checkCanReportUser'>(
    'GET /user/friend/report-check',
    requireSignIn(({ user, query }) => {
      // Only looks the key up. A repeated report is still answered as a success with `canReport`
      // false, so the client gets the flag together with the message.
      const canReport = !reports.has(reportKey(user, query.reportedUserId));
      return canReport ? ok({ canReport }) : okWithMessage('您今天已举报过该用户，请明天再试', { canReport });
    }),
  );
  server.addEndpoint<'reportUser'>(
    'POST /user/friend/report',
    requireSignIn(({ user, body }) => {
      const { reportedUserId, reportType } = body as UserReport;
      if (!reportType) return refuse('请选择举报类型');
      // Must use the same `reportKey` as the check, or the check would not find the entry. Adding
      // a key twice leaves the set unchanged.
      reports.add(reportKey(user, reportedUserId));
      return okWithMessage('举报已提交，我们会尽快处理');
    }),
  );

  const lin = 'person-lin';
  // Requests are stored in the order they were added, so the last match is the newest one that
  // this user sent and that nobody has answered.
  const newest = () => contacts.requests.all.findLast(({ from, status }) => from === lin && status === 0);
  server.addEvent('好友', '有人申请加林晓雨为好友', () => {
    // The number of users makes the phone number differ as the list grows: with 25 users it ends
    // in 1025. It keeps eleven digits while there are fewer than 9000 users.
    const stranger = users.add({ profile: { phone: `1370000${1000 + users.all().length}`, nickname: '新邻居' } });
    sendFriendRequest(stranger, lin, '我住在您楼上', 'phone');
  });
  server.addEvent('好友', '林晓雨最新的申请被接受', () => {
    const asked = newest();
    if (!asked) return;
    // The other user accepts here, so the greeting comes from `asked.to`. Unlike the respond
    // endpoint, the event sends no notice.
    contacts.befriend(lin, asked.to);
    chat.write(asked.to, { userID: lin }, textContent(GREETING));
  });
  server.addEvent('好友', '林晓雨最新的申请被拒绝', () => {
    const friendRequest = newest();
    if (friendRequest) friendRequest.status = 2;
  });
}

interface FriendCode {
  /**
   * The user who will be asked. `sendFriendRequest` looks this id up before anything is changed.
   */
  uid: string;
  /** When the code expires, in milliseconds. */
  exp: number;
}

/**
 * Reads a scanned friend code. The code is encrypted as OpenSSL does with a passphrase, and encoded in Base64 twice.
 * Returns undefined if it is invalid.
 */
function readFriendCode(scanned: string): FriendCode | undefined {
  // Decryption and parsing throw on damaged input, and the `catch` turns each such failure into
  // undefined, so callers need only one test.
  try {
    // The prefix is optional: a bare token passes through unchanged.
    const token = scanned.replace(/^lumora:\/\/friend\//, '');
    // The first decoding yields Base64 text, the second the encrypted bytes. In OpenSSL's layout,
    // 8 bytes of header come first, then 8 bytes of salt, then the ciphertext from byte 16.
    const bytes = Buffer.from(Buffer.from(token, 'base64').toString('latin1'), 'base64');
    const salt = bytes.subarray(8, 16);
    // Each MD5 digest covers the previous digest, the passphrase and the salt; the first round has
    // no previous one. Three digests of 16 bytes give 48: the first two are the 32-byte key, the
    // third is the 16-byte IV.
    const keys: Buffer[] = [];
    while (keys.length < 3)
      keys.push(
        createHash('md5')
          .update(Buffer.concat([keys.at(-1) ?? Buffer.alloc(0), Buffer.from(FRIEND_CODE_PASSPHRASE), salt]))
          .digest(),
      );
    const decipher = createDecipheriv('aes-256-cbc', Buffer.concat(keys.slice(0, 2)), keys[2]!);
    // `final` throws if the padding is wrong, which is how a wrong passphrase usually shows.
    // Otherwise `JSON.parse` rejects text that isn't JSON.
    return JSON.parse(Buffer.concat([decipher.update(bytes.subarray(16)), decipher.final()]).toString()) as FriendCode;
  } catch {
    return undefined;
  }
}
