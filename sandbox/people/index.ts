import { createDecipheriv, createHash } from 'node:crypto';

import type { FriendRequest as FriendRequestRow, UserReport } from '../../src/api/account/friends';
import { FRIEND_CODE_PASSPHRASE } from '../../src/config/settings';
import { maskPhone } from '../../src/services/formats/maskPhone';
import { Chat, text } from '../chat/Chat';
import { notify } from '../chat/notices';
import { localDay, localTime } from '../core/localTime';
import type { Person } from '../core/people';
import { signedIn, type Platform } from '../core/Platform';
import { done, ok, refuse } from '../core/replies';
import type { FriendRequest } from './FriendRequests';

const GREETING = '我通过了你的朋友验证请求，现在我们可以开始聊天了';

/** Finding people, becoming friends with them, and ending it. */
export function endpoints(platform: Platform): void {
  const { people } = platform;
  const chat = platform.of(Chat);
  const { contacts } = chat;
  const reports = new Set<string>();

  const known = (userId: string) => {
    const { nickName = '', faceUrl } = contacts.profile(userId);
    return { userId, nickname: nickName, avatar: faceUrl };
  };

  /** Asks, or makes them friends at once where the other one lets everybody in. */
  const request = (person: Person, target: string, message: string, how: 'scan' | 'phone') => {
    const { uuid, nickname } = person.profile;
    if (target === uuid) return refuse('不能添加自己为好友');
    if (!people.withUuid(target)) return refuse('用户不存在');
    if (contacts.of(uuid).friends.has(target)) return refuse('你们已经是好友了');
    const outcome = contacts.ask(uuid, target, message);
    if (outcome === 'refused') return refuse('对方拒绝添加好友');
    notify(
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
    return done(outcome === 'added' ? '添加成功' : '好友申请已发送', { status: outcome });
  };

  platform.on<'searchUser'>(
    'POST /user/search',
    signedIn(({ body }) => {
      const found = people.withPhone(body.phone);
      if (!found) return refuse('未找到该用户');
      const { uuid, nickname = '', avatar } = found.profile;
      return ok({ uuid, nickname, avatar, allowPhoneSearch: contacts.of(uuid).allowPhoneSearch });
    }),
  );

  platform.on<'addFriend'>(
    'POST /user/friend/add',
    signedIn(({ person, body }) => request(person, body.targetUserId, body.message ?? '', 'phone')),
  );

  platform.on<'scanAddFriend'>(
    'POST /user/friend/scan-add',
    signedIn(({ person, body }) => {
      const code = readFriendCode(body.qrToken);
      if (!code) return refuse('二维码无效');
      return code.exp < Date.now() ? refuse('二维码已过期，请对方刷新后重试') : request(person, code.uid, '', 'scan');
    }),
  );

  platform.on<'getFriendRequests'>(
    'GET /user/friend/requests',
    signedIn(({ person: { profile } }) => {
      const mine = contacts.requests.all.filter(({ from, to }) => [from, to].includes(profile.uuid));
      return ok({ requests: mine.toReversed().map((each) => asRow(each, profile.uuid)) });
    }),
  );

  const asRow = ({ id, from, to, wording, status, at }: FriendRequest, viewer: string): FriendRequestRow => {
    const { nickname, avatar } = known(from === viewer ? to : from);
    return {
      id,
      requestId: id,
      type: to === viewer ? 'received' : 'sent',
      status,
      nickname,
      avatar,
      message: wording,
      createdAt: localTime(at),
    };
  };

  platform.on<'respondFriendRequest'>(
    'POST /user/friend/request/respond',
    signedIn(({ person: { profile }, body }) => {
      const asked = contacts.requests.pendingTo(profile.uuid).find(({ id }) => String(id) === String(body.requestId));
      if (!asked) return refuse('申请不存在或已处理');
      const accepts = body.action === 'accept';
      if (accepts) {
        contacts.befriend(profile.uuid, asked.from);
        chat.write(profile.uuid, { userID: asked.from }, text(GREETING));
      } else contacts.requests.settle(asked.from, profile.uuid, 2);
      notify(chat, {
        from: 'vaxo_services',
        to: asked.from,
        title: accepts ? `${profile.nickname}通过了您的申请` : `${profile.nickname}拒绝了您的申请`,
        about: { type: accepts ? 'friend_request_accepted' : 'friend_request_rejected' },
      });
      return done(accepts ? '已添加为好友' : '已拒绝', accepts ? { friendId: asked.from } : {});
    }),
  );

  platform.on<'cancelFriendRequest'>(
    'POST /user/friend/request/cancel',
    signedIn(({ person: { profile }, body }) => {
      const asked = contacts.requests.all.find(
        ({ id, from, status }) => String(id) === String(body.requestId) && from === profile.uuid && status === 0,
      );
      if (!asked) return refuse('申请不存在或已处理');
      asked.status = 3;
      return done('已取消申请');
    }),
  );

  platform.on<'getUsersBatchInfo'>(
    'POST /user/friend/users-batch-info',
    signedIn(({ body }) => ok({ list: (body.userIds as string[]).map(known) })),
  );

  platform.on<'getContactsCheck'>(
    'POST /user/friend/contacts-check',
    signedIn(({ person, body }) => {
      const digits = (phone: string) => phone.replace(/\D/g, '').replace(/^86(?=1\d{10}$)/, '');
      const list = (body.phones as string[]).flatMap((phone) => {
        const found = people.withPhone(digits(phone));
        return found && found !== person ? { phone, ...known(found.profile.uuid) } : [];
      });
      return ok({ list });
    }),
  );

  platform.on<'getFriendProfile'>(
    'GET /user/friend/profile',
    signedIn(({ query }) => {
      const found = people.withUuid(query.im_uid ?? '');
      return found ? ok({ phoneMasked: maskPhone(found.profile.phone) }) : refuse('用户不存在');
    }),
  );

  platform.on<'deleteFriend'>(
    'POST /user/friend/delete',
    signedIn(({ person, body }) => {
      contacts.unfriend(person.profile.uuid, body.targetUserId);
      return done('已删除好友');
    }),
  );

  platform.on<'ensureMerchantContact'>(
    'POST /user/friend/ensure-merchant-contact',
    signedIn(({ person, body }) => {
      contacts.befriend(person.profile.uuid, body.merchantOwnerUuid);
      return ok(null);
    }),
  );

  const today = (person: Person, reported?: string) => `${person.profile.uuid} ${reported} ${localDay(new Date())}`;
  platform.on<'checkCanReportUser'>(
    'GET /user/friend/report-check',
    signedIn(({ person, query }) => {
      const canReport = !reports.has(today(person, query.reportedUserId));
      return canReport ? ok({ canReport }) : done('您今天已举报过该用户，请明天再试', { canReport });
    }),
  );
  platform.on<'reportUser'>(
    'POST /user/friend/report',
    signedIn(({ person, body }) => {
      const { reportedUserId, reportType } = body as UserReport;
      if (!reportType) return refuse('请选择举报类型');
      reports.add(today(person, reportedUserId));
      return done('举报已提交，我们会尽快处理');
    }),
  );

  const lin = 'person-lin';
  const newest = () => contacts.requests.all.findLast(({ from, status }) => from === lin && status === 0);
  platform.event('好友', '有人申请加林晓雨为好友', () => {
    const stranger = people.add({ profile: { phone: `1370000${1000 + people.all().length}`, nickname: '新邻居' } });
    request(stranger, lin, '我住在您楼上', 'phone');
  });
  platform.event('好友', '林晓雨最新的申请被接受', () => {
    const asked = newest();
    if (!asked) return;
    contacts.befriend(lin, asked.to);
    chat.write(asked.to, { userID: lin }, text(GREETING));
  });
  platform.event('好友', '林晓雨最新的申请被拒绝', () => {
    const asked = newest();
    if (asked) asked.status = 2;
  });
}

interface FriendCode {
  uid: string;
  /** Milliseconds */
  exp: number;
}

/** What stands in somebody's friend code: enciphered as OpenSSL does it with a passphrase, and written twice in Base64. */
function readFriendCode(scanned: string): FriendCode | undefined {
  try {
    const token = scanned.replace(/^lumora:\/\/friend\//, '');
    const bytes = Buffer.from(Buffer.from(token, 'base64').toString('latin1'), 'base64');
    const salt = bytes.subarray(8, 16);
    const keys: Buffer[] = [];
    while (keys.length < 3)
      keys.push(
        createHash('md5')
          .update(Buffer.concat([keys.at(-1) ?? Buffer.alloc(0), Buffer.from(FRIEND_CODE_PASSPHRASE), salt]))
          .digest(),
      );
    const decipher = createDecipheriv('aes-256-cbc', Buffer.concat(keys.slice(0, 2)), keys[2]!);
    return JSON.parse(Buffer.concat([decipher.update(bytes.subarray(16)), decipher.final()]).toString()) as FriendCode;
  } catch {
    return undefined;
  }
}
