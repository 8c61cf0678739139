import type { CsSession } from '../../src/api/base/customerService';
import { customContent, textContent, type Chat } from '../chat/Chat';
import type { User } from '../core/users';

/** Names of the customer service staff, by their chat id. */
export const SERVICE_STAFF: Record<string, string> = { 'service-1001': '客服小满', 'service-1002': '客服立夏' };
const ON_DUTY = 'service-1002';

/** How many users wait ahead of a new user, and how long it takes until the new user moves up by one place. */
const INITIAL_QUEUE_POSITION = 2;
const QUEUE_STEP_MS = 5000;

interface ServiceCase {
  session: CsSession;
  user: User;
  timer?: NodeJS.Timeout;
}

/** The customer service: a queue, and a session for each conversation. */
export class ServiceDesk {
  /** Whether any staff are online. Without them, users can't join the queue. */
  isStaffed = true;
  /** Whether the server still returns sessions that have ended, so that the user can rate them. */
  showsEndedSessions = true;
  private readonly cases: ServiceCase[] = [];

  constructor(private readonly chat: Chat) {}

  findCase = (user: User) => this.cases.findLast((each) => each.user === user);

  getCurrentSession(user: User): CsSession | null {
    const session = this.findCase(user)?.session;
    return session && (session.status !== 'ended' || this.showsEndedSessions) ? session : null;
  }

  startSession(user: User): CsSession {
    const existing = this.findCase(user)?.session;
    if (existing && existing.status !== 'ended') return existing;
    const session: CsSession = {
      session_id: 2601 + this.cases.length,
      status: 'queued',
      queue_position: INITIAL_QUEUE_POSITION,
    };
    if (!this.isStaffed) return { ...session, no_staff_online: true };
    const added = { session, user };
    this.cases.push(added);
    this.moveUpInQueue(added);
    return session;
  }

  /** Returns undefined if no user has contacted the customer service yet. */
  getNewestCase = () => this.cases.at(-1);

  assignStaff(serviceCase: ServiceCase | undefined, staff = ON_DUTY): void {
    if (!serviceCase || serviceCase.session.status === 'ended') return;
    clearTimeout(serviceCase.timer);
    const { session, user } = serviceCase;
    const userId = user.profile.uuid;
    Object.assign(session, {
      status: 'serving',
      staff_im_uid: staff,
      staff_nickname: SERVICE_STAFF[staff],
      staff_id: Number(staff.split('-')[1]),
      queue_position: undefined,
    });
    this.sendNotice(serviceCase, 'session_claimed', `${SERVICE_STAFF[staff]}将为您服务！`);
    this.chat.write(staff, { userID: userId }, textContent('您好，请问有什么可以帮您？'));
  }

  endSession(serviceCase: ServiceCase | undefined, message = '本次服务已结束，感谢您的咨询'): void {
    if (!serviceCase || serviceCase.session.status === 'ended') return;
    clearTimeout(serviceCase.timer);
    serviceCase.session.status = 'ended';
    if (serviceCase.session.staff_im_uid) this.sendNotice(serviceCase, 'session_ended', message);
  }

  close(): void {
    for (const { timer } of this.cases) clearTimeout(timer);
  }

  private moveUpInQueue(serviceCase: ServiceCase): void {
    serviceCase.timer = setTimeout(() => {
      const place = (serviceCase.session.queue_position ?? 0) - 1;
      if (place < 0) return this.assignStaff(serviceCase);
      serviceCase.session.queue_position = place;
      this.moveUpInQueue(serviceCase);
    }, QUEUE_STEP_MS);
  }

  private sendNotice({ session, user }: ServiceCase, type: string, message: string): void {
    const notice = { type, sessionId: session.session_id, staffNickname: session.staff_nickname, message };
    this.chat.write(session.staff_im_uid!, { userID: user.profile.uuid }, customContent(notice));
  }
}
