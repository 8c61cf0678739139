/*
 * Builds the requests for talent tasks, their claims, statistics and tutorial videos from a
 * `request` function that the caller passes in. Nothing is stored between calls. A claim is made
 * with a task's id, but its installment plans are loaded with the claim's own id.
 */
import { toPageParams, type Id, type Numeric, type PageOptions } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/**
 * Both fields may arrive as text, so convert them before adding: "5" + 1 gives "51".
 */
export interface TalentStats {
  talent_count: Numeric;
  total_commission: Numeric;
}

export interface TalentTutorialVideo {
  id: Id;
  title: string;
  cover_image?: string;
  video_url: string;
}

interface TaskQuery extends PageOptions {
  city_id?: number;
  area_id?: number;
  promote_target?: string;
}

const TASKS = '/api/public/talent-square-tasks';

export const talentSquareApi = (request: Request) => ({
  // Separates the filters from the paging fields, because `toPageParams` returns nothing but
  // `page` and `page_size`. For example, `{ city_id: 3, page: 2 }` sends city 3, page 2 and the
  // default size of 20.
  getTalentSquareTasks: ({ city_id, area_id, promote_target, ...page }: TaskQuery = {}) =>
    request(TASKS, { method: 'GET', params: { city_id, area_id, promote_target, ...toPageParams(page) } }),

  getTalentSquareTaskDetail: (taskId: Id) => request(`${TASKS}/detail`, { method: 'GET', params: { taskId } }),

  claimTalentSquareTask: ({ taskId, openId, mobile }: { taskId: Id; openId: string; mobile: string }) =>
    request(`${TASKS}/claim`, { method: 'POST', data: { taskId, openId, mobile } }),

  getTalentSquareTaskClaimStatus: (taskId: Id) =>
    request(`${TASKS}/claim-status`, { method: 'GET', params: { taskId } }),

  getTalentSquareTaskMyClaims: (page?: PageOptions) =>
    request(`${TASKS}/my-claims`, { method: 'GET', params: toPageParams(page) }),

  getTalentSquareTaskClaimInstallmentPlans: (claimId: Id) =>
    request(`${TASKS}/claim/${pathSegment(claimId)}/installment-plans`, { method: 'GET' }),

  // Sends a city only if its id is positive: 12 stays 12, while 0, -1 and null become undefined,
  // which means no city filter.
  getTalentStats: (cityId?: number | null) =>
    request<TalentStats>('/api/public/talent-stats', {
      method: 'GET',
      params: { city_id: cityId && cityId > 0 ? cityId : undefined },
    }),

  getTalentTutorialVideos: () =>
    request<TalentTutorialVideo[]>('/api/public/talent-tutorial-videos', { method: 'GET', defaultData: [] }),
});
