/*
 * Runs a practice round held in component state: the list of questions, the current position and
 * one answer per question id. `start` replaces all three with a new list from the server. `choose`
 * and `reveal` then change the answer of the current question, while `back` and `next` move the
 * position. On the last question, `next` reports the practice as completed instead, and a
 * successful report clears the list and calls `onCompleted`. Starting and completing go through
 * the same `run`, so they share one `busy` state.
 */
import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type { TalentAssessmentQuestion } from '../../../api/base/talentAssessment';
import { readFlag, readRows } from '../../../api/core/fields';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { presentAlert } from '../../../platform/alerts/alert';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { sendAssessmentStep } from './assessmentProgress';
import { getQuestionId, toggleLetterSelection, type OptionLetter } from './questions';

interface Answer {
  chosen: OptionLetter[];
  /** Whether the correct answer is shown. The user can't change the answer any more. */
  revealed: boolean;
}

/**
 * Used for a question without an entry in `answers`. An entry is created when the first letter is
 * chosen, as `reveal` with nothing chosen shows an alert instead of storing anything.
 */
const NO_ANSWER: Answer = { chosen: [], revealed: false };

/** Practice for the exam. The phone checks each answer at once, without the server. */
export function usePractice({ onStart, onCompleted }: { onStart: () => void; onCompleted: () => void }) {
  const [questions, setQuestions] = useState<TalentAssessmentQuestion[]>([]);
  const [index, setIndex] = useState(0);
  const [answers, setAnswers] = useState<Record<string, Answer>>({});
  const { busy, run } = useOneAtATime();
  const question = questions[index];
  const answer = (question && answers[getQuestionId(question)]) ?? NO_ANSWER;
  // With 5 questions this is true at index 4. Before a round is loaded, index 0 is compared with
  // -1, so it is false.
  const isLast = index === questions.length - 1;

  // A failed or empty answer returns before any state changes, so a round that is already loaded
  // stays as it was. The server's message is shown after a failure; a successful but empty list
  // gets the fixed text.
  const start = () =>
    run(async (origin) => {
      const { success, data, message } = await apiService.getTalentAssessmentPracticeQuestions();
      const list = readRows(data?.list);
      if (!success || list.length === 0)
        return showAlert(
          { ...origin, actionName: '练习' },
          '提示',
          (!success && message) || '暂无练习题，请稍后再试或联系管理员录入试题',
        );
      onStart();
      setQuestions(list);
      setIndex(0);
      setAnswers({});
    });

  const updateAnswer = (next: Answer) => question && setAnswers({ ...answers, [getQuestionId(question)]: next });

  const completePractice = () =>
    run((origin) =>
      sendAssessmentStep(
        'practiceCompleted',
        {
          target: 'practice',
          send: () => apiService.postTalentAssessmentPracticeComplete(),
          failureMessage: '提交失败',
        },
        async (result, origin) => {
          // Returning here keeps the questions, answers and position, so the user is still on the
          // last question and can press `next` again.
          if (showReasonIfNotDone(result, origin)) return;
          setQuestions([]);
          onCompleted();
          await showAlertAndWait(origin, '完成', '已完成练习，可进入「考试」参加正式考核。');
        },
        origin,
      ),
    );

  return {
    questions,
    index,
    question,
    answer,
    isLast,
    busy,
    answered: questions.map((each) => answers[getQuestionId(each)]?.revealed === true),
    start,
    choose: (letter: OptionLetter) =>
      updateAnswer({
        ...answer,
        chosen: toggleLetterSelection(answer.chosen, letter, readFlag(question?.multi_select)),
      }),
    reveal: () =>
      answer.chosen.length > 0 ? updateAnswer({ ...answer, revealed: true }) : presentAlert('提示', '请先选择答案'),
    back: () => setIndex(index - 1),
    next: () => (isLast ? void completePractice() : setIndex(index + 1)),
  };
}

export type Practice = ReturnType<typeof usePractice>;
