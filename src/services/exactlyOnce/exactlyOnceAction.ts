import type { ApiResult } from '../../api/core/ApiResult';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';

interface ServerAnswer<T> extends ApiResult<T> {
  /** Whether the action reached the server, but was then rejected, for example by staff or by the payment provider. */
  isRefused?: boolean;
}

/**
 * An action that must not happen twice, such as a withdrawal. Two actions with the same `kind`, `target` and `content`
 * count as the same, so `send` and `loadServerState` may use no data except their parameters.
 */
export interface ExactlyOnceAction<
  T,
  Target = unknown,
  Content = unknown,
  UnsavedData = unknown,
  LookupData = unknown,
> {
  /** The type of action, such as "exchange". */
  kind: string;
  /**
   * The object of the action, such as the product in an exchange. Actions with different objects don't affect each
   * other.
   */
  target?: Target;
  /**
   * The data to send. A second action with the same content counts as a repetition. The phone stores only a hash of the
   * content.
   */
  content?: Content;
  /**
   * Data that is sent as well, but doesn't make the action a different one, such as the payment password. It is never
   * stored.
   */
  unsavedData?: UnsavedData;
  /**
   * Data that `loadServerState` needs to find the action, such as the amount. The phone stores it unencrypted, so it
   * must not contain card numbers or documents.
   */
  lookupData?: LookupData;
  /**
   * The name of the action in dialogs, such as "提现 ¥100.00" (withdrawal of ¥100.00). Users must be able to tell it from
   * other actions of the same kind.
   */
  actionName: string;
  /** The page where the user can check whether the action was done, such as "提现记录" (withdrawal records). */
  whereToCheck: string;
  /**
   * What the server accepts after this action was done: a new `version` that replaces it, `another` one with different
   * content, or a `repeat` with the same content. Leave this out if the server accepts nothing more.
   */
  followUp?: 'version' | 'another' | 'repeat';
  /**
   * Loads what the server shows about this action, such as the id of the newest withdrawal of this amount. The app
   * compares this data from before and after sending: if it has changed, the action was done.
   *
   * So the data must change when the action is done, and at no other time. Return no data if the action isn't done, or
   * was undone.
   *
   * Return `true` if the server itself says that the action is done. This counts even if the data from before sending
   * couldn't be loaded. Return a failure if the server can't tell.
   */
  loadServerState: (action: { target: Target; lookupData: LookupData }) => Promise<ServerAnswer<unknown>>;
  /**
   * Returns the server state that `prefetch` has loaded since the user's press. This saves a request before sending.
   * Ignored if the phone still stores an earlier attempt of this action.
   */
  prefetchedServerState?: () => Promise<ServerAnswer<unknown>>;
  send: (action: { target: Target; content: Content; unsavedData: UnsavedData }) => Promise<ServerAnswer<T>>;
  /** Shown if the server refuses the action without a message. */
  failureMessage: string;
  /**
   * Set this if a second action would take money again. The same content is then not sent again while the server may
   * still be processing the first request.
   */
  movesMoney?: boolean;
  /** Called right before sending. Return false if the user has cancelled the action in the meantime. */
  isStillWanted?: () => boolean;
}

/**
 * The result of an action. After `done`, `data` and `message` are only set if the response itself reported the success.
 *
 * After `earlier` and `heldBack`, the action was not sent, because an earlier attempt succeeded or its outcome is
 * unknown. A dialog has already told the user.
 *
 * Otherwise show `message`, unless `requiresLogin` is set: the session has ended, and the app reports that itself.
 */
export type ActionResult<T> =
  | { outcome: 'done'; data?: T; message?: string }
  | { outcome: 'earlier' }
  | { outcome: 'heldBack' }
  | { outcome: 'refused' | 'unknown'; message: string; requiresLogin?: boolean };

/**
 * Shows the result with this dialog origin, and resolves when the user has read it. `sendExactlyOnce` returns the same
 * value.
 */
export type ShowResult<T, Returned = void> = (
  result: ActionResult<T>,
  origin: DialogOrigin,
) => Promise<Returned> | Returned;
