/** Names under which the session is stored; both sides of the app read the same ones. */
export const TOKEN_KEY = '@life:token';
/** Hashes of the tokens that the session has had. */
export const HAD_TOKENS_KEY = '@life:had_tokens';
export const USER_INFO_KEY = '@life:userInfo';
export const IM_UID_KEY = '@life:im_uid';
export const IM_TOKEN_KEY = '@life:im_token';
