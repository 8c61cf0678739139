import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import { saveProfile } from './saveProfile';

test('a profile whose answer got lost is saved, though it shows a moment later', async () => {
  const answers = ['旧名', '新名'].map((nickname) => ({ success: true, data: { nickname } as UserProfile }));
  jest
    .spyOn(apiService, 'updateProfile')
    .mockResolvedValue({ success: false, outcomeUnknown: true, message: '没有回应' });
  jest.spyOn(apiService, 'getUserProfile').mockImplementation(async () => answers.shift()!);
  expect(await saveProfile({ nickname: '新名' })).toMatchObject({ outcome: 'done', needsAudit: false });
});
