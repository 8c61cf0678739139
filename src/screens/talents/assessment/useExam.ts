import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type {
  TalentAssessmentPaper,
  TalentAssessmentQuestion,
  TalentExamResult,
} from '../../../api/base/talentAssessment';
import { readFlag, readNumber, readRows, type Id } from '../../../api/core/fields';
import { useIsUnmounted } from '../../../hooks/useIsUnmounted';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { presentAlert } from '../../../platform/alerts/alert';
import { createDialogOrigin, type DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait, showConfirm } from '../../../platform/alerts/dialogs';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { sendAssessmentStep } from './assessmentProgress';
import { getQuestionId, normalizeOptLetters, toggleLetterSelection, type OptionLetter } from './questions';

interface Attempt {
  id: Id;
  questions: TalentAssessmentQuestion[];
  /** How many correct answers are needed to pass. */
  passNeed: number | null;
}

export interface ExamResult {
  correct: number;
  total: number;
  passed: boolean;
}

const EXAM = 'exam';

/**
 * One attempt at the exam. The server checks the answers. If the user fails, they correct the wrong answers and submit
 * again.
 */
export function useExam(onPassed: () => void) {
  const [paperId, setPaperId] = useState<Id>();
  const [attempt, setAttempt] = useState<Attempt>();
  const [answers, setAnswers] = useState<Record<string, OptionLetter[]>>({});
  /** After a failed attempt: the correct options of each question that was answered wrongly, by question id. */
  const [wrongAnswers, setWrongAnswers] = useState<Record<string, OptionLetter[]>>();
  const [index, setIndex] = useState(0);
  const [result, setResult] = useState<ExamResult>();
  const [isSubmitted, setSubmitted] = useState(false);
  const { busy, run } = useOneAtATime();
  const isUnmounted = useIsUnmounted();

  const questions = (attempt?.questions ?? []).filter(
    (question) => !wrongAnswers || getQuestionId(question) in wrongAnswers,
  );
  const getChosenLetters = (question: TalentAssessmentQuestion) => answers[getQuestionId(question)] ?? [];
  const answered = questions.map((question) => getChosenLetters(question).length > 0);

  const clearAttempt = () => {
    setAttempt(undefined);
    setWrongAnswers(undefined);
    setAnswers({});
    setIndex(0);
  };

  const start = (paper?: TalentAssessmentPaper) =>
    run(EXAM, async (origin) => {
      if (!paper) return presentAlert('提示', '请选择试卷');
      setResult(undefined);
      const { success, data, message } = await apiService.postTalentAssessmentExamStart(paper.id);
      const newQuestions = readRows(data?.questions);
      if (!success || !data || newQuestions.length === 0)
        return showAlert({ ...origin, actionName: '考试' }, '提示', (!success && message) || '开始考试失败');
      clearAttempt();
      setAttempt({ id: data.attemptId, questions: newQuestions, passNeed: readNumber(data.paper?.pass_correct_count) });
    });

  const submit = () =>
    run(EXAM, async (origin) => {
      if (!attempt) return;
      if (answered.includes(false)) {
        setIndex(answered.indexOf(false));
        return presentAlert('提示', '请答完所有题目');
      }
      const submittedAnswers = Object.fromEntries(
        attempt.questions.map((question) => [getQuestionId(question), getChosenLetters(question).join(',')]),
      );
      setSubmitted(true);
      return sendAssessmentStep(
        'examPassed',
        {
          target: attempt.id,
          content: submittedAnswers,
          send: async ({ target, content }) => {
            const response = await apiService.postTalentAssessmentExamSubmit(target, content);
            // Without data, the server hasn't checked the answers, even if it reports success.
            return response.success && !response.data ? { success: false } : response;
          },
          failureMessage: '交卷失败',
        },
        (submission, origin) => {
          setSubmitted(false);
          return showReasonIfNotDone(submission, origin) ? undefined : showExamResult(origin, submission.data);
        },
        origin,
      );
    });

  const showExamResult = async (origin: DialogOrigin, data?: TalentExamResult): Promise<void> => {
    if (isUnmounted.current) return showResultAfterLeaving(origin, data);
    setResult(data && { correct: data.correctCount, total: data.totalCount, passed: readFlag(data.passed) });
    // If the response was lost, there is no result. But the progress on the server shows that the exam is passed.
    if (!data || readFlag(data.passed)) {
      clearAttempt();
      return onPassed();
    }
    const wrongQuestions = readRows(data.wrongQuestions).map(({ questionId, correctLetters }) => [
      String(questionId),
      normalizeOptLetters(correctLetters),
    ]);
    const attemptQuestionIds = new Set(attempt?.questions.map(getQuestionId));
    if (wrongQuestions.some(([id]) => attemptQuestionIds.has(id as string)))
      setWrongAnswers(Object.fromEntries(wrongQuestions));
    else clearAttempt();
    setIndex(0);
    await showAlertAndWait(
      origin,
      '考核结果',
      `未通过：答对 ${data.correctCount}/${data.totalCount} 题（需至少 ${data.passCorrectCount} 题）。下面仅展示错题清单，请根据正确答案手动重新选择后提交。`,
    );
  };

  /** Asks the user before answers are lost. Returns false if the user wants to continue the exam. */
  const confirmLeaving = async () =>
    !answered.includes(true) ||
    // After submitting, don't ask: the answers reach the server, even if the user leaves.
    isSubmitted ||
    showConfirm(createDialogOrigin(), '放弃本次考试？', '已选择的答案不会保留。', {
      yes: '放弃考试',
      no: '继续考试',
      isDestructive: true,
    });

  return {
    paperId,
    choosePaper: setPaperId,
    passNeed: attempt?.passNeed,
    questions,
    answered,
    index,
    goTo: setIndex,
    getChosenLetters,
    choose: (question: TalentAssessmentQuestion, letter: OptionLetter) =>
      setAnswers({
        ...answers,
        [getQuestionId(question)]: toggleLetterSelection(
          getChosenLetters(question),
          letter,
          readFlag(question.multi_select),
        ),
      }),
    /** Empty, unless the user is correcting wrong answers. */
    getCorrectLetters: (question: TalentAssessmentQuestion) => wrongAnswers?.[getQuestionId(question)] ?? [],
    isCorrecting: Boolean(wrongAnswers && result && !result.passed),
    result,
    clearResult: () => setResult(undefined),
    busy,
    start,
    submit,
    confirmLeaving,
    abandon: () =>
      run(async () => {
        if (!(await confirmLeaving())) return;
        clearAttempt();
        setResult(undefined);
      }),
  };
}

/** Shows the result to a user who has left the screen after submitting. The message says where to continue. */
async function showResultAfterLeaving(origin: DialogOrigin, examResult?: TalentExamResult): Promise<void> {
  const failed =
    examResult &&
    !readFlag(examResult.passed) &&
    `未通过：答对 ${examResult.correctCount}/${examResult.totalCount} 题（需至少 ${examResult.passCorrectCount} 题）。可到「达人考核认证」重新考试。`;
  await showAlertAndWait(origin, '考核结果', failed || '恭喜通过考核，请到「达人考核认证」完成签约。');
}

export type Exam = ReturnType<typeof useExam>;
