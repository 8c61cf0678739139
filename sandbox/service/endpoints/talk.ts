/*
 * Registers the requests and events of the customer service on the platform it is given. All
 * handlers share one `desk` and one `chat`, created here. Requests concern the signed-in person's
 * session, while events take whatever `desk.newest()` returns at the moment they run.
 */
import type { SdkContent } from '../../../src/platform/chat/chatSdk.types';
import { Chat, custom, text, voice } from '../../chat/Chat';
import type { Person } from '../../core/people';
import { signedIn, type Call, type Platform } from '../../core/Platform';
import { done, ok, refuse } from '../../core/replies';
import { pictureOf } from '../../pictures/urls';
import { ServiceDesk } from '../ServiceDesk';

const PATH = '/frontend/cs';

/** Waiting for somebody of the customer service, talking to them, and rating the talk. */
export function customerService(platform: Platform): void {
  const chat = platform.of(Chat);
  const desk = new ServiceDesk(chat);
  platform.onClose(() => desk.close());

  platform.on<'csGetCurrentSession'>(
    `GET ${PATH}/session/current`,
    signedIn(({ person }) => ok(desk.current(person))),
  );
  platform.on<'csStartSession'>(
    `POST ${PATH}/session/start`,
    signedIn(({ person }) => ok(desk.start(person))),
  );

  // Runs `work` only if the requested id equals that of the person's session, and refuses
  // otherwise. Handlers wrapped in it can thus leave this comparison out.
  const own = <Result>(work: (person: Person, call: Call) => Result) =>
    signedIn((call) => {
      // Ending a session and befriending its staff name the id in the path, a rating names it in
      // the body as `session_id`.
      const id = call.params.id ?? call.body?.session_id;
      // Converted to strings so that a number and the text from a URL can be equal.
      return String(desk.of(call.person)?.session.session_id) === String(id)
        ? work(call.person, call)
        : refuse('会话不存在');
    });

  platform.on<'csEndSession'>(
    `POST ${PATH}/session/:id/end`,
    own((person) => {
      desk.end(desk.of(person));
      return done('会话已结束');
    }),
  );
  platform.on<'csEnsureFriend'>(
    `POST ${PATH}/session/:id/ensure-friend`,
    own((person) => {
      const staff = desk.of(person)!.session.staff_im_uid;
      // There is nobody to befriend until the session names a staff member.
      if (!staff) return refuse('还没有客服接入');
      chat.contacts.befriend(person.profile.uuid, staff);
      return ok(null);
    }),
  );
  platform.on<'csSubmitRating'>(
    `POST ${PATH}/rating`,
    own((person, { body }) => {
      const { session } = desk.of(person)!;
      if (session.rating_submitted) return refuse('您已经评价过了');
      // The negation also catches a missing score, since comparing undefined with a number gives
      // false. A score of 0 or 6 is refused as well.
      if (!(body.score >= 1 && body.score <= 5)) return refuse('请选择评分');
      // Set only after the score has passed, so a refused score doesn't use up the single rating.
      session.rating_submitted = true;
      return done('感谢您的评价');
    }),
  );

  const event = (label: string, work: () => unknown) => platform.event('客服', label, work);
  // Returns a function for the event to call later, so the content is fixed here but the receiver
  // is chosen on each call. It does nothing if there is no session or no staff in it.
  const says = (content: SdkContent) => () => {
    const { session, person } = desk.newest() ?? {};
    if (session?.staff_im_uid) chat.write(session.staff_im_uid, { userID: person!.profile.uuid }, content);
  };
  event('现在就接待', () => desk.claim(desk.newest()));
  event('客服说一句话', says(text('退款已经通过，您看一下余额。')));
  event('客服发一张照片', says(custom({ type: 'image', url: pictureOf('coffee', 'service') })));
  event('客服发 75 秒语音', says(voice(75)));
  event(
    '客服发一段视频',
    says(custom({ type: 'video', url: '/videos/coffee.mp4', duration: 4, snapshotUrl: pictureOf('coffee', 'film') })),
  );
  event('客服撤回最后一条', () => {
    const { session, person } = desk.newest() ?? {};
    // An empty list stands in when no staff is assigned, so the search below finds nothing and no
    // message is revoked.
    const said = session?.staff_im_uid ? chat.history(session.staff_im_uid, `c2c_${person!.profile.uuid}`, 20) : [];
    const last = said.find(({ isSelf }) => isSelf);
    if (last) chat.revoke(last.msgID!);
  });
  event('客服结束会话', () => desk.end(desk.newest()));
  event('转给客服小满', () => desk.claim(desk.newest(), 'service-1001'));
  event('关闭排队', () => desk.end(desk.newest(), '排队已关闭，请稍后再试'));
  // The flags are changed on the shared `desk`, so they last until the opposite event.
  event('没有客服值班', () => (desk.isStaffed = false));
  event('客服上班', () => (desk.isStaffed = true));
  event('不再报告已结束的会话', () => (desk.reportsEnded = false));
  event('报告已结束的会话', () => (desk.reportsEnded = true));
}
