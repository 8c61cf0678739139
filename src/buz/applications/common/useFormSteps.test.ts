/*
 * Tests how an application form moves on from a step whose verification code the server checks.
 * The real `useApplicationForm` and `useFormSteps` run together, while the session, the alerts and
 * the server's response are replaced. `open` renders both hooks. Each test lets the draft lookup
 * finish, calls `handleNext`, and then compares the form's values and the alerts.
 */
import { act, renderHook } from '@testing-library/react-native';

import type { ApiResult } from '../../../api/core/ApiResult';
import { presentAlert } from '../../../platform/alerts/alert';
import { createApplicationDraftStore } from '../../../services/applications/applicationDrafts';
import { useAuth } from '../../../services/session/AuthContext';
import { sessionState } from '../../../services/session/session';
import { useApplicationForm } from './useApplicationForm';
import { useFormSteps } from './useFormSteps';

jest.mock('../../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
jest.mock('../../../services/navigation/useConfirmBeforeLeaving');
jest.mock('../../../services/session/AuthContext');
jest.mock('../../../services/session/session', () => ({ sessionState: jest.fn() }));

/**
 * `isProven` starts as true, so a refusal has to write false, while a missing response has to
 * leave the value alone.
 */
const EMPTY = {
  agreed: true,
  step: 1,
  ocrLegalPersonName: '',
  email: 'lin@example.com',
  code: '123456',
  isProven: true,
  photo: 'licence.jpg',
};

/** Renders a form step for which the server checks the verification code. `answer` is the server's response. */
function open(response: ApiResult | Promise<ApiResult>) {
  // Both keys must be equal: `getLatestValues` follows new input only while `userKey` is the user
  // who opened the form. Otherwise `handleNext` would still see the photo that a test removes.
  const session = { userKey: 'lin', lastUserKey: 'lin' };
  jest.mocked(useAuth).mockReturnValue(session as ReturnType<typeof useAuth>);
  jest.mocked(sessionState).mockReturnValue(session as ReturnType<typeof sessionState>);
  return renderHook(() => {
    const form = useApplicationForm({
      drafts: createApplicationDraftStore('test_steps_draft'),
      empty: EMPTY,
      // With false, the `form.save()` in `handleNext` returns before it writes a draft.
      hasContent: () => false,
      restore: () => EMPTY,
      accountValues: {},
    });
    const request = async () => response;
    return useFormSteps({
      form,
      serverCheckedFields: ['email', 'code'],
      findBlockingProblem: async () => undefined,
      onLeave: () => {},
      getStepChecks: ({ photo }) => ({
        checks: [[!photo && '请上传营业执照', 'photo']],
        serverChecks: [
          { request, title: '验证失败', defaultMessage: '验证码错误', field: 'code', resultField: 'isProven' },
        ],
      }),
    });
  });
}

test.each([
  ['the code is accepted', { success: true }, { step: 2, isProven: true }, undefined],
  ['the code is refused', { success: false }, { step: 1, isProven: false }, '验证码错误'],
  // Without a response, it is unknown whether the code is wrong.
  [
    'no response',
    { success: false, outcomeUnknown: true as const, message: '网络异常' },
    { step: 1, isProven: true },
    undefined,
  ],
])('opens the next step only if the server accepts the verification code: %s', async (_how, response, kept, mark) => {
  const { result } = open(response);
  // Wait until the form has checked whether there is a draft.
  await act(() => new Promise<void>((resolve) => setTimeout(resolve)));
  await act(() => result.current.handleNext());
  expect(result.current.form.values).toMatchObject(kept);
  expect(result.current.form.field('code').formError).toBe(mark);
  expect(jest.mocked(presentAlert)).toHaveBeenCalledTimes(response.success ? 0 : 1);
  // The mock is shared by the rows of the table. The alert of the refusal would otherwise add to
  // that of the missing response, giving 2 calls where 1 is expected.
  jest.mocked(presentAlert).mockClear();
});

test('stays on the step if the user removes a required photo while the server checks the code', async () => {
  let answer!: (found: ApiResult) => void;
  // The promise stays pending until `answer` is called, which holds `handleNext` inside the server
  // check.
  const { result } = open(new Promise((resolve) => (answer = resolve)));
  await act(() => new Promise<void>((resolve) => setTimeout(resolve)));
  await act(async () => {
    const asked = result.current.handleNext();
    // `photo` isn't one of the `serverCheckedFields`, so the accepted code still counts. It is the
    // second run of the step's checks, on the latest values, that finds '' and keeps the form on
    // step 1.
    result.current.form.change({ photo: '' });
    await new Promise<void>((resolve) => setTimeout(resolve));
    answer({ success: true });
    await asked;
  });
  expect(result.current.form.values.step).toBe(1);
  expect(jest.mocked(presentAlert)).toHaveBeenCalledWith(
    '提示',
    '请上传营业执照',
    expect.anything(),
    expect.anything(),
  );
});
