/**
 * The message of requests that failed because the session has ended. Alerts never show it: they would cover the sign-in
 * screen, which opens by itself.
 *
 * The invisible character at the end tells it from a message of the server with the same text, which must be shown.
 */
export const SESSION_ENDED_MESSAGE = '登录已过期，请重新登录\u2060';
