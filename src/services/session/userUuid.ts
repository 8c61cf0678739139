import { IM_UID_KEY } from '../../api/core/sessionKeys';
import { storage } from '../../platform/storage/storage';
import { store } from '../../store/store';
import { sessionState } from './session';

/** Who is signed in. Only some ways of signing in tell the session, but the profile and chat know it, too. */
export const currentUserUuid = async (): Promise<string | null> =>
  sessionState().userInfo?.uuid || store.getState().user.profile?.uuid || (await storage.getItem(IM_UID_KEY));
