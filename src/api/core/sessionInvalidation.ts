import { log } from '../../platform/log';

/** Several calls fail together when a session ends; the app hears of it once. */
const REPORT_WINDOW_MS = 1600;

type Handler = () => void;

let handler: Handler | null = null;
/** The first answers may come before anybody listens. */
let isUnheard = false;
let lastReportAt = 0;

/** Reports that the server rejected the session. */
export function notifyAuthSessionInvalidated(): void {
  const now = Date.now();
  if (now - lastReportAt < REPORT_WINDOW_MS) return;
  lastReportAt = now;
  isUnheard = !handler;
  try {
    handler?.();
  } catch (error) {
    log.warn('[authSessionBridge] handler failed:', error);
  }
}

export function setAuthSessionInvalidationHandler(next: Handler | null): void {
  handler = next;
  if (!handler || !isUnheard) return;
  isUnheard = false;
  handler();
}

export const getAuthSessionInvalidationHandler = () => handler;

type TakeBack = (token: string, sentToken: string | null) => void;

let takeBack: TakeBack | undefined;

export const setSessionTakeBack = (next: TakeBack): void => void (takeBack = next);

/** The server has renewed a session after all, when it had already been given up. Should it be rejected again, that is news. */
export function takeSessionBack(...renewal: Parameters<TakeBack>): void {
  lastReportAt = 0;
  takeBack?.(...renewal);
}
