import type { CsSession } from '../../src/api/base/customerService';
import { custom, text, type Chat } from '../chat/Chat';
import type { Person } from '../core/people';

/** Who answers, by their chat id. */
export const STAFF: Record<string, string> = { 'service-1001': '客服小满', 'service-1002': '客服立夏' };
const ON_DUTY = 'service-1002';

/** How many stand in front at first, and how long each of them takes. */
const AHEAD = 2;
const TURN_MS = 5000;

interface Case {
  session: CsSession;
  person: Person;
  timer?: NodeJS.Timeout;
}

/** The queue for the customer service, and the talks that come of it. */
export class ServiceDesk {
  /** Nobody takes new cases otherwise. */
  isStaffed = true;
  /** Whether an ended talk is still told of, to be rated. */
  reportsEnded = true;
  private readonly cases: Case[] = [];

  constructor(private readonly chat: Chat) {}

  of = (person: Person) => this.cases.findLast((each) => each.person === person);

  current(person: Person): CsSession | null {
    const session = this.of(person)?.session;
    return session && (session.status !== 'ended' || this.reportsEnded) ? session : null;
  }

  start(person: Person): CsSession {
    const known = this.of(person)?.session;
    if (known && known.status !== 'ended') return known;
    const session: CsSession = { session_id: 2601 + this.cases.length, status: 'queued', queue_position: AHEAD };
    if (!this.isStaffed) return { ...session, no_staff_online: true };
    const added = { session, person };
    this.cases.push(added);
    this.wait(added);
    return session;
  }

  /** The newest case of all. */
  newest = () => this.cases.at(-1);

  claim(taken: Case | undefined, staff = ON_DUTY): void {
    if (!taken || taken.session.status === 'ended') return;
    clearTimeout(taken.timer);
    const { session, person } = taken;
    const user = person.profile.uuid;
    Object.assign(session, {
      status: 'serving',
      staff_im_uid: staff,
      staff_nickname: STAFF[staff],
      staff_id: Number(staff.split('-')[1]),
      queue_position: undefined,
    });
    this.tell(taken, 'session_claimed', `${STAFF[staff]}将为您服务！`);
    this.chat.write(staff, { userID: user }, text('您好，请问有什么可以帮您？'));
  }

  end(ended: Case | undefined, message = '本次服务已结束，感谢您的咨询'): void {
    if (!ended || ended.session.status === 'ended') return;
    clearTimeout(ended.timer);
    ended.session.status = 'ended';
    if (ended.session.staff_im_uid) this.tell(ended, 'session_ended', message);
  }

  close(): void {
    for (const { timer } of this.cases) clearTimeout(timer);
  }

  private wait(waiting: Case): void {
    waiting.timer = setTimeout(() => {
      const place = (waiting.session.queue_position ?? 0) - 1;
      if (place < 0) return this.claim(waiting);
      waiting.session.queue_position = place;
      this.wait(waiting);
    }, TURN_MS);
  }

  private tell({ session, person }: Case, type: string, message: string): void {
    const notice = { type, sessionId: session.session_id, staffNickname: session.staff_nickname, message };
    this.chat.write(session.staff_im_uid!, { userID: person.profile.uuid }, custom(notice));
  }
}
