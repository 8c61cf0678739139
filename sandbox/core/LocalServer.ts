import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';

import { FakeReplies } from './fakeReplies';
import type { OperationReply, Operations } from './operations';
import { unauthorized, type Reply } from './replies';
import { BehaviourMiddleware, createBehaviour, type ParsedRequest, type ServerBehaviour } from './serverBehaviour';
import { Users, type User } from './users';

/** A request with the parameters of its route. */
export interface RoutedRequest extends ParsedRequest {
  /** For example, `{ id: '3' }` for the route `/user/addresses/:id`. */
  params: Record<string, string>;
}

/** An area of the server, such as addresses. The `index.ts` of its folder exports these functions. */
export interface Domain {
  addEndpoints: (server: LocalServer) => void;
  /** Adds data that exists from the start. Runs for all domains before the first endpoint is added. */
  addDemoData?: (server: LocalServer) => void;
}

export type Handler<Result = unknown> = (request: RoutedRequest) => Result | Promise<Result>;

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

/**
 * Imitates all servers of the app, on a developer's machine and in tests. Each domain adds its endpoints and its state.
 */
export class LocalServer {
  readonly users = new Users();
  /**
   * Replies that replace the normal ones, such as errors, delays or lost connections. For tests and the control page.
   */
  readonly fakeReplies = new FakeReplies();
  /**
   * Things that happen on the server, such as the approval of an application. The control page has a button for each,
   * and tests trigger them by the button's label.
   */
  readonly events = new Map<string, { area: string; action: () => unknown }>();
  /** Requests and chat calls so far, oldest first. Those of the control page are left out. */
  readonly requests: LoggedRequest[] = [];
  readonly printedMessages: string[] = [];

  private readonly states = new Map<unknown, unknown>();
  private readonly addedDemoData = new Set<unknown>();
  private readonly requestListeners = new Set<() => void>();
  private readonly closeListeners: (() => void)[] = [];
  private readonly routes: Route[] = [];
  private readonly socketHandlers = new Map<string, SocketHandler>();

  readonly behaviour: ServerBehaviour;
  readonly behaviourMiddleware: BehaviourMiddleware;

  constructor(
    private readonly print: (line: string) => void = () => {},
    behaviour?: Partial<ServerBehaviour>,
  ) {
    this.behaviour = createBehaviour(behaviour);
    this.behaviourMiddleware = new BehaviourMiddleware(this.behaviour);
  }

  /**
   * Returns the server's only instance of a state class, such as `getState(Withdrawals)`. The first call creates it.
   */
  getState<State extends object>(StateClass: new (server: LocalServer) => State): State {
    const existing = this.states.get(StateClass);
    if (existing instanceof StateClass) return existing;
    const created = new StateClass(this);
    this.states.set(StateClass, created);
    return created;
  }

  /**
   * Adds demo data unless it was added before. If your demo data needs another domain's data, call this for that domain
   * first.
   */
  addDemoDataOnce(addDemoData: (server: LocalServer) => void): void {
    if (this.addedDemoData.has(addDemoData)) return;
    this.addedDemoData.add(addDemoData);
    addDemoData(this);
  }

  /** Prints a line in the terminal and on the control page, such as an SMS code or a missing endpoint. */
  printMessage(line: string): void {
    this.printedMessages.push(line);
    this.print(line);
  }

  logRequest(request: LoggedRequest): void {
    this.requests.push(request);
    for (const listener of this.requestListeners) listener();
  }

  /** Resolves with the first request whose path begins with `path`. Requests from before this call count, too. */
  waitForRequest(path: string): Promise<LoggedRequest> {
    return new Promise((resolve) => {
      const findLogged = () => {
        const request = this.requests.find((each) => each.path.startsWith(path));
        if (!request) return;
        this.requestListeners.delete(findLogged);
        resolve(request);
      };
      this.requestListeners.add(findLogged);
      findLogged();
    });
  }

  /**
   * Adds the endpoint for an operation of the app's API client, such as `addEndpoint<'deleteAddress'>(…)`. The
   * operation's name lets TypeScript check the reply.
   */
  addEndpoint<Name extends keyof Operations = never>(route: string, handler: Handler<OperationReply<Name>>): void {
    this.addRoute(route, handler);
  }

  /**
   * Adds a route that isn't an operation of the API client, such as a page, a file or another company's service.
   *
   * Throws an error if an earlier route matches the same path, because the first match wins.
   */
  addRoute(route: string, handler: Handler): void {
    const [method = '', path = ''] = route.split(' ');
    if (this.findRoute(method, path)) throw new Error(`${route} is answered already`);
    const pattern = new RegExp(`^${path.replace(/:(\w+)/g, '(?<$1>[^/]+)').replace(/\*$/, '(?<rest>.*)')}$`);
    this.routes.push({ method, pattern, handler });
  }

  /** Adds a button to the control page. Buttons with the same `area` form a group. */
  addEvent(area: string, label: string, action: () => unknown): void {
    this.events.set(label, { area, action });
  }

  /** Runs the event with this label, like its button on the control page. */
  triggerEvent(label: string): void {
    const event = this.events.get(label);
    if (!event) throw new Error(`no event "${label}"`);
    event.action();
  }

  addSocketHandler(path: string, handler: SocketHandler): void {
    this.socketHandlers.set(path, handler);
  }

  findSocketHandler = (path: string) => this.socketHandlers.get(path);

  findRoute(method: string, path: string): { handler: Handler; params: Record<string, string> } | undefined {
    for (const route of this.routes) {
      const match = route.method === method && route.pattern.exec(path);
      if (match) return { handler: route.handler, params: decodeParams(match.groups) };
    }
    return undefined;
  }

  /** Calls `work` when the server closes, for example to stop timers. */
  onClose(work: () => void): void {
    this.closeListeners.push(work);
  }

  close(): void {
    this.fakeReplies.clear();
    for (const work of this.closeListeners) work();
  }
}

const decodeParams = (groups: Record<string, string> = {}) =>
  Object.fromEntries(Object.entries(groups).map(([name, value]) => [name, decodeURIComponent(value)]));

/** Only calls the handler if the user is signed in. Otherwise, replies with status 401. */
export const requireSignIn =
  <Result>(handler: (request: RoutedRequest & { user: User }) => Result | Promise<Result>): Handler<Result | Reply> =>
  (request) =>
    request.user ? handler({ ...request, user: request.user }) : unauthorized();
