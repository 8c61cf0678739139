/** Replaces the normal reply to requests that match `path` and `method`. */
export interface FakeReply {
  /** The beginning of the path. Without it, all paths match. */
  path?: string;
  method?: string;
  /** How long to wait before the reply. If neither `status` nor `body` is set, the normal reply follows. */
  delayMs?: number;
  /** Waits for this promise before replying, so that a test can check the app's loading state. */
  after?: Promise<void>;
  /** Receives the request, but never replies. */
  silent?: boolean;
  /** Handles the request, but breaks the connection before the reply: the app can't know whether it worked. */
  lost?: boolean;
  status?: number;
  body?: unknown;
  /** How many requests get this reply. Without a number, all do until `clear` is called. */
  times?: number;
}

export class FakeReplies {
  private replies: FakeReply[] = [];

  add(reply: FakeReply): void {
    this.replies.push({ ...reply });
  }

  clear(): void {
    this.replies = [];
  }

  /** Returns the fake reply for a request, or undefined. Counts down its `times`. */
  take(method: string, path: string): FakeReply | undefined {
    const reply = this.replies.find(
      (each) => (!each.method || each.method === method) && path.startsWith(each.path ?? '/') && each.times !== 0,
    );
    if (reply?.times) reply.times -= 1;
    return reply;
  }
}
