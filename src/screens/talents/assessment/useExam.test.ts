/*
 * Takes a one-question exam through `useExam`: start, choose, submit. The reply to the submission
 * reports success but carries no data, so the outcome must come from the progress lookup, and the
 * rows differ in what that finds.
 */
import { act, renderHook } from '@testing-library/react-native';

import { apiService } from '../../../api/ApiService';
import type { TalentAssessmentProgress } from '../../../api/base/talentAssessment';
import { presentAlert } from '../../../platform/alerts/alert';
import { useExam } from './useExam';

jest.mock('../../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));

test.each([
  ['not passed, so the answers stay', false, [[], ['交卷失败']]],
  ['passed', true, [['passed'], []]],
])(
  'looks up whether the user has passed if the server sends no exam result: %s',
  async (_what, examPassed, expected) => {
    const question = { id: 7, title: '谁可以发起拼团？' };
    jest
      .spyOn(apiService, 'postTalentAssessmentExamStart')
      .mockResolvedValue({ success: true, data: { attemptId: 3, questions: [question] } as never });
    jest
      .spyOn(apiService, 'postTalentAssessmentExamSubmit')
      .mockResolvedValue({ success: true, message: '操作成功', data: undefined });
    const progress = (hasPassed: boolean) => ({
      success: true,
      data: { examPassed: hasPassed } as TalentAssessmentProgress,
    });
    // The first lookup reports not passed and later ones the row's outcome, so in the passed row
    // the flag changes from false to true.
    jest
      .spyOn(apiService, 'getTalentAssessmentProgress')
      .mockResolvedValueOnce(progress(false))
      .mockResolvedValue(progress(examPassed));
    jest.mocked(presentAlert).mockClear();
    const passed = jest.fn();
    const { result } = renderHook(() => useExam(passed));
    await act(() => result.current.start({ id: 1 } as never));
    // Read `result.current` anew for each step, because `choose` and `submit` close over the state
    // of their render.
    act(() => result.current.choose(question as never, 'A'));
    await act(() => result.current.submit());
    const told = jest.mocked(presentAlert).mock.calls.map(([, words]) => words);
    expect([passed.mock.calls.map(() => 'passed'), told]).toEqual(expected);
    // Passing clears the attempt, which leaves no questions. Otherwise the chosen answer is still
    // there.
    expect(result.current.answered).toEqual(examPassed ? [] : [true]);
  },
);
