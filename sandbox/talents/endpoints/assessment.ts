import type { TalentAssessmentProgress, TalentExamResult } from '../../../src/api/base/talentAssessment';
import type { Person } from '../../core/people';
import { signedIn, type Platform } from '../../core/Platform';
import { done, ok, refuse } from '../../core/replies';
import { AGREEMENT_HTML, AGREEMENT_TEXT, papers, questions } from '../exam';

const PATH = '/api/public/talent-assessment';

interface Attempt {
  person: Person;
  paper: (typeof papers)[number];
  questions: typeof questions;
}

/** Learning what a talent has to know, passing the exam, and signing. */
export function talentAssessment(platform: Platform): void {
  const attempts = new Map<number, Attempt>();
  let version = 3;
  let asText = false;
  const progressOf = (person: Person): TalentAssessmentProgress =>
    (person.assessment ??= { practiceCompleted: false, examPassed: false, contractSigned: false });

  platform.on<'getTalentAssessmentProgress'>(
    `GET ${PATH}/progress`,
    signedIn(({ person }) => ok(progressOf(person))),
  );

  platform.on<'getTalentAssessmentPracticeQuestions'>(
    `GET ${PATH}/practice-questions`,
    signedIn(() =>
      ok({ list: questions.map(({ letters: _letters, ...question }) => question), total: questions.length }),
    ),
  );

  platform.on<'postTalentAssessmentPracticeComplete'>(
    `POST ${PATH}/practice-complete`,
    signedIn(({ person }) => {
      progressOf(person).practiceCompleted = true;
      return done('练习已完成');
    }),
  );

  platform.on<'getTalentAssessmentPapers'>(
    `GET ${PATH}/papers`,
    signedIn(() => ok({ list: papers, total: papers.length })),
  );

  platform.on<'postTalentAssessmentExamStart'>(
    `POST ${PATH}/exam/start`,
    signedIn(({ person, body }) => {
      const paper = papers.find(({ id }) => String(id) === String(body.paper_id));
      if (!paper) return refuse('试卷不存在');
      const attemptId = 8101 + attempts.size;
      const asked = questions.slice(0, paper.question_count);
      attempts.set(attemptId, { person, paper, questions: asked });
      // In the exam nobody is told the right letters.
      return ok({
        attemptId,
        paper,
        questions: asked.map(({ letters: _letters, correct_letters: _correct, ...question }) => question),
      });
    }),
  );

  platform.on<'postTalentAssessmentExamSubmit'>(
    `POST ${PATH}/exam/submit`,
    signedIn(({ person, body }) => {
      const attempt = attempts.get(Number(body.attempt_id));
      if (attempt?.person !== person) return refuse('考试不存在，请重新开始');
      const outcome = judge(attempt, (body.answers ?? {}) as Record<string, string>);
      if (outcome.passed) progressOf(person).examPassed = true;
      return done(outcome.passed ? '恭喜通过考核' : '未通过考核，请根据提示修改后再次提交', outcome);
    }),
  );

  platform.on<'getTalentAssessmentAgreement'>(
    `GET ${PATH}/agreement`,
    signedIn(() => ok({ content: asText ? AGREEMENT_TEXT : AGREEMENT_HTML, version: `2026.${version}` })),
  );

  platform.on<'postTalentAssessmentContractSign'>(
    `POST ${PATH}/contract/sign`,
    signedIn(({ person, body }) => {
      if (!progressOf(person).examPassed) return refuse('请先通过达人考核');
      if (body.agreement_version !== `2026.${version}`) return refuse('协议已更新，请重新阅读后签约');
      if (!body.signature_image) return refuse('请先手写签名');
      progressOf(person).contractSigned = true;
      return done('签约成功');
    }),
  );

  platform.event('达人', '合作协议出了新版本', () => (version += 1));
  platform.event('达人', '合作协议换成纯文本或网页', () => (asText = !asText));
}

function judge({ paper, questions: asked }: Attempt, answers: Record<string, string>): TalentExamResult {
  const wrong = asked.filter(({ id, letters }) => (answers[id] ?? '').toLowerCase() !== letters.join(','));
  const correctCount = asked.length - wrong.length;
  return {
    correctCount,
    totalCount: asked.length,
    passed: correctCount >= paper.pass_correct_count,
    passCorrectCount: paper.pass_correct_count,
    wrongQuestions: wrong.map(({ id, letters }) => ({ questionId: id, correctLetters: letters })),
  };
}
