import { log } from '../../platform/log';

/** When a session ends, several requests fail at once. The app is told only once within this time. */
const REPORT_WINDOW_MS = 1600;

type Handler = () => void;

let handler: Handler | null = null;
/** Whether a rejected session still has to be reported, because no handler had been set. */
let isReportPending = false;
let lastReportAt = 0;

/** Tells the app that the server has rejected the session, unless the app was told a moment ago. */
export function notifyAuthSessionInvalidated(): void {
  const now = Date.now();
  if (now - lastReportAt < REPORT_WINDOW_MS) return;
  lastReportAt = now;
  isReportPending = !handler;
  try {
    handler?.();
  } catch (error) {
    log.warn('[authSessionBridge] handler failed:', error);
  }
}

export function setAuthSessionInvalidationHandler(next: Handler | null): void {
  handler = next;
  if (!handler || !isReportPending) return;
  isReportPending = false;
  handler();
}

export const getAuthSessionInvalidationHandler = () => handler;

type SessionRestorer = (token: string, sentToken: string | null) => void;

let restorer: SessionRestorer | undefined;

export const setSessionRestorer = (next: SessionRestorer): void => void (restorer = next);

/**
 * Restores a session that was ended too early: the server has renewed its token after all. If the server rejects the
 * session again, the app is told at once, even within `REPORT_WINDOW_MS`.
 */
export function restoreRenewedSession(...renewal: Parameters<SessionRestorer>): void {
  lastReportAt = 0;
  restorer?.(...renewal);
}
