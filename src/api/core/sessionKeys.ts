/** Names under which the session is stored; both sides of the app read the same ones. */
export const TOKEN_KEY = '@life:token';
export const USER_INFO_KEY = '@life:userInfo';
export const IM_UID_KEY = '@life:im_uid';
export const IM_TOKEN_KEY = '@life:im_token';
