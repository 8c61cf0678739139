import { generateRequestId } from '../../api/core/requestId';
import { alone } from '../../platform/device/runs';
import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';
import { isLeftBehind } from '../session/owned';
import { sessionState } from '../session/session';
import { turns } from './turns';

/** Something that was sent and has no known outcome: the platform may have done it. */
export interface Unsettled<Thing> {
  thing: Thing;
  owner: string | null;
  /** By which the platform recognises the same thing when it is sent again. */
  requestId: string;
  /** When it was sent first, and when last. */
  begunAt: number;
  sentAt: number;
}

const MOST_KEPT = 50;

/** Somebody may have put the phone's clock back since. */
export const ageOf = ({ sentAt }: Unsettled<unknown>) => Math.abs(Date.now() - sentAt);

/** No platform works longer on one request. */
export const LONGEST_WORK_MS = 2 * 60 * 1000;

/** Nothing shows it yet, but a slow platform may still be at it. */
export const mayStillCome = (open: Unsettled<unknown>) => ageOf(open) < LONGEST_WORK_MS;

/** It was sent more than once, and any of these times may have done it. */
export const wasSentAgain = ({ begunAt, sentAt }: Unsettled<unknown>) => sentAt !== begunAt;

export const begin = <Thing>(thing: Thing, purpose?: string): Unsettled<Thing> => {
  const now = Date.now();
  return {
    thing,
    owner: sessionState().personKey,
    requestId: generateRequestId(purpose),
    begunAt: now,
    sentAt: now,
  };
};

const isOwn = ({ owner }: Unsettled<unknown>) => owner === sessionState().personKey;

/** Keeps such things on the phone, each for its user: people restart an app that seems to hang. */
export function unsettledThings<Thing>(key: string) {
  const inTurn = turns();
  /** What a full storage has not taken holds for this run: there may be money in it. */
  let unsaved: Unsettled<Thing>[] | undefined;
  /**
   * What was sent from this window stays open in it until its outcome is known here: people may have read of it in
   * another one, which has forgotten it since, and would send it from here once more.
   */
  const ownOpen = new Map<string, Unsettled<Thing>>();

  /** Two windows that change the list in the same moment would undo each other's change. */
  const change = <T>(work: () => Promise<T>) => inTurn(() => alone(key, work));
  const readAll = async (): Promise<Unsettled<Thing>[]> => {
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
  const replace = (requestId: string, ...added: Unsettled<Thing>[]) =>
    change(async () => {
      const all = await readAll();
      const others = all.filter((each) => each.requestId !== requestId);
      const kept = [...added, ...others].slice(0, MOST_KEPT);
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
      inTurn(async () => {
        const stored = await readAll();
        const isStored = (open: Unsettled<Thing>) => stored.some(({ requestId }) => requestId === open.requestId);
        return [...stored, ...[...ownOpen.values()].filter((open) => !isStored(open))].filter(isOwn);
      }),
    keep: (open: Unsettled<Thing>) => replace(open.requestId, open),
    /** Its outcome is known now. False when it was known already. */
    forget: ({ requestId }: Unsettled<Thing>) => replace(requestId),
    /** The same once people have been told: what went when another one signed in, its own person hears again. */
    markRead: async ({ requestId, owner }: Unsettled<Thing>) => !isLeftBehind(owner) && replace(requestId),
  };
}
