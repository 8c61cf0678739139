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
import { showUnlessDone } from '../../../services/exactlyOnce/showUnlessDone';
import { idOf, normalizeOptLetters, toggleLetterSelection, type Letter } from './questions';
import { takeStep } from './standing';

interface Attempt {
  id: Id;
  questions: TalentAssessmentQuestion[];
  /** How many right answers it takes. */
  passNeed: number | null;
}

export interface ExamResult {
  correct: number;
  total: number;
  passed: boolean;
}

const EXAM = 'exam';

/** An attempt at the exam. The platform judges it; what was wrong is corrected and handed in again. */
export function useExam(onPassed: () => void) {
  const [paperId, setPaperId] = useState<Id>();
  const [attempt, setAttempt] = useState<Attempt>();
  const [answers, setAnswers] = useState<Record<string, Letter[]>>({});
  /** After a failed attempt: the right letters of each question that was answered wrongly. */
  const [wrong, setWrong] = useState<Record<string, Letter[]>>();
  const [index, setIndex] = useState(0);
  const [result, setResult] = useState<ExamResult>();
  const [isHandedIn, setHandedIn] = useState(false);
  const { busy, run } = useOneAtATime();
  const isUnmounted = useIsUnmounted();

  const questions = (attempt?.questions ?? []).filter((question) => !wrong || idOf(question) in wrong);
  const chosenFor = (question: TalentAssessmentQuestion) => answers[idOf(question)] ?? [];
  const answered = questions.map((question) => chosenFor(question).length > 0);

  const end = () => {
    setAttempt(undefined);
    setWrong(undefined);
    setAnswers({});
    setIndex(0);
  };

  const start = (paper?: TalentAssessmentPaper) =>
    run(EXAM, async (origin) => {
      if (!paper) return presentAlert('提示', '请选择试卷');
      setResult(undefined);
      const { success, data, message } = await apiService.postTalentAssessmentExamStart(paper.id);
      const asked = readRows(data?.questions);
      if (!success || !data || asked.length === 0)
        return showAlert({ ...origin, actionName: '考试' }, '提示', (!success && message) || '开始考试失败');
      end();
      setAttempt({ id: data.attemptId, questions: asked, passNeed: readNumber(data.paper?.pass_correct_count) });
    });

  const submit = () =>
    run(EXAM, async (origin) => {
      if (!attempt) return;
      if (answered.includes(false)) return presentAlert('提示', '请答完所有题目');
      const given = Object.fromEntries(
        attempt.questions.map((question) => [idOf(question), chosenFor(question).join(',')]),
      );
      setHandedIn(true);
      return takeStep(
        'examPassed',
        {
          of: attempt.id,
          content: given,
          send: async ({ of, content }) => {
            const answer = await apiService.postTalentAssessmentExamSubmit(of, content);
            // Nothing was judged, whatever its words say.
            return answer.success && !answer.data ? { success: false } : answer;
          },
          failureMessage: '交卷失败',
        },
        (handedIn, origin) => {
          setHandedIn(false);
          return showUnlessDone(handedIn, origin) ? undefined : judge(origin, handedIn.data);
        },
        origin,
      );
    });

  const judge = async (origin: DialogOrigin, data?: TalentExamResult): Promise<void> => {
    if (isUnmounted.current) return tellFromAfar(origin, data);
    setResult(data && { correct: data.correctCount, total: data.totalCount, passed: readFlag(data.passed) });
    // Without an answer it is the progress that has told of the pass.
    if (!data || readFlag(data.passed)) {
      end();
      return onPassed();
    }
    const missed = readRows(data.wrongQuestions).map(({ questionId, correctLetters }) => [
      String(questionId),
      normalizeOptLetters(correctLetters),
    ]);
    const known = new Set(attempt?.questions.map(idOf));
    if (missed.some(([id]) => known.has(id as string))) setWrong(Object.fromEntries(missed));
    else end();
    setIndex(0);
    await showAlertAndWait(
      origin,
      '考核结果',
      `未通过：答对 ${data.correctCount}/${data.totalCount} 题（需至少 ${data.passCorrectCount} 题）。下面仅展示错题清单，请根据正确答案手动重新选择后提交。`,
    );
  };

  /** Asks first when there is something to lose. False when people would rather go on. */
  const mayLeave = async () =>
    !answered.includes(true) ||
    // What is on its way arrives, whoever looks on.
    isHandedIn ||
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
    chosenFor,
    choose: (question: TalentAssessmentQuestion, letter: Letter) =>
      setAnswers({
        ...answers,
        [idOf(question)]: toggleLetterSelection(chosenFor(question), letter, readFlag(question.multi_select)),
      }),
    /** Only while what was wrong is corrected. */
    rightFor: (question: TalentAssessmentQuestion) => wrong?.[idOf(question)] ?? [],
    correcting: Boolean(wrong && result && !result.passed),
    result,
    forgetResult: () => setResult(undefined),
    busy,
    start,
    submit,
    mayLeave,
    abandon: () =>
      run(async () => {
        if (!(await mayLeave())) return;
        end();
        setResult(undefined);
      }),
  };
}

/** Whoever has left after handing in has neither the wrong questions nor the contract before them. */
async function tellFromAfar(origin: DialogOrigin, judged?: TalentExamResult): Promise<void> {
  const failed =
    judged &&
    !readFlag(judged.passed) &&
    `未通过：答对 ${judged.correctCount}/${judged.totalCount} 题（需至少 ${judged.passCorrectCount} 题）。可到「达人考核认证」重新考试。`;
  await showAlertAndWait(origin, '考核结果', failed || '恭喜通过考核，请到「达人考核认证」完成签约。');
}

export type Exam = ReturnType<typeof useExam>;
