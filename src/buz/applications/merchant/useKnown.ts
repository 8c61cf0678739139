import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import { readRows, readText } from '../../../api/core/fields';
import { getShopCategories, getShopCategoryQualifications, type ShopCategory } from '../../../api/mall/categories';
import { useHolder } from '../../../domains/money/useHolder';
import { useScreenData } from '../../../hooks/useScreenData';
import { regionIds, useOpenRegions } from '../common/openRegions';
import { getCategoryById } from './categoryChoice';
import type { Known, RegionAgentStatus } from './checks';
import type { MerchantApplyFormData } from './merchantForm';

/** Who has brought the applicant, and whether they are a talent themselves. */
export interface TalentStanding {
  hasReferrer: boolean;
  nickname: string;
  isCertifiedPromoter: boolean;
  ownInviteCode: string;
}

const useTalentStanding = () =>
  useScreenData<TalentStanding>(async () => {
    const [referrer, account] = await Promise.all([apiService.getMyReferrer(), apiService.getConsumerAccount()]);
    const centre = account.data?.is_recommender ? await apiService.getPromoterCenterData() : undefined;
    const failed = [referrer, account, centre].find((answer) => answer && !answer.success);
    if (failed) return { success: false, message: failed.message };
    return {
      success: true,
      data: {
        hasReferrer: referrer.data?.hasReferrer === true,
        nickname: readText(referrer.data?.nickname),
        isCertifiedPromoter: centre?.data?.promoterType === 'certified',
        ownInviteCode: readText(centre?.data?.inviteCode),
      },
    };
  });

function useRegionAgent(cityId: number | null, districtId: number | null) {
  const isComplete = Boolean(cityId && districtId);
  const answer = useScreenData(cityId && districtId ? { cityId, districtId } : undefined, async (region) => {
    const { data, ...reply } = await apiService.getMerchantApplyRegionHasAgent(region.cityId, region.districtId);
    const has = data?.hasRegionalAgent;
    if (reply.success && typeof has === 'boolean') return { ...reply, data: has };
    return { ...reply, success: false, message: '无法查询代理覆盖情况，请检查网络后重试' };
  });
  const known = answer.data === undefined ? undefined : answer.data ? 'yes' : 'no';
  const status: RegionAgentStatus = isComplete ? (known ?? (answer.failure ? 'error' : 'loading')) : 'idle';
  return { ...answer, status };
}

/** An answer without a list says nothing. */
async function rowsOf<T extends object>(answer: Promise<ApiResult<T[]>>): Promise<ApiResult<T[]>> {
  const { data, ...reply } = await answer;
  return { ...reply, data: Array.isArray(data) ? readRows(data) : undefined };
}

/** Their numbers may come as text. */
const numbered = (categories: ShopCategory[]): ShopCategory[] =>
  readRows(categories).map(({ id, pid, children, ...category }) => ({
    ...category,
    id: Number(id),
    pid: Number(pid),
    children: numbered(children ?? []),
  }));

async function readCategories() {
  const { data, ...answer } = await rowsOf(getShopCategories());
  return { ...answer, data: data && numbered(data) };
}

/** What the platform knows about this application, and what the form asks for because of it. */
export function useKnown(form: MerchantApplyFormData) {
  const { ids } = form.shopCategories;
  const holder = useHolder();
  const regions = useOpenRegions();
  // Drafts that were stored before the regions had come know only their names.
  const named = regionIds(regions.data, form.shopCity, form.shopDistrict);
  const cityId = form.shopCityId ?? named.cityId;
  const districtId = form.shopDistrictId ?? named.districtId;
  const regionAgent = useRegionAgent(cityId, districtId);
  const standing = useTalentStanding();
  const categories = useScreenData(() => readCategories(), { guests: true });
  const qualifications = useScreenData(ids, (wanted) => rowsOf(getShopCategoryQualifications(wanted)), {
    guests: true,
  });
  const isCatering =
    categories.data && ids.some((id) => getCategoryById(categories.data, id)?.cate_name.includes('餐饮'));

  const known: Known = {
    cityId,
    districtId,
    regionAgentStatus: regionAgent.status,
    hasReferrer: standing.data?.hasReferrer,
    holder: holder.data,
    isCatering,
    qualifications: qualifications.data,
  };
  return { ...known, answers: { regions, regionAgent, standing, categories, qualifications, holder } };
}

export type KnownFacts = ReturnType<typeof useKnown>;
