import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type { TalentAssessmentQuestion } from '../../../api/base/talentAssessment';
import { readFlag, readRows } from '../../../api/core/fields';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert } from '../../../platform/alerts/alert';
import { tell, tellAndWait } from '../../../platform/alerts/ask';
import { tellUndone } from '../../../services/settle/tellUndone';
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
    run(async (pressed) => {
      const { success, data, message } = await apiService.getTalentAssessmentPracticeQuestions();
      const list = readRows(data?.list);
      if (!success || list.length === 0)
        return tell(
          { ...pressed, called: '练习' },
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
    run((pressed) =>
      takeStep(
        'practiceCompleted',
        { of: 'practice', send: () => apiService.postTalentAssessmentPracticeComplete(), failed: '提交失败' },
        async (result, matter) => {
          if (tellUndone(result, matter)) return;
          setQuestions([]);
          onCompleted();
          await tellAndWait(matter, '完成', '已完成练习，可进入「考试」参加正式考核。');
        },
        pressed,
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
    reveal: () => (answer.chosen.length > 0 ? put({ ...answer, revealed: true }) : showAlert('提示', '请先选择答案')),
    back: () => setIndex(index - 1),
    next: () => (isLast ? void finish() : setIndex(index + 1)),
  };
}

export type Practice = ReturnType<typeof usePractice>;
