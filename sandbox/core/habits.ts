import type { IncomingHttpHeaders } from 'node:http';

import type { ApiResult } from '../../src/api/core/ApiResult';
import type { Person } from './people';
import { refuse, Reply } from './replies';

/** What nobody has promised: the platform may answer in either way, and the app must hold under both. */
export interface Habits {
  /** When a change shows to those who ask. */
  changesShow: 'at once' | 'a second later';
  /** Asked for what somebody doesn't have yet. */
  nothingYet: 'said' | 'refused';
  /** The same request once more. */
  repeats: 'answered' | 'refused';
  /** The status that a refusal comes with. */
  refusals: 200 | 400;
  /** What a paid order at a counter is called in the list. */
  paidOrders: 'finished' | 'under way';
  /** Who numbers the orders of the merchants' mall. */
  mallNumbers: 'the app' | 'the mall';
}

const USUAL: Habits = {
  changesShow: 'at once',
  nothingYet: 'said',
  repeats: 'answered',
  refusals: 200,
  paidOrders: 'finished',
  mallNumbers: 'the app',
};

const OTHER: Habits = {
  changesShow: 'a second later',
  nothingYet: 'refused',
  repeats: 'refused',
  refusals: 400,
  paidOrders: 'under way',
  mallNumbers: 'the mall',
};

/** `HABITS=other` chooses the second set. Whoever pins a single one says why the app may lean on it. */
export const habitsWith = (pinned: Partial<Habits> = {}): Habits => ({
  ...(process.env.HABITS === 'other' ? OTHER : USUAL),
  ...pinned,
});

/** A request, and who sends it. */
export interface Asked {
  method: string;
  path: string;
  query: Record<string, string>;
  /** The parsed JSON, or the raw bytes of anything else. */
  // eslint-disable-next-line typescript/no-explicit-any -- each handler knows the body of its own endpoint
  body: any;
  headers: IncomingHttpHeaders;
  /** Who the bearer token belongs to. */
  person?: Person;
}

type Work = (asked: Asked) => Promise<Reply>;

type Data = Record<string, unknown>;

/** Endpoints that say by a record that there is nothing yet, and the words with which they refuse to. */
const NOTHING_YET: [path: RegExp, saysNothing: (data: Data) => boolean, refusal: string][] = [
  [/\/realname\/status$/, ({ status }) => status === 'none', '未找到记录'],
  [/\/merchant-status$/, ({ isMerchant }) => isMerchant === false, '您还不是商家'],
  [/\/agent-status$/, ({ isAgent }) => isAgent === false, '您还不是代理商'],
  [/-apply\/check$/, ({ hasPendingOrApproved }) => hasPendingOrApproved === false, '未找到申请记录'],
  [/\/apply\/status$/, ({ hasPending }) => hasPending === false, '未找到申请记录'],
  [/\/my-referrer$/, ({ hasReferrer }) => hasReferrer === false, '您还没有推荐人'],
  [/\/shop-category-qualifications$/, (data) => Array.isArray(data) && data.length === 0, '未配置资质要求'],
  [/\/talent-assessment\/progress$/, (progress) => !Object.values(progress).includes(true), '您还没有开始考核'],
  [/\/cloud-speaker-settings$/, () => false, '未绑定云音响'],
  [/\/cs\/session\/current$/, () => false, '当前没有会话'],
];

/** Changes nothing, or may be done as often as people like: never refused as a repeat. */
const NO_DEED =
  /\/(cart|login|search|userSig|qr-url|merchant-by-share|ipay-orderquery|mini-pay-bridge|pay\/confirm|exam\/start|session\/start)(\/|$)|(^|[/.-])(check|ensure|verify|validate|send|code|sms|batch|reveal|ocr|contact)([.-][^/]*)?$/;

/** Questions that are sent as changes are: what people have asked before stays as it is. */
const ASKS = /\/(users-batch-info|contacts-check|ipay-orderquery|qr-url|merchant-by-share)$/;

const A_MOMENT_MS = 1000;
const REPEATED_WITHIN_MS = 3000;

/** Answers as the habits have it, whatever the endpoint. */
export class HabitualAnswers {
  /** What people have asked so far. */
  private readonly questions = new Map<string, Asked>();
  /** How it was answered before their last change, which they hear for a moment longer. */
  private readonly former = new Map<string, { reply: Reply; until: number }>();
  private readonly doneAt = new Map<string, number>();

  constructor(private readonly habits: Habits) {}

  async answer(asked: Asked, work: Work): Promise<Reply> {
    const reply = asked.method === 'GET' ? await this.tell(asked, work) : await this.carryOut(asked, work);
    return reply.status === 200 && isRefusal(reply) ? new Reply(this.habits.refusals, reply.body) : reply;
  }

  private async tell(asked: Asked, work: Work): Promise<Reply> {
    const key = keyOf(asked);
    const former = this.former.get(key);
    if (former && former.until > Date.now()) return former.reply;
    if (asked.person) this.questions.set(key, asked);
    return this.withNothingYet(asked.path, await work(asked));
  }

  private withNothingYet(path: string, reply: Reply): Reply {
    const { success, data = null } = (reply.body ?? {}) as ApiResult<Data | null>;
    if (this.habits.nothingYet === 'said' || !success) return reply;
    const [, saysNothing, refusal] = NOTHING_YET.find(([endpoint]) => endpoint.test(path)) ?? [];
    const isNothing = data === null || isEmptyRecord(data) || saysNothing?.(data);
    return isNothing ? new Reply(200, refuse(refusal ?? '未找到记录')) : reply;
  }

  private async carryOut(asked: Asked, work: Work): Promise<Reply> {
    const { path, body, person } = asked;
    if (!person) return work(asked);
    const id = (body as { request_id?: string } | undefined)?.request_id;
    const key = id ? JSON.stringify([person.profile.uuid, id]) : keyOf(asked);
    const doneAt = NO_DEED.test(path) ? undefined : this.doneAt.get(key);
    const isRepeat = doneAt !== undefined && (id !== undefined || Date.now() - doneAt < REPEATED_WITHIN_MS);
    if (isRepeat && this.habits.repeats === 'refused') return new Reply(200, refuse('请勿重复提交'));

    if (this.habits.changesShow === 'a second later' && !ASKS.test(path)) await this.keepFormer(person, work);
    const reply = await work(asked);
    if (reply.status === 200 && !isRefusal(reply)) this.doneAt.set(key, Date.now());
    return reply;
  }

  private async keepFormer(person: Person, work: Work): Promise<void> {
    for (const [key, question] of this.questions) {
      if (question.person !== person) continue;
      const { status, body } = this.withNothingYet(question.path, await work(question));
      if (typeof body !== 'object') continue;
      // As it stands now: the platform's own records change.
      const reply = new Reply(status, JSON.parse(JSON.stringify(body)));
      this.former.set(key, { reply, until: Date.now() + A_MOMENT_MS });
    }
  }
}

/** Word for word, but for the time that some requests carry. */
const keyOf = ({ method, path, query, body, person }: Asked) =>
  JSON.stringify([person?.profile.uuid, method, path, { ...query, t: 0 }, { ...body, t: 0 }]);

const isRefusal = ({ body }: Reply) => (body as Partial<ApiResult> | null)?.success === false;

const isEmptyRecord = (data: Data) => !Array.isArray(data) && Object.keys(data).length === 0;
