/** Storage keys of the session, which the consumer side and the merchant side share. */
export const TOKEN_KEY = '@life:token';
/** Hashes of the tokens that the session has had, including the current one. */
export const TOKEN_HISTORY_KEY = '@life:had_tokens';
export const USER_INFO_KEY = '@life:userInfo';
export const IM_UID_KEY = '@life:im_uid';
export const IM_TOKEN_KEY = '@life:im_token';
