/*
 * Checks that a save without a response is settled by loading the profile until the new name
 * appears.
 */
import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import { saveProfile } from './saveProfile';

test('reports a profile as saved although the response was lost', async () => {
  // The first load still has the old name, so one look is not enough; the second has the new one.
  const answers = ['旧名', '新名'].map((nickname) => ({ success: true, data: { nickname } as UserProfile }));
  jest
    .spyOn(apiService, 'updateProfile')
    .mockResolvedValue({ success: false, outcomeUnknown: true, message: '没有回应' });
  jest.spyOn(apiService, 'getUserProfile').mockImplementation(async () => answers.shift()!);
  expect(await saveProfile({ nickname: '新名' })).toMatchObject({ outcome: 'done', needsAudit: false });
});
