import { randomUUID } from 'node:crypto';

import { CODE, type ChatEvents, type SdkMessage, type SdkResult } from '../../src/platform/chat/chatSdk.types';
import type { EventFrame, Login, ServerFrame } from '../../src/platform/chat/socket/protocol';

/** An open connection to the chat service. */
export interface ChatClient {
  send: (frame: ServerFrame) => void;
  close: () => void;
  /** Breaks the connection without closing it properly, as a network failure does. */
  drop: () => void;
}

interface Presence {
  /** The device on which the user is signed in to the chat, or undefined. A sign-in on another device replaces it. */
  device?: string;
  clients: Set<ChatClient>;
  /** All events so far. A client that reconnects gets the ones that it missed. */
  events: EventFrame[];
}

/** The chat's connected clients, and the events that they get. */
export class ChatClients {
  private readonly presences = new Map<string, Presence>();
  private readonly signatures = new Map<string, string>();

  /**
   * Creates the signature (userSig) with which the user signs in to the chat. The app gets it together with its token.
   */
  issueSignature(userID: string): string {
    const signature = `sig-${randomUUID()}`;
    this.signatures.set(signature, userID);
    return signature;
  }

  logIn(client: ChatClient, { userID, userSig, device, after }: Login): SdkResult {
    if (this.signatures.get(userSig) !== userID) return { code: CODE.SIGNATURE_EXPIRED, desc: 'usersig expired' };
    const presence = this.presenceOf(userID);
    if (presence.device !== device) {
      if (after !== undefined) return { code: CODE.KICKED, desc: 'kicked offline by another device' };
      this.kick(userID);
    }
    presence.device = device;
    presence.clients.add(client);
    const seen = after ?? presence.events.length;
    client.send({ event: seen, name: 'onConnectSuccess', data: null });
    for (const event of presence.events.slice(seen)) client.send(event);
    return { code: CODE.OK, desc: '' };
  }

  removeClient(userID: string, client: ChatClient): void {
    this.presenceOf(userID).clients.delete(client);
  }

  /**
   * Sends an event to the user's clients, and stores the event for clients that reconnect. Users who are signed out of
   * the chat get no events: their app loads everything when they sign in.
   */
  sendEvent(userID: string, name: keyof ChatEvents, data: () => unknown): void {
    const { device, events, clients } = this.presenceOf(userID);
    if (!device) return;
    const frame = { event: events.length + 1, name, data: data() };
    events.push(frame);
    for (const client of clients) client.send(frame);
  }

  /** Returns the messages that were sent to the user's clients after the event with this number. */
  messagesSince(userID: string, event: number): SdkMessage[] {
    const newMessages = this.presenceOf(userID)
      .events.slice(event)
      .filter(({ name }) => name === 'onRecvNewMessage');
    return newMessages.map(({ data }) => data as SdkMessage);
  }

  /** Signs the user out of the chat, as a sign-in on another device does. */
  kick = (userID: string) => this.disconnect(userID, 'onKickedOffline');

  /** Makes the user's signatures invalid, and closes all connections. */
  expireSignatures(userID: string): void {
    for (const [signature, holder] of this.signatures) if (holder === userID) this.signatures.delete(signature);
    this.disconnect(userID, 'onUserSigExpired');
  }

  /** Breaks the user's connections as a network failure does. The user stays signed in. */
  breakConnections(userID: string): void {
    for (const client of this.presenceOf(userID).clients) client.drop();
  }

  private disconnect(userID: string, name: 'onKickedOffline' | 'onUserSigExpired'): void {
    const presence = this.presenceOf(userID);
    for (const client of presence.clients) {
      client.send({ event: presence.events.length, name, data: null });
      client.close();
    }
    presence.clients.clear();
    presence.device = undefined;
  }

  private presenceOf(userID: string): Presence {
    let presence = this.presences.get(userID);
    if (!presence) {
      presence = { clients: new Set(), events: [] };
      this.presences.set(userID, presence);
    }
    return presence;
  }
}
