import type { ChatEvents, SdkContent, SdkResult } from '../chatSdk.types';

/** A call goes out under the name and with the arguments of the SDK's operation. */
export interface CallFrame {
  id: number;
  call: string;
  args: unknown[];
  /**
   * The last event that the client had seen when somebody asked for this, which may wait for the line. What they delete
   * or mark as read is what had come by then.
   */
  seen?: number;
}

export interface AnswerFrame {
  answers: number;
  result: SdkResult;
}

/**
 * Numbered for each user, so that a client which was away gets what it missed, once and in order. The first event on
 * a connection is `onConnectSuccess`: it tells from where the numbers go on.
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
  /** A sign-in from another device ends this one. */
  device: string;
  /** The last event that the client has seen; none when it has only just started. */
  after?: number;
}

export interface OutgoingMessage extends SdkContent {
  msgID: string;
  cloudCustomData?: string;
  /** One of the two. */
  userID?: string;
  groupID?: string;
}
