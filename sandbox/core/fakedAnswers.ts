/** How the platform answers the requests that fit, instead of doing its work. */
export interface FakedAnswer {
  /** The path from its beginning; all paths when left out. */
  path?: string;
  method?: string;
  /** Answers only after this time; without `status` or `body` the true answer follows. */
  delayMs?: number;
  /** Answers only after this has happened, for tests that look at the time before. */
  after?: Promise<void>;
  /** Takes the request and never answers. */
  silent?: boolean;
  /** Breaks the connection, after the work was done: the client can't know. */
  lost?: boolean;
  status?: number;
  body?: unknown;
  /** How many requests this holds for; all until it is cleared when left out. */
  times?: number;
}

export class FakedAnswers {
  private answers: FakedAnswer[] = [];

  add(answer: FakedAnswer): void {
    this.answers.push({ ...answer });
  }

  clear(): void {
    this.answers = [];
  }

  /** The answer for this request, used up if it was limited. */
  take(method: string, path: string): FakedAnswer | undefined {
    const answer = this.answers.find(
      (each) => (!each.method || each.method === method) && path.startsWith(each.path ?? '/') && each.times !== 0,
    );
    if (answer?.times) answer.times -= 1;
    return answer;
  }
}
