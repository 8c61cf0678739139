import type { Rows } from '../core/ApiResult';
import type { Flag, Id } from '../core/fields';
import type { Request } from '../core/request';

/** The steps that a user has to complete to become a 达人, who earns money by recommending shops. */
export interface TalentAssessmentProgress {
  practiceCompleted: Flag;
  examPassed: Flag;
  contractSigned: Flag;
}

/** The correct answers of a question, as "a,c" or as a list. */
type Letters = string | string[];

export interface TalentAssessmentQuestion {
  id: Id;
  title: string;
  multi_select?: Flag;
  option_a?: string;
  option_b?: string;
  option_c?: string;
  option_d?: string;
  /** Only set for practice questions, not in an exam. */
  correct_letters?: Letters;
}

export interface TalentAssessmentPaper {
  id: Id;
  name: string;
  question_count: number;
  pass_correct_count: number;
}

export interface TalentExamAttempt {
  attemptId: Id;
  questions: TalentAssessmentQuestion[];
  paper?: Partial<TalentAssessmentPaper>;
}

export interface TalentExamResult {
  correctCount: number;
  totalCount: number;
  passed: Flag;
  passCorrectCount: number;
  wrongQuestions?: { questionId: Id; correctLetters: Letters }[];
}

/** The contract that a new 达人 has to sign. */
export interface TalentAssessmentAgreement {
  /** As HTML or as plain text. */
  content?: string | null;
  version?: string | null;
}

const ASSESSMENT = '/api/public/talent-assessment';

export const talentAssessmentApi = (request: Request) => ({
  getTalentAssessmentProgress: () => request<TalentAssessmentProgress>(`${ASSESSMENT}/progress`, { method: 'GET' }),

  getTalentAssessmentPracticeQuestions: () =>
    request<Rows<TalentAssessmentQuestion>>(`${ASSESSMENT}/practice-questions`, {
      method: 'GET',
      defaultData: { list: [] },
    }),

  postTalentAssessmentPracticeComplete: () => request(`${ASSESSMENT}/practice-complete`, { method: 'POST', data: {} }),

  getTalentAssessmentPapers: () =>
    request<Rows<TalentAssessmentPaper>>(`${ASSESSMENT}/papers`, { method: 'GET', defaultData: { list: [] } }),

  postTalentAssessmentExamStart: (paper_id: Id) =>
    request<TalentExamAttempt>(`${ASSESSMENT}/exam/start`, { method: 'POST', data: { paper_id } }),

  /** `answers` contains the selected letters for each question id, sorted and separated by commas, such as "a,c". */
  postTalentAssessmentExamSubmit: (attempt_id: Id, answers: Record<string, string>) =>
    request<TalentExamResult>(`${ASSESSMENT}/exam/submit`, { method: 'POST', data: { attempt_id, answers } }),

  getTalentAssessmentAgreement: () => request<TalentAssessmentAgreement>(`${ASSESSMENT}/agreement`, { method: 'GET' }),

  postTalentAssessmentContractSign: (signature: { agreement_version: string; signature_image: string }) =>
    request(`${ASSESSMENT}/contract/sign`, { method: 'POST', data: signature }),
});
