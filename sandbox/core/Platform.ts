import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';

import { FakedAnswers } from './fakedAnswers';
import { habitsWith, HabitualAnswers, type Asked, type Habits } from './habits';
import type { Answer, Operations } from './operations';
import { People, type Person } from './people';
import { unauthorized, type Reply } from './replies';

/** A request as a handler sees it. */
export interface Call extends Asked {
  /** What stands at the ":names" of the route. */
  params: Record<string, string>;
}

/** What the folder of a domain exports. */
export interface Domain {
  endpoints: (platform: Platform) => void;
  /** What is there from the start. All of it is, before the first endpoint is added. */
  demonstration?: (platform: Platform) => void;
}

export type Handler<Result = unknown> = (call: Call) => Result | Promise<Result>;

export type SocketHandler = (request: IncomingMessage, socket: Duplex, head: Buffer) => void;

export interface LoggedRequest {
  method: string;
  host: string;
  path: string;
  query: Record<string, string>;
  body: unknown;
  token?: string;
  status: number;
}

interface Route {
  method: string;
  pattern: RegExp;
  handler: Handler;
}

/** The local platform: its domains add their endpoints to it and share the people it knows. */
export class Platform {
  readonly people = new People();
  /** Told to answer otherwise than the domains would: slowly, not at all, with another status or body. */
  readonly faked = new FakedAnswers();
  /** What can be let happen from the steering page, by the label of its button. */
  readonly events = new Map<string, { area: string; work: () => unknown }>();
  /** Every request that came in, oldest first. */
  readonly requests: LoggedRequest[] = [];
  readonly told: string[] = [];

  private readonly states = new Map<unknown, unknown>();
  private readonly shown = new Set<unknown>();
  private readonly arrivals = new Set<() => void>();
  private readonly closing: (() => void)[] = [];
  private readonly routes: Route[] = [];
  private readonly sockets = new Map<string, SocketHandler>();

  readonly habits: Habits;
  readonly habitual: HabitualAnswers;

  constructor(
    private readonly show: (line: string) => void = () => {},
    habits?: Partial<Habits>,
  ) {
    this.habits = habitsWith(habits);
    this.habitual = new HabitualAnswers(this.habits);
  }

  /** What a domain keeps, such as `of(Withdrawals)`: made when it is first asked for, and the same for everybody. */
  of<State extends object>(Kind: new (platform: Platform) => State): State {
    const known = this.states.get(Kind);
    if (known instanceof Kind) return known;
    const made = new Kind(this);
    this.states.set(Kind, made);
    return made;
  }

  /** Adds demonstration data, unless it is there. Data that builds on another domain's asks for that first. */
  once(demonstration: (platform: Platform) => void): void {
    if (this.shown.has(demonstration)) return;
    this.shown.add(demonstration);
    demonstration(this);
  }

  /** Tells whoever runs the platform what they need to know: SMS codes, endpoints that are missing. */
  tell(line: string): void {
    this.told.push(line);
    this.show(line);
  }

  log(request: LoggedRequest): void {
    this.requests.push(request);
    for (const arrived of this.arrivals) arrived();
  }

  /** The first request to a path that begins so, as soon as it has come in. */
  requested(path: string): Promise<LoggedRequest> {
    return new Promise((resolve) => {
      const look = () => {
        const request = this.requests.find((each) => each.path.startsWith(path));
        if (!request) return;
        this.arrivals.delete(look);
        resolve(request);
      };
      this.arrivals.add(look);
      look();
    });
  }

  /** Answers an operation of the client, such as `on<'deleteAddress'>('DELETE /user/addresses/:id', …)`. */
  on<Name extends keyof Operations = never>(route: string, handler: Handler<Answer<Name>>): void {
    this.route(route, handler);
  }

  /**
   * Answers what no operation asks for as it stands: pages, files, the services of others.
   * The first route that fits is taken, so what an earlier one would answer can't be added.
   */
  route(route: string, handler: Handler): void {
    const [method = '', path = ''] = route.split(' ');
    if (this.find(method, path)) throw new Error(`${route} is answered already`);
    const pattern = new RegExp(`^${path.replace(/:(\w+)/g, '(?<$1>[^/]+)').replace(/\*$/, '(?<rest>.*)')}$`);
    this.routes.push({ method, pattern, handler });
  }

  /** Adds a button to the steering page, among those of its area. */
  event(area: string, label: string, work: () => unknown): void {
    this.events.set(label, { area, work });
  }

  /** Presses the button with this label. */
  happen(label: string): void {
    const event = this.events.get(label);
    if (!event) throw new Error(`no event "${label}"`);
    event.work();
  }

  /** Adds a WebSocket address. */
  onSocket(path: string, handler: SocketHandler): void {
    this.sockets.set(path, handler);
  }

  socketAt = (path: string) => this.sockets.get(path);

  find(method: string, path: string): { handler: Handler; params: Record<string, string> } | undefined {
    for (const route of this.routes) {
      const match = route.method === method && route.pattern.exec(path);
      if (match) return { handler: route.handler, params: decoded(match.groups) };
    }
    return undefined;
  }

  /** For whatever an area holds open. */
  onClose(work: () => void): void {
    this.closing.push(work);
  }

  close(): void {
    this.faked.clear();
    for (const work of this.closing) work();
  }
}

const decoded = (groups: Record<string, string> = {}) =>
  Object.fromEntries(Object.entries(groups).map(([name, value]) => [name, decodeURIComponent(value)]));

/** Only for signed-in people; everybody else gets a 401. */
export const signedIn =
  <Result>(handler: (call: Call & { person: Person }) => Result | Promise<Result>): Handler<Result | Reply> =>
  (call) =>
    call.person ? handler({ ...call, person: call.person }) : unauthorized();
