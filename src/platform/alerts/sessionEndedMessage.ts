/**
 * What a call says when the platform has ended the session. The sign-in that opens tells it; an alert would lie over that.
 * The last letter is invisible: the platform may use the same words for a reason of its own, and those are shown.
 */
export const SESSION_ENDED_MESSAGE = '登录已过期，请重新登录\u2060';
