/*
 * Leads a user through practice, exam and contract, and stores the progress on the user. Starting
 * an exam creates an attempt, which a later submission names by its id and which is graded against
 * the questions stored in it. Passing opens the way to signing, which also needs the current
 * version of the agreement. Two events change the version and the format of the agreement while
 * the server runs.
 */
import type { TalentAssessmentProgress, TalentExamResult } from '../../../src/api/base/talentAssessment';
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok, okWithMessage, refuse } from '../../core/replies';
import type { User } from '../../core/users';
import { AGREEMENT_HTML, AGREEMENT_TEXT, examPapers, examQuestions } from '../exam';

const PATH = '/api/public/talent-assessment';

interface Attempt {
  /**
   * Compared by identity when answers arrive, so that one user can't submit another's attempt.
   */
  user: User;
  paper: (typeof examPapers)[number];
  questions: typeof examQuestions;
}

/**
 * Adds the endpoints for the steps to become a certified 达人 (a user who recommends shops): practice, exam and contract.
 */
export function addAssessmentEndpoints(server: LocalServer): void {
  // Attempts stay here after submission, so the same one can be corrected and sent again.
  const attempts = new Map<number, Attempt>();
  let version = 3;
  let asText = false;
  // Creates the progress on first use and returns the stored object itself, so the handlers can
  // set its fields directly.
  const progressOf = (user: User): TalentAssessmentProgress =>
    (user.assessment ??= { practiceCompleted: false, examPassed: false, contractSigned: false });

  server.addEndpoint<'getTalentAssessmentProgress'>(
    `GET ${PATH}/progress`,
    requireSignIn(({ user }) => ok(progressOf(user))),
  );

  server.addEndpoint<'getTalentAssessmentPracticeQuestions'>(
    `GET ${PATH}/practice-questions`,
    requireSignIn(() =>
      ok({ list: examQuestions.map(({ letters: _letters, ...question }) => question), total: examQuestions.length }),
    ),
  );

  server.addEndpoint<'postTalentAssessmentPracticeComplete'>(
    `POST ${PATH}/practice-complete`,
    requireSignIn(({ user }) => {
      progressOf(user).practiceCompleted = true;
      return okWithMessage('练习已完成');
    }),
  );

  server.addEndpoint<'getTalentAssessmentPapers'>(
    `GET ${PATH}/papers`,
    requireSignIn(() => ok({ list: examPapers, total: examPapers.length })),
  );

  server.addEndpoint<'postTalentAssessmentExamStart'>(
    `POST ${PATH}/exam/start`,
    requireSignIn(({ user, body }) => {
      // Compared as text, so the app may send the id as a number or a string.
      const paper = examPapers.find(({ id }) => String(id) === String(body.paper_id));
      if (!paper) return refuse('试卷不存在');
      // Counts up from 8101; the ids stay unique because no attempt is removed.
      const attemptId = 8101 + attempts.size;
      const attemptQuestions = examQuestions.slice(0, paper.question_count);
      // Stores the questions with their answers, which grading needs; only the reply leaves them
      // out.
      attempts.set(attemptId, { user, paper, questions: attemptQuestions });
      // The questions of an exam must not contain the correct answers.
      return ok({
        attemptId,
        paper,
        questions: attemptQuestions.map(({ letters: _letters, correct_letters: _correct, ...question }) => question),
      });
    }),
  );

  server.addEndpoint<'postTalentAssessmentExamSubmit'>(
    `POST ${PATH}/exam/submit`,
    requireSignIn(({ user, body }) => {
      const attempt = attempts.get(Number(body.attempt_id));
      // An unknown id gives undefined, which differs from the user too, so this check covers both
      // cases.
      if (attempt?.user !== user) return refuse('考试不存在，请重新开始');
      const outcome = gradeExam(attempt, (body.answers ?? {}) as Record<string, string>);
      // Only ever set to true: failing a later attempt doesn't undo a pass.
      if (outcome.passed) progressOf(user).examPassed = true;
      return okWithMessage(outcome.passed ? '恭喜通过考核' : '未通过考核，请根据提示修改后再次提交', outcome);
    }),
  );

  server.addEndpoint<'getTalentAssessmentAgreement'>(
    `GET ${PATH}/agreement`,
    requireSignIn(() => ok({ content: asText ? AGREEMENT_TEXT : AGREEMENT_HTML, version: `2026.${version}` })),
  );

  server.addEndpoint<'postTalentAssessmentContractSign'>(
    `POST ${PATH}/contract/sign`,
    requireSignIn(({ user, body }) => {
      if (!progressOf(user).examPassed) return refuse('请先通过达人考核');
      // After the event for a new version, "2026.3" is refused once "2026.4" applies, until the
      // app has loaded the agreement again.
      if (body.agreement_version !== `2026.${version}`) return refuse('协议已更新，请重新阅读后签约');
      if (!body.signature_image) return refuse('请先手写签名');
      progressOf(user).contractSigned = true;
      return okWithMessage('签约成功');
    }),
  );

  server.addEvent('达人', '合作协议出了新版本', () => (version += 1));
  server.addEvent('达人', '合作协议换成纯文本或网页', () => (asText = !asText));
}

function gradeExam({ paper, questions: attemptQuestions }: Attempt, answers: Record<string, string>): TalentExamResult {
  // The order matters: for the letters a and c, the answer "A,C" is right and "C,A" is wrong. A
  // missing answer is compared as empty text.
  const wrong = attemptQuestions.filter(({ id, letters }) => (answers[id] ?? '').toLowerCase() !== letters.join(','));
  const correctCount = attemptQuestions.length - wrong.length;
  return {
    correctCount,
    totalCount: attemptQuestions.length,
    passed: correctCount >= paper.pass_correct_count,
    passCorrectCount: paper.pass_correct_count,
    wrongQuestions: wrong.map(({ id, letters }) => ({ questionId: id, correctLetters: letters })),
  };
}
