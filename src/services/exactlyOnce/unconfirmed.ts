import { generateRequestId } from '../../api/core/requestId';
import { withCrossWindowLock } from '../../platform/device/appInstance';
import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';
import { belongsToPreviousUser } from '../session/perUserList';
import { sessionState } from '../session/session';
import { createSerialQueue } from './createSerialQueue';

/** Something that was sent and has no known outcome: the platform may have done it. */
export interface Unconfirmed<Thing> {
  thing: Thing;
  owner: string | null;
  /** By which the platform recognises the same thing when it is sent again. */
  requestId: string;
  /** When it was sent first, and when last. */
  begunAt: number;
  sentAt: number;
}

const MAX_STORED = 50;

/** Somebody may have put the phone's clock back since. */
export const msSinceSent = ({ sentAt }: Unconfirmed<unknown>) => Math.abs(Date.now() - sentAt);

/** No platform works longer on one request. */
export const MAX_PROCESSING_MS = 2 * 60 * 1000;

/** Nothing shows it yet, but a slow platform may still be at it. */
export const mayStillBeProcessed = (open: Unconfirmed<unknown>) => msSinceSent(open) < MAX_PROCESSING_MS;

/** It was sent more than once, and any of these times may have done it. */
export const wasResent = ({ begunAt, sentAt }: Unconfirmed<unknown>) => sentAt !== begunAt;

export const createUnconfirmed = <Thing>(thing: Thing, purpose?: string): Unconfirmed<Thing> => {
  const now = Date.now();
  return {
    thing,
    owner: sessionState().userKey,
    requestId: generateRequestId(purpose),
    begunAt: now,
    sentAt: now,
  };
};

const isOwn = ({ owner }: Unconfirmed<unknown>) => owner === sessionState().userKey;

/** Keeps such things on the phone, each for its user: people restart an app that seems to hang. */
export function createUnconfirmedStore<Thing>(key: string) {
  const runInOrder = createSerialQueue();
  /** What a full storage has not taken holds for this run: there may be money in it. */
  let unsaved: Unconfirmed<Thing>[] | undefined;
  /**
   * What was sent from this window stays open in it until its outcome is known here: people may have read of it in
   * another one, which has forgotten it since, and would send it from here once more.
   */
  const ownOpen = new Map<string, Unconfirmed<Thing>>();

  /** Two windows that change the list in the same moment would undo each other's change. */
  const change = <T>(work: () => Promise<T>) => runInOrder(() => withCrossWindowLock(key, work));
  const readAll = async (): Promise<Unconfirmed<Thing>[]> => {
    if (unsaved) return unsaved;
    try {
      const text = await storage.getItem(key);
      // Whoever has cleared the storage wants nothing of it to be left.
      if (text === null) ownOpen.clear();
      const all: unknown = JSON.parse(text || '[]');
      return Array.isArray(all) ? all : [];
    } catch (error) {
      log.warn('读取未确认的操作失败:', error);
      return [];
    }
  };
  /** Puts `added` in the place of what has this id, and tells whether there was any. */
  const replace = (requestId: string, ...added: Unconfirmed<Thing>[]) =>
    change(async () => {
      const all = await readAll();
      const others = all.filter((each) => each.requestId !== requestId);
      const kept = [...added, ...others].slice(0, MAX_STORED);
      unsaved = undefined;
      await storage.setItem(key, JSON.stringify(kept)).catch((error: unknown) => {
        unsaved = kept;
        log.warn('保存未确认的操作失败:', error);
      });
      const wasOpenHere = ownOpen.delete(requestId);
      for (const open of added) ownOpen.set(requestId, open);
      return others.length < all.length || wasOpenHere;
    });

  return {
    /** Those of the signed-in user, the latest first. */
    list: () =>
      runInOrder(async () => {
        const stored = await readAll();
        const isStored = (open: Unconfirmed<Thing>) => stored.some(({ requestId }) => requestId === open.requestId);
        return [...stored, ...[...ownOpen.values()].filter((open) => !isStored(open))].filter(isOwn);
      }),
    save: (open: Unconfirmed<Thing>) => replace(open.requestId, open),
    /** Its outcome is known now. False when it was known already. */
    remove: ({ requestId }: Unconfirmed<Thing>) => replace(requestId),
    /** The same once people have been told: what went when another one signed in, its own person hears again. */
    markRead: async ({ requestId, owner }: Unconfirmed<Thing>) => !belongsToPreviousUser(owner) && replace(requestId),
  };
}
