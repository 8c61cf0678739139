import { apiService } from '../../../api/ApiService';
import type { TalentAssessmentProgress } from '../../../api/base/talentAssessment';
import { defaultIfNotFound, meansNotFound, type ApiResult } from '../../../api/core/ApiResult';
import { readFlag } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import type { ExactlyOnceAction, ShowResult } from '../../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../../services/exactlyOnce/sendExactlyOnce';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { parsePromoterCenter } from '../../../services/talents/promoterCenter';
import { store } from '../../../store/store';

export type Step = keyof TalentAssessmentProgress;

export interface Standing {
  practiceCompleted: boolean;
  examPassed: boolean;
  contractSigned: boolean;
  /** Has signed, and the platform has taken them up. */
  certified: boolean;
}

const BEGINNER: Standing = { practiceCompleted: false, examPassed: false, contractSigned: false, certified: false };
const CERTIFIED: Standing = { practiceCompleted: true, examPassed: true, contractSigned: true, certified: true };

/** How far the user is. The platform may refuse to tell of somebody who has yet to begin. */
export const useStanding = () => useScreenData(loadStanding, { whenEmpty: 'failed', whenRefused: BEGINNER });

/** It is known as a whole or not at all: nobody certified is to be taken for a beginner. */
async function loadStanding(): Promise<ApiResult<Standing>> {
  const account = store.getState().user.consumerAccount ?? (await refreshConsumerAccount()).data;
  const [progress, centre] = await Promise.all([
    apiService.getTalentAssessmentProgress(),
    // The platform keeps no centre for those who are no talents yet.
    account && !readFlag(account.is_recommender)
      ? undefined
      : apiService.getPromoterCenterData().then((answer) => defaultIfNotFound(answer, {})),
  ]);
  const { certified } = parsePromoterCenter(centre?.data ?? {});
  if (certified && meansNotFound(progress)) return { success: true, data: CERTIFIED };
  if (!progress.success) return { ...progress, data: undefined };
  if (centre && !centre.success) return { ...centre, data: undefined };
  return {
    success: true,
    data: {
      practiceCompleted: readFlag(progress.data?.practiceCompleted),
      examPassed: readFlag(progress.data?.examPassed),
      contractSigned: readFlag(progress.data?.contractSigned),
      certified,
    },
  };
}

type Sending<T, Of, Content> = Pick<ExactlyOnceAction<T, Of, Content>, 'of' | 'content' | 'send' | 'failureMessage'>;

const CALLED: Record<Step, string> = {
  practiceCompleted: '达人练习',
  examPassed: '达人考试',
  contractSigned: '达人签约',
};

/** Sends what leads to a step. When the answer is lost, the progress tells whether the step was reached. */
export const takeStep = <T, Of, Content>(
  step: Step,
  sending: Sending<T, Of, Content>,
  showResult: ShowResult<T>,
  origin: DialogOrigin,
): Promise<void> =>
  sendExactlyOnce(
    {
      ...sending,
      kind: 'talent assessment',
      clue: step,
      called: CALLED[step],
      whereToCheck: '达人考核认证',
      followUp: 'version',
      loadServerState: async ({ clue }) => {
        const { data, ...reply } = defaultIfNotFound(await apiService.getTalentAssessmentProgress(), undefined);
        return { ...reply, data: readFlag(data?.[clue]) };
      },
    },
    showResult,
    origin,
  );
