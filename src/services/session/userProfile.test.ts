/*
 * Checks that a late success still reaches the store when a newer refresh has failed, for both the
 * profile and the consumer account, and that null profile fields become empty texts. The first
 * check signs in at the sandbox server and holds back one reply while the next fails.
 */
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import type { UserProfile } from '../../api/account/profile';
import { store } from '../../store/store';
import { refreshConsumerAccount } from './consumerAccount';
import { login } from './session';
import { normalizeProfile, refreshUserProfile } from './userProfile';

const sandbox = sandboxForEachTest();

test.each([
  ['profile', '/user/profile', refreshUserProfile],
  ['consumerAccount', '/user/consumer-account', refreshConsumerAccount],
] as const)(
  'shows the user’s data from a late response although a newer request has failed: %s',
  async (name, path, refresh) => {
    const { users, fakeReplies } = sandbox.server;
    const user = users.findByPhone('13800000001')!;
    await login(users.createToken(user), { phone: '13800000001', uuid: user.profile.uuid });
    let answer = () => {};
    fakeReplies.add({ path, after: new Promise<void>((resolve) => (answer = resolve)), times: 1 });
    const first = refresh();
    // The first request has to arrive before the 502 is added, so that the failure goes to the
    // second one.
    await sandbox.server.waitForRequest(path);
    fakeReplies.add({ path, status: 502, times: 1 });
    expect((await refresh()).success).toBe(false);
    expect(store.getState().user[name]).toBeNull();
    // For the profile, the late response has an outdated request number, but is accepted because
    // the store still holds null.
    answer();
    await first;
    expect(store.getState().user[name]).not.toBeNull();
  },
);

test('shows profile fields that the user has never filled in as empty', () => {
  const nothing = { nickname: null, avatar: null, gender: null, birthday: null, bio: null };
  const sent = JSON.parse(JSON.stringify({ uuid: '1', phone: '13800000001', ...nothing })) as UserProfile;
  expect(normalizeProfile(sent)).toMatchObject({ nickname: '', avatar: '', gender: '', birthday: '', bio: '' });
});
