/** Storage keys of the session, which the consumer side and the merchant side share. */
export const TOKEN_KEY = '@life:token';
export const USER_INFO_KEY = '@life:userInfo';
export const IM_UID_KEY = '@life:im_uid';
export const IM_TOKEN_KEY = '@life:im_token';
