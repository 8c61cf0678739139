/** What a call says when the platform has ended the session. The sign-in that opens tells it; an alert would lie over that. */
export const SESSION_ENDED = '登录已过期，请重新登录';
