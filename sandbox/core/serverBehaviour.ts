import type { IncomingHttpHeaders } from 'node:http';

import type { ApiResult } from '../../src/api/core/ApiResult';
import { refuse, Reply } from './replies';
import type { User } from './users';

/** Behaviour that the real servers don't guarantee. The app must work with every value. */
export interface ServerBehaviour {
  /** After a change, requests get the new data at once, or still get the old data for a second. */
  changesVisible: 'at once' | 'a second later';
  /** A record that doesn't exist yet is returned as an empty result ("said") or as an error ("refused"). */
  missingRecords: 'said' | 'refused';
  /** Whether a change that is sent twice gets a normal reply each time, or an error the second time. */
  repeatedRequests: 'answered' | 'refused';
  /** The HTTP status of replies with `success: false`. */
  refusalStatus: 200 | 400;
  /** The status that the customer's order list shows for orders paid at a shop's counter. */
  paidOrderStatus: 'finished' | 'under way';
  /** The status that the customer's order list shows for payments that were cancelled. */
  cancelledOrderStatus: 'closed' | 'pending';
  /**
   * Whether the customer's order list names a shop as the cashier does, or with its branch, such as "慢时光咖啡（云岩店）".
   */
  shopNamesInOrderList: 'as in the cashier' | 'with the branch';
  /** Who creates the order numbers in the mall for merchants. */
  mallOrderNumbersFrom: 'the app' | 'the mall';
}

const DEFAULT_BEHAVIOUR: ServerBehaviour = {
  changesVisible: 'at once',
  missingRecords: 'said',
  repeatedRequests: 'answered',
  refusalStatus: 200,
  paidOrderStatus: 'finished',
  cancelledOrderStatus: 'closed',
  shopNamesInOrderList: 'as in the cashier',
  mallOrderNumbersFrom: 'the app',
};

const OTHER_BEHAVIOUR: ServerBehaviour = {
  changesVisible: 'a second later',
  missingRecords: 'refused',
  repeatedRequests: 'refused',
  refusalStatus: 400,
  paidOrderStatus: 'under way',
  cancelledOrderStatus: 'pending',
  shopNamesInOrderList: 'with the branch',
  mallOrderNumbersFrom: 'the mall',
};

/**
 * Returns the default behaviour, or `OTHER_BEHAVIOUR` if the environment variable `HABITS` is "other". A test that
 * overrides a value must say why the app may rely on that value.
 */
export const createBehaviour = (overrides: Partial<ServerBehaviour> = {}): ServerBehaviour => ({
  ...(process.env.HABITS === 'other' ? OTHER_BEHAVIOUR : DEFAULT_BEHAVIOUR),
  ...overrides,
});

/** A request with its parsed body and the user who sent it. */
export interface ParsedRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  /** Parsed JSON, or a Buffer for other content types. */
  // eslint-disable-next-line typescript/no-explicit-any -- each handler knows the body of its own endpoint
  body: any;
  headers: IncomingHttpHeaders;
  /** The owner of the bearer token. Undefined if the token is missing or invalid. */
  user?: User;
}

type RequestHandler = (request: ParsedRequest) => Promise<Reply>;

type Data = Record<string, unknown>;

/**
 * Endpoints that return a record even if there is nothing yet, such as `{ isMerchant: false }`. Each has a check for
 * this case, and the error message that can replace the record.
 */
const MISSING_RECORD_RULES: [path: RegExp, isMissing: (data: Data) => boolean, refusal: string][] = [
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

/**
 * Requests that change nothing or may be repeated at any time, such as signing in. They are never refused as repeated.
 */
const REPEATABLE_PATHS =
  /\/(cart|login|search|userSig|qr-url|merchant-by-share|ipay-orderquery|mini-pay-bridge|pay\/confirm|exam\/start|session\/start)(\/|$)|(^|[/.-])(check|ensure|verify|validate|send|code|sms|batch|reveal|ocr|contact)([.-][^/]*)?$/;

/** POST requests that only read data. The old data needn't be saved before them. */
const READ_ONLY_POSTS = /\/(users-batch-info|contacts-check|ipay-orderquery|qr-url|merchant-by-share)$/;

const STALE_MS = 1000;
const REPEAT_WINDOW_MS = 3000;

/**
 * Makes all endpoints behave as `ServerBehaviour` says: repeated requests, missing records, late changes and error
 * statuses.
 */
export class BehaviourMiddleware {
  /**
   * Earlier GET requests of signed-in users. Before each change, the server runs these requests once more, and saves
   * the replies as the old data.
   */
  private readonly pastReads = new Map<string, ParsedRequest>();
  /** Replies from before the user's last change. The user gets these old replies until the time `until`. */
  private readonly staleReplies = new Map<string, { reply: Reply; until: number }>();
  private readonly completedAt = new Map<string, number>();

  constructor(private readonly behaviour: ServerBehaviour) {}

  async handle(request: ParsedRequest, handler: RequestHandler): Promise<Reply> {
    const reply =
      request.method === 'GET' ? await this.handleRead(request, handler) : await this.handleChange(request, handler);
    return reply.status === 200 && isRefusal(reply) ? new Reply(this.behaviour.refusalStatus, reply.body) : reply;
  }

  private async handleRead(request: ParsedRequest, handler: RequestHandler): Promise<Reply> {
    const key = requestKey(request);
    const stale = this.staleReplies.get(key);
    if (stale && stale.until > Date.now()) return stale.reply;
    if (request.user) this.pastReads.set(key, request);
    return this.refuseIfMissing(request.path, await handler(request));
  }

  private refuseIfMissing(path: string, reply: Reply): Reply {
    const { success, data = null } = (reply.body ?? {}) as ApiResult<Data | null>;
    if (this.behaviour.missingRecords === 'said' || !success) return reply;
    const [, isMissing, refusal] = MISSING_RECORD_RULES.find(([endpoint]) => endpoint.test(path)) ?? [];
    const isMissingRecord = data === null || isEmptyRecord(data) || isMissing?.(data);
    return isMissingRecord ? new Reply(200, refuse(refusal ?? '未找到记录')) : reply;
  }

  private async handleChange(request: ParsedRequest, handler: RequestHandler): Promise<Reply> {
    const { path, body, user } = request;
    if (!user) return handler(request);
    const id = (body as { request_id?: string } | undefined)?.request_id;
    const key = id ? JSON.stringify([user.profile.uuid, id]) : requestKey(request);
    const lastDoneAt = REPEATABLE_PATHS.test(path) ? undefined : this.completedAt.get(key);
    const isRepeat = lastDoneAt !== undefined && (id !== undefined || Date.now() - lastDoneAt < REPEAT_WINDOW_MS);
    if (isRepeat && this.behaviour.repeatedRequests === 'refused') return new Reply(200, refuse('请勿重复提交'));

    if (this.behaviour.changesVisible === 'a second later' && !READ_ONLY_POSTS.test(path))
      await this.saveStaleReplies(user, handler);
    const reply = await handler(request);
    if (reply.status === 200 && !isRefusal(reply)) this.completedAt.set(key, Date.now());
    return reply;
  }

  private async saveStaleReplies(user: User, handler: RequestHandler): Promise<void> {
    for (const [key, read] of this.pastReads) {
      if (read.user !== user) continue;
      const { status, body } = this.refuseIfMissing(read.path, await handler(read));
      if (typeof body !== 'object') continue;
      // Copy the data, because the server changes its own records later.
      const reply = new Reply(status, JSON.parse(JSON.stringify(body)));
      this.staleReplies.set(key, { reply, until: Date.now() + STALE_MS });
    }
  }
}

/** Returns the same key for repeated requests. Ignores the timestamp `t` that some requests contain. */
const requestKey = ({ method, path, query, body, user }: ParsedRequest) =>
  JSON.stringify([user?.profile.uuid, method, path, { ...query, t: 0 }, { ...body, t: 0 }]);

const isRefusal = ({ body }: Reply) => (body as Partial<ApiResult> | null)?.success === false;

const isEmptyRecord = (data: Data) => !Array.isArray(data) && Object.keys(data).length === 0;
