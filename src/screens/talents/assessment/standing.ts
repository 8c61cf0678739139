import { apiService } from '../../../api/ApiService';
import type { TalentAssessmentProgress } from '../../../api/base/talentAssessment';
import type { ApiResult } from '../../../api/core/ApiResult';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { settle, type Settled } from '../../../services/settle/settle';
import { readPromoterCenter } from '../../../services/talents/promoterCenter';
import { store } from '../../../store/store';

export type Step = keyof TalentAssessmentProgress;

export interface Standing extends TalentAssessmentProgress {
  /** Has signed, and the platform has taken them up. */
  certified: boolean;
}

/** How far the user is. It is known as a whole or not at all: nobody certified is to be taken for a beginner. */
export async function loadStanding(): Promise<ApiResult<Standing>> {
  const account = store.getState().user.consumerAccount ?? (await refreshConsumerAccount()).data;
  const [progress, centre] = await Promise.all([
    apiService.getTalentAssessmentProgress(),
    // The platform keeps no centre for those who are no talents yet.
    account && !account.is_recommender ? undefined : apiService.getPromoterCenterData(),
  ]);
  if (!progress.success || !progress.data) return { ...progress, data: undefined };
  if (centre && !centre.success) return { ...centre, data: undefined };
  return {
    success: true,
    data: {
      practiceCompleted: progress.data.practiceCompleted === true,
      examPassed: progress.data.examPassed === true,
      contractSigned: progress.data.contractSigned === true,
      certified: readPromoterCenter(centre?.data ?? {}).certified,
    },
  };
}

/** Sends what leads to a step. When the answer is lost, the progress tells whether the step was reached. */
export const takeStep = <T>(step: Step, what: string, send: () => Promise<ApiResult<T>>): Promise<Settled<T>> =>
  settle({
    what,
    where: '达人考核认证',
    trace: async () => {
      const { data, ...reply } = await apiService.getTalentAssessmentProgress();
      return { ...reply, data: data?.[step] || undefined };
    },
    send,
  });
