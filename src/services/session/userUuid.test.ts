/*
 * Checks the order in which the sources of the uuid win, by adding a stronger one at each step.
 */
import { IM_UID_KEY } from '../../api/core/sessionKeys';
import { storage } from '../../platform/storage/storage';
import { store } from '../../store/store';
import { setUserProfile } from '../../store/user';
import { login } from './session';
import { currentUserUuid } from './userUuid';

test('finds the id of the signed-in user in the session, the profile or the chat account', async () => {
  expect(await currentUserUuid()).toBeNull();
  await login('token', { phone: '13800000001' });
  await storage.setItem(IM_UID_KEY, 'from-chat');
  expect(await currentUserUuid()).toBe('from-chat');
  store.dispatch(setUserProfile({ uuid: 'from-profile', phone: '13800000001' }));
  expect(await currentUserUuid()).toBe('from-profile');
  // The same token continues the session, so the profile stays in the store, and the session's
  // uuid has to win against it.
  await login('token', { phone: '13800000001', uuid: 'from-session' });
  expect(await currentUserUuid()).toBe('from-session');
});
