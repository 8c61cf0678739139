/*
 * Runs the identity form hook with a mocked API, so that each test controls when and how the text
 * recognition answers. The upload itself does nothing and the credentials are fixed, which leaves
 * two things to check: what a reset does to a recognition in progress, and which result codes fill
 * in the name.
 */
import { act, renderHook } from '@testing-library/react-native';

import { apiService } from '../../api/ApiService';
import { clearFormDrafts } from '../../services/forms/Draft';
import { EMPTY_FORM } from './identityForm';
import { useIdentityForm } from './useIdentityForm';

jest.mock('../../services/session/AuthContext', () => ({ useAuth: () => ({ userKey: 'lin' }) }));
jest.mock('../../services/uploads/uploadAvatarToCos', () => ({ uploadAvatarToCos: async () => {} }));

const credentials = { bucket: 'id', region: 'cn', key: 'front', fileUrl: 'https://lumora.example/front.jpg' };

type Recognition = Awaited<ReturnType<typeof apiService.verifyIdCardOcr>>;

// Typed text is kept as a draft, so a name filled in by one test could otherwise appear in the
// next.
beforeEach(async () => {
  await clearFormDrafts();
  const answer = { success: true, data: credentials } as never;
  jest.spyOn(apiService, 'getRealnameIdUploadCredentials').mockResolvedValue(answer);
});

test('ignores the text of an ID card photo if the user has reset the form while it was being read', async () => {
  // The promise's executor runs at once, so this placeholder is replaced before the hook renders.
  let finishRecognition = (_recognition: Recognition) => {};
  jest.spyOn(apiService, 'verifyIdCardOcr').mockReturnValue(new Promise((resolve) => (finishRecognition = resolve)));
  const { result } = renderHook(() => useIdentityForm(jest.fn()));
  let selection = Promise.resolve();
  // The callback returns nothing, because act would otherwise wait for a recognition that only
  // finishes further down.
  await act(async () => void (selection = result.current.handleImageSelected('front', 'file:///front.jpg')));
  expect(result.current.isRecognizing('front')).toBe(true);

  act(() => result.current.form.reset());
  expect(result.current.isRecognizing('front')).toBe(false);
  finishRecognition({ success: true, data: { error_code: 0, result: { realname: '林晓雨' } } } as Recognition);
  await act(() => selection);
  expect(result.current.form.values).toEqual(EMPTY_FORM);
});

// The code counts as 0 whether it arrives as a number or as text. A missing code isn't a success,
// even though a name came with it.
test.each([
  [0, '林晓雨'],
  ['0', '林晓雨'],
  [223002, ''],
  [undefined, ''],
])('fills in the name only if the ID card was recognized: code %p → "%s"', async (error_code, realName) => {
  const recognition = { success: true, data: { error_code, result: { realname: '林晓雨' } } } as Recognition;
  jest.spyOn(apiService, 'verifyIdCardOcr').mockResolvedValue(recognition);
  const { result } = renderHook(() => useIdentityForm(jest.fn()));
  await act(() => result.current.handleImageSelected('front', 'file:///front.jpg'));
  expect(result.current.form.values.realName).toBe(realName);
});
