import { IM_UID_KEY } from '../../api/core/sessionKeys';
import { storage } from '../../platform/storage/storage';
import { store } from '../../store/store';
import { sessionState } from './session';

/**
 * Returns the uuid of the signed-in user. Not every way of signing in returns it, so the profile and the chat account
 * are tried, too.
 */
export const currentUserUuid = async (): Promise<string | null> =>
  sessionState().userInfo?.uuid || store.getState().user.profile?.uuid || (await storage.getItem(IM_UID_KEY));
