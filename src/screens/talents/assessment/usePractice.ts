import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type { TalentAssessmentQuestion } from '../../../api/base/talentAssessment';
import { readFlag, readRows } from '../../../api/core/fields';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { presentAlert } from '../../../platform/alerts/alert';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { showUnlessDone } from '../../../services/exactlyOnce/showUnlessDone';
import { idOf, toggleLetterSelection, type Letter } from './questions';
import { takeStep } from './standing';

interface Answer {
  chosen: Letter[];
  /** It was handed in, and can't be changed any more. */
  revealed: boolean;
}

const UNANSWERED: Answer = { chosen: [], revealed: false };

/** A practice: one question after another, each judged at once on the phone. */
export function usePractice({ onStart, onCompleted }: { onStart: () => void; onCompleted: () => void }) {
  const [questions, setQuestions] = useState<TalentAssessmentQuestion[]>([]);
  const [index, setIndex] = useState(0);
  const [answers, setAnswers] = useState<Record<string, Answer>>({});
  const { busy, run } = useOneAtATime();
  const question = questions[index];
  const answer = (question && answers[idOf(question)]) ?? UNANSWERED;
  const isLast = index === questions.length - 1;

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

  const put = (next: Answer) => question && setAnswers({ ...answers, [idOf(question)]: next });

  const finish = () =>
    run((origin) =>
      takeStep(
        'practiceCompleted',
        { of: 'practice', send: () => apiService.postTalentAssessmentPracticeComplete(), failureMessage: '提交失败' },
        async (result, origin) => {
          if (showUnlessDone(result, origin)) return;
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
    answered: questions.map((each) => answers[idOf(each)]?.revealed === true),
    start,
    choose: (letter: Letter) =>
      put({ ...answer, chosen: toggleLetterSelection(answer.chosen, letter, readFlag(question?.multi_select)) }),
    reveal: () =>
      answer.chosen.length > 0 ? put({ ...answer, revealed: true }) : presentAlert('提示', '请先选择答案'),
    back: () => setIndex(index - 1),
    next: () => (isLast ? void finish() : setIndex(index + 1)),
  };
}

export type Practice = ReturnType<typeof usePractice>;
