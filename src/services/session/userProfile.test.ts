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
] as const)('the first answer with a %s is shown, though a newer question has failed', async (name, path, refresh) => {
  const { people, faked } = sandbox.platform;
  const person = people.withPhone('13800000001')!;
  await login(people.signIn(person), { phone: '13800000001', uuid: person.profile.uuid });
  let answer = () => {};
  faked.add({ path, after: new Promise<void>((resolve) => (answer = resolve)), times: 1 });
  const first = refresh();
  await sandbox.platform.requested(path);
  faked.add({ path, status: 502, times: 1 });
  expect((await refresh()).success).toBe(false);
  expect(store.getState().user[name]).toBeNull();
  answer();
  await first;
  expect(store.getState().user[name]).not.toBeNull();
});

test('what somebody has never filled in is empty, however the platform writes that', () => {
  const nothing = { nickname: null, avatar: null, gender: null, birthday: null, bio: null };
  const sent = JSON.parse(JSON.stringify({ uuid: '1', phone: '13800000001', ...nothing })) as UserProfile;
  expect(normalizeProfile(sent)).toMatchObject({ nickname: '', avatar: '', gender: '', birthday: '', bio: '' });
});
