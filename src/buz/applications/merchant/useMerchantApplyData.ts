import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import { readFlag, readRows, readText } from '../../../api/core/fields';
import { getShopCategories, getShopCategoryQualifications, type ShopCategory } from '../../../api/mall/categories';
import { useVerifiedIdentity } from '../../../domains/money/useVerifiedIdentity';
import { useConsumerAccount } from '../../../hooks/useConsumerAccount';
import { useScreenData } from '../../../hooks/useScreenData';
import { parsePromoterCenter } from '../../../services/talents/promoterCenter';
import { findRegionIds, useServiceRegions } from '../common/serviceRegions';
import { getCategoryById } from './categoryChoice';
import type { LoadedData, RegionAgentStatus } from './checks';
import type { MerchantApplyFormData } from './merchantForm';

const useReferrer = () =>
  useScreenData(
    async () => {
      const { data, ...response } = await apiService.getMyReferrer();
      return { ...response, data: { hasReferrer: readFlag(data?.hasReferrer), nickname: readText(data?.nickname) } };
    },
    { whenEmpty: 'failed', whenRefused: { hasReferrer: false, nickname: '' } },
  );

/**
 * Loads the user's data as a 达人 (a user who recommends shops). Returns undefined for all other users. Also returns
 * undefined if loading fails, so that the user can still apply for a shop.
 */
function useOwnPromoterCenter() {
  const isTalent = readFlag(useConsumerAccount().account?.is_recommender);
  const { data } = useScreenData(isTalent || undefined, () => apiService.getPromoterCenterData(), {
    whenEmpty: 'failed',
  });
  return data && parsePromoterCenter(data);
}

function useRegionAgent(cityId: number | null, districtId: number | null) {
  const isComplete = Boolean(cityId && districtId);
  const regionAgent = useScreenData(
    cityId && districtId ? { cityId, districtId } : undefined,
    async (region) => {
      const { data, ...response } = await apiService.getMerchantApplyRegionHasAgent(region.cityId, region.districtId);
      const has = data?.hasRegionalAgent;
      if (response.success && typeof has === 'boolean') return { ...response, data: has };
      return { ...response, success: false, message: '无法查询代理覆盖情况，请检查网络后重试' };
    },
    { whenEmpty: 'failed' },
  );
  const loadedStatus = regionAgent.data === undefined ? undefined : regionAgent.data ? 'yes' : 'no';
  const status: RegionAgentStatus = isComplete ? (loadedStatus ?? (regionAgent.failure ? 'error' : 'loading')) : 'idle';
  return { ...regionAgent, status };
}

/** Removes the data if it isn't a list, so that the response counts as failed. */
async function omitInvalidRows<T extends object>(request: Promise<ApiResult<T[]>>): Promise<ApiResult<T[]>> {
  const { data, ...response } = await request;
  return { ...response, data: Array.isArray(data) ? readRows(data) : undefined };
}

/** Converts the ids to numbers, because the server may send them as text. */
const parseCategoryIds = (categories: ShopCategory[]): ShopCategory[] =>
  readRows(categories).map(({ id, pid, children, ...category }) => ({
    ...category,
    id: Number(id),
    pid: Number(pid),
    children: parseCategoryIds(children ?? []),
  }));

async function loadCategories() {
  const { data, ...response } = await omitInvalidRows(getShopCategories());
  return { ...response, data: data && parseCategoryIds(data) };
}

/**
 * Loads everything that the form needs from the server, such as the regions, the categories and the required licences.
 */
export function useMerchantApplyData(form: MerchantApplyFormData) {
  const { ids } = form.shopCategories;
  const holder = useVerifiedIdentity();
  const regions = useServiceRegions();
  // An old draft may contain only the names of the region: find its ids by the names.
  const regionIdsByName = findRegionIds(regions.data, form.shopCity, form.shopDistrict);
  const cityId = form.shopCityId ?? regionIdsByName.cityId;
  const districtId = form.shopDistrictId ?? regionIdsByName.districtId;
  const regionAgent = useRegionAgent(cityId, districtId);
  const referrer = useReferrer();
  const promoterCenter = useOwnPromoterCenter();
  const categories = useScreenData(() => loadCategories(), { loadWhenSignedOut: true });
  const qualifications = useScreenData(
    ids,
    (categoryIds) => omitInvalidRows(getShopCategoryQualifications(categoryIds)),
    {
      loadWhenSignedOut: true,
      whenEmpty: 'failed',
      whenRefused: [],
    },
  );
  const isCatering =
    categories.data && ids.some((id) => getCategoryById(categories.data, id)?.cate_name.includes('餐饮'));

  const loadedData: LoadedData = {
    cityId,
    districtId,
    regionAgentStatus: regionAgent.status,
    hasReferrer: referrer.data?.hasReferrer,
    holder: holder.data,
    isCatering,
    qualifications: qualifications.data,
  };
  return {
    ...loadedData,
    promoterCenter,
    queries: { regions, regionAgent, referrer, categories, qualifications, holder },
  };
}

export type MerchantApplyData = ReturnType<typeof useMerchantApplyData>;
