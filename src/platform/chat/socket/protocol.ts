import type { ChatEvents, SdkContent, SdkResult } from '../chatSdk.types';

/** A request to the chat server. `call` and `args` are the name and the arguments of an SDK operation. */
export interface CallFrame {
  id: number;
  call: string;
  args: unknown[];
  /**
   * Number of the last event that the client had received when the user started this request. If the request is sent
   * late, after a reconnect, it deletes or marks as read only the messages that had arrived by then.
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
 * Each connection starts with the event `onConnectSuccess`, which isn't counted. Its `event` repeats the number of the
 * last event that the client already has, or of the newest event if the client has just started.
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
