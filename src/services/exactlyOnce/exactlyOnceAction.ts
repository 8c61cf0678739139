import type { ApiResult } from '../../api/core/ApiResult';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';

/** What the platform says of a deed. */
interface ServerAnswer<T> extends ApiResult<T> {
  /** It has the deed, which has come to nothing all the same: staff or a provider have refused it. */
  isRefused?: boolean;
}

/** Something that must not happen twice. What it is stands in it as data, from which `trace` and `send` take all. */
export interface ExactlyOnceAction<T, Of = unknown, Content = unknown, Along = unknown, Clue = unknown> {
  /** Such as "exchange". */
  kind: string;
  /** Which one, where several can be open side by side, such as the good of an exchange. */
  of?: Of;
  /** All that is sent: two with the same content are the same. Only a digest of it is kept on the phone. */
  content?: Content;
  /** What leaves with it and makes it no other one, such as what proves who people are. It is kept nowhere. */
  unsavedData?: Along;
  /** What `trace` has to know besides. It is kept as it is, and so holds no card number and no paper. */
  clue?: Clue;
  /** What people call it, such as "提现 ¥100.00", by which they know it from others of its kind. Kept as well. */
  called: string;
  /** Where people see for themselves whether it was done, such as "提现记录". */
  whereToCheck: string;
  /**
   * What may follow once the platform has this one: another version in its place, another one beside it, or even the
   * same once more. Left out where the platform takes none of them.
   */
  followUp?: 'version' | 'another' | 'repeat';
  /**
   * What the platform shows of it now, and nothing while it isn't done, or no more: something that changes exactly when
   * it is done, such as the id of the newest withdrawal of this amount, or true, which needs no comparison. A failed
   * result when it can't tell.
   */
  loadServerState: (deed: { of: Of; clue: Clue }) => Promise<ServerAnswer<unknown>>;
  /**
   * The same as it was asked for since the press, while people waited for another answer: see `askAhead`. It spares them
   * the look before this leaves, where nothing else of its kind is open.
   */
  prefetchedServerState?: () => Promise<ServerAnswer<unknown>>;
  send: (deed: { of: Of; content: Content; unsavedData: Along }) => Promise<ServerAnswer<T>>;
  /** Told when the platform refuses without a word. */
  failureMessage: string;
  /** A second one takes money again: none leaves while the first may still be at work, though nothing shows it yet. */
  movesMoney?: boolean;
  /** Asked right before it leaves: whoever has gone back meanwhile has called it off. */
  isStillWanted?: () => boolean;
}

/**
 * How it ended. What the platform itself answered comes with what is done. Two ends mean that this one was not sent, and
 * that people know: "earlier", since another one went through, and "heldBack", since nobody knows whether another one did,
 * and they would rather look first. A message can be shown as it is, but to nobody whose session has ended: the sign-in
 * that opens tells them.
 */
export type ActionResult<T> =
  | { outcome: 'done'; data?: T; message?: string }
  | { outcome: 'earlier' }
  | { outcome: 'heldBack' }
  | { outcome: 'refused' | 'unknown'; message: string; requiresLogin?: boolean };

/**
 * Has people read how it ended, by way of its matter, and is over once they have. What it yields comes back to whoever
 * sends the deed.
 */
export type ShowResult<T, Told = void> = (result: ActionResult<T>, origin: DialogOrigin) => Promise<Told> | Told;
