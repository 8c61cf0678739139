import type { ChatEvents, SdkContent, SdkResult } from '../chatSdk.types';

/** A request to the chat server. `call` and `args` are the name and the arguments of an SDK operation. */
export interface CallFrame {
  id: number;
  call: string;
  args: unknown[];
  /**
   * Number of the last event that the client had received when the user started this request. If the request is sent
   * late, after a reconnect, it deletes or marks as read only what had arrived by then.
   */
  seen?: number;
}

export interface AnswerFrame {
  answers: number;
  result: SdkResult;
}

/**
 * An event from the chat server. Events are numbered for each user, so that a client receives missed events once and in
 * order.
 *
 * The first event on a connection is `onConnectSuccess`. It has no number of its own, but that of the event before it.
 */
export interface EventFrame {
  event: number;
  name: keyof ChatEvents;
  data: unknown;
}

export type ServerFrame = AnswerFrame | EventFrame;

export interface Login {
  userID: string;
  userSig: string;
  /** Id of the device. A login on another device ends this login. */
  device: string;
  /** Number of the last event that the client has received. Undefined if the client has just started. */
  after?: number;
}

export interface OutgoingMessage extends SdkContent {
  msgID: string;
  cloudCustomData?: string;
  /** Either `userID` or `groupID` is set. */
  userID?: string;
  groupID?: string;
}
