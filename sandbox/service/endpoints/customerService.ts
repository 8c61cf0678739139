/*
 * Connects the app's customer service requests and the control events to one `ServiceDesk`, which
 * holds the queue and sessions, and to the chat, which carries the messages. Users act on their
 * own newest session, whereas events act on the newest case of the whole desk, whoever it belongs
 * to.
 */
import type { SdkContent } from '../../../src/platform/chat/chatSdk.types';
import { Chat, customContent, textContent, voiceContent } from '../../chat/Chat';
import { requireSignIn, type LocalServer, type RoutedRequest } from '../../core/LocalServer';
import { ok, okWithMessage, refuse } from '../../core/replies';
import type { User } from '../../core/users';
import { pictureUrl } from '../../pictures/urls';
import { ServiceDesk } from '../ServiceDesk';

const PATH = '/frontend/cs';

/** Adds the endpoints with which users queue for the customer service, talk to it, and rate the conversation. */
export function addCustomerServiceEndpoints(server: LocalServer): void {
  const chat = server.getState(Chat);
  const desk = new ServiceDesk(chat);
  // The queue moves by timers, which would otherwise still fire after the server has closed.
  server.onClose(() => desk.close());

  server.addEndpoint<'csGetCurrentSession'>(
    `GET ${PATH}/session/current`,
    requireSignIn(({ user }) => ok(desk.getCurrentSession(user))),
  );
  server.addEndpoint<'csStartSession'>(
    `POST ${PATH}/session/start`,
    requireSignIn(({ user }) => ok(desk.startSession(user))),
  );

  // Wraps handlers that act on a session. The id comes from the path, or from the body for
  // ratings. Both sides become strings because the desk counts in numbers: 2601 must equal '2601'
  // from a URL. An id of the user's older session is refused, as only the newest case is compared.
  const requireOwnSession = <Result>(work: (user: User, request: RoutedRequest) => Result) =>
    requireSignIn((request) => {
      const id = request.params.id ?? request.body?.session_id;
      return String(desk.findCase(request.user)?.session.session_id) === String(id)
        ? work(request.user, request)
        : refuse('会话不存在');
    });

  server.addEndpoint<'csEndSession'>(
    `POST ${PATH}/session/:id/end`,
    requireOwnSession((user) => {
      desk.endSession(desk.findCase(user));
      return okWithMessage('会话已结束');
    }),
  );
  server.addEndpoint<'csEnsureFriend'>(
    `POST ${PATH}/session/:id/ensure-friend`,
    requireOwnSession((user) => {
      // Missing as long as the user is queueing; `assignStaff` sets it.
      const staff = desk.findCase(user)!.session.staff_im_uid;
      if (!staff) return refuse('还没有客服接入');
      chat.contacts.befriend(user.profile.uuid, staff);
      return ok(null);
    }),
  );
  server.addEndpoint<'csSubmitRating'>(
    `POST ${PATH}/rating`,
    requireOwnSession((user, { body }) => {
      const { session } = desk.findCase(user)!;
      if (session.rating_submitted) return refuse('您已经评价过了');
      // Written as a negation so that a missing score, for which both comparisons are false, is
      // refused too.
      if (!(body.score >= 1 && body.score <= 5)) return refuse('请选择评分');
      session.rating_submitted = true;
      return okWithMessage('感谢您的评价');
    }),
  );

  const addServiceEvent = (label: string, work: () => unknown) => server.addEvent('客服', label, work);
  // The case is looked up when the event runs, not when it is added. Without assigned staff
  // nothing is sent. An ended session keeps its staff id, so messages can still arrive after the
  // end.
  const sendFromStaff = (content: SdkContent) => () => {
    const { session, user } = desk.getNewestCase() ?? {};
    if (session?.staff_im_uid) chat.write(session.staff_im_uid, { userID: user!.profile.uuid }, content);
  };
  addServiceEvent('现在就接待', () => desk.assignStaff(desk.getNewestCase()));
  addServiceEvent('客服说一句话', sendFromStaff(textContent('退款已经通过，您看一下余额。')));
  addServiceEvent(
    '客服发一张照片',
    sendFromStaff(customContent({ type: 'image', url: pictureUrl('coffee', 'service') })),
  );
  addServiceEvent('客服发 75 秒语音', sendFromStaff(voiceContent(75)));
  addServiceEvent(
    '客服发一段视频',
    sendFromStaff(
      customContent({
        type: 'video',
        url: '/videos/coffee.mp4',
        duration: 4,
        snapshotUrl: pictureUrl('coffee', 'film'),
      }),
    ),
  );
  addServiceEvent('客服撤回最后一条', () => {
    const { session, user } = desk.getNewestCase() ?? {};
    // Reads the conversation from the staff's side, so `isSelf` marks what the staff wrote.
    const said = session?.staff_im_uid ? chat.getHistory(session.staff_im_uid, `c2c_${user!.profile.uuid}`, 20) : [];
    const last = said.find(({ isSelf }) => isSelf);
    if (last) chat.revoke(last.msgID!);
  });
  addServiceEvent('客服结束会话', () => desk.endSession(desk.getNewestCase()));
  // Also works during a conversation: the new staff member replaces the old one and sends a
  // greeting.
  addServiceEvent('转给客服小满', () => desk.assignStaff(desk.getNewestCase(), 'service-1001'));
  addServiceEvent('关闭排队', () => desk.endSession(desk.getNewestCase(), '排队已关闭，请稍后再试'));
  // Affects new requests only: users already in the queue still move up.
  addServiceEvent('没有客服值班', () => (desk.isStaffed = false));
  addServiceEvent('客服上班', () => (desk.isStaffed = true));
  // Hides ended sessions from the current session request only; they can still be rated by id.
  addServiceEvent('不再报告已结束的会话', () => (desk.showsEndedSessions = false));
  addServiceEvent('报告已结束的会话', () => (desk.showsEndedSessions = true));
}
