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

export type AssessmentStep = keyof TalentAssessmentProgress;

export interface AssessmentProgress {
  practiceCompleted: boolean;
  examPassed: boolean;
  contractSigned: boolean;
  /** Whether the user has signed the contract and the server has confirmed the certification. */
  certified: boolean;
}

const NOT_STARTED: AssessmentProgress = {
  practiceCompleted: false,
  examPassed: false,
  contractSigned: false,
  certified: false,
};
const ALL_COMPLETED: AssessmentProgress = {
  practiceCompleted: true,
  examPassed: true,
  contractSigned: true,
  certified: true,
};

/**
 * Loads which steps of the certification the user has completed. The server may refuse the request if the user hasn't
 * started yet.
 */
export const useAssessmentProgress = () =>
  useScreenData(loadAssessmentProgress, { whenEmpty: 'failed', whenRefused: NOT_STARTED });

/**
 * Returns the complete progress or an error. If only one of the two requests succeeded, a certified talent could look
 * like a beginner.
 */
async function loadAssessmentProgress(): Promise<ApiResult<AssessmentProgress>> {
  const account = store.getState().user.consumerAccount ?? (await refreshConsumerAccount()).data;
  const [progress, centre] = await Promise.all([
    apiService.getTalentAssessmentProgress(),
    // Users who aren't talents have no talent centre on the server, so don't request it for them.
    account && !readFlag(account.is_recommender)
      ? undefined
      : apiService.getPromoterCenterData().then((response) => defaultIfNotFound(response, {})),
  ]);
  const { certified } = parsePromoterCenter(centre?.data ?? {});
  if (certified && meansNotFound(progress)) return { success: true, data: ALL_COMPLETED };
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

type StepRequest<T, Target, Content> = Pick<
  ExactlyOnceAction<T, Target, Content>,
  'target' | 'content' | 'send' | 'failureMessage'
>;

const STEP_LABELS: Record<AssessmentStep, string> = {
  practiceCompleted: '达人练习',
  examPassed: '达人考试',
  contractSigned: '达人签约',
};

/**
 * Sends the request that completes a step. If no response arrives, the progress on the server shows whether the step
 * was completed.
 */
export const sendAssessmentStep = <T, Target, Content>(
  step: AssessmentStep,
  sending: StepRequest<T, Target, Content>,
  showResult: ShowResult<T>,
  origin: DialogOrigin,
): Promise<void> =>
  sendExactlyOnce(
    {
      ...sending,
      kind: 'talent assessment',
      lookupData: step,
      actionName: STEP_LABELS[step],
      whereToCheck: '达人考核认证',
      followUp: 'version',
      loadServerState: async ({ lookupData }) => {
        const { data, ...response } = defaultIfNotFound(await apiService.getTalentAssessmentProgress(), undefined);
        return { ...response, data: readFlag(data?.[lookupData]) };
      },
    },
    showResult,
    origin,
  );
