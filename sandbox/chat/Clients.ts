import { randomUUID } from 'node:crypto';

import { CODE, type ChatEvents, type SdkMessage, type SdkResult } from '../../src/platform/chat/chatSdk.types';
import type { EventFrame, Login, ServerFrame } from '../../src/platform/chat/socket/protocol';

/** One open connection. */
export interface Client {
  send: (frame: ServerFrame) => void;
  close: () => void;
  /** As when the network breaks. */
  drop: () => void;
}

interface Presence {
  /** Where the user is signed in; a second device takes over. */
  device?: string;
  clients: Set<Client>;
  /** Everything that happened to the user: whoever was away gets the rest on coming back. */
  events: EventFrame[];
}

/** Who is connected, and what reaches them. */
export class Clients {
  private readonly presences = new Map<string, Presence>();
  private readonly signatures = new Map<string, string>();

  /** The signature that lets a user into chat; it stands beside the token in a sign-in's reply. */
  issueSignature(userID: string): string {
    const signature = `sig-${randomUUID()}`;
    this.signatures.set(signature, userID);
    return signature;
  }

  logIn(client: Client, { userID, userSig, device, after }: Login): SdkResult {
    if (this.signatures.get(userSig) !== userID) return { code: CODE.SIGNATURE_EXPIRED, desc: 'usersig expired' };
    const presence = this.of(userID);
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

  leave(userID: string, client: Client): void {
    this.of(userID).clients.delete(client);
  }

  /** Whoever has yet to sign in learns everything then. */
  tell(userID: string, name: keyof ChatEvents, data: () => unknown): void {
    const { device, events, clients } = this.of(userID);
    if (!device) return;
    const frame = { event: events.length + 1, name, data: data() };
    events.push(frame);
    for (const client of clients) client.send(frame);
  }

  /** What has been said to somebody after an event of theirs. */
  saidSince(userID: string, event: number): SdkMessage[] {
    const news = this.of(userID)
      .events.slice(event)
      .filter(({ name }) => name === 'onRecvNewMessage');
    return news.map(({ data }) => data as SdkMessage);
  }

  /** What a second sign-in does to the first. */
  kick = (userID: string) => this.end(userID, 'onKickedOffline');

  /** The user's signatures stop working, whether connected or not. */
  expire(userID: string): void {
    for (const [signature, holder] of this.signatures) if (holder === userID) this.signatures.delete(signature);
    this.end(userID, 'onUserSigExpired');
  }

  /** Breaks the connections as a tunnel does: nobody is signed out. */
  breakConnections(userID: string): void {
    for (const client of this.of(userID).clients) client.drop();
  }

  private end(userID: string, name: 'onKickedOffline' | 'onUserSigExpired'): void {
    const presence = this.of(userID);
    for (const client of presence.clients) {
      client.send({ event: presence.events.length, name, data: null });
      client.close();
    }
    presence.clients.clear();
    presence.device = undefined;
  }

  private of(userID: string): Presence {
    let presence = this.presences.get(userID);
    if (!presence) {
      presence = { clients: new Set(), events: [] };
      this.presences.set(userID, presence);
    }
    return presence;
  }
}
