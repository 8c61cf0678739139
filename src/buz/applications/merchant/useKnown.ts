/*
 * Gathers the server's answers that shape a merchant application and reduces them to plain facts.
 * Each small hook loads one answer and turns unclear replies into a failure or into no data, so
 * that "unknown" stays distinct from "no". `useKnown` combines them with the form's region and
 * categories. It returns the facts together with the raw `answers`, which still carry the state of
 * each request.
 */
import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import { readFlag, readRows, readText } from '../../../api/core/fields';
import { getShopCategories, getShopCategoryQualifications, type ShopCategory } from '../../../api/mall/categories';
import { useHolder } from '../../../domains/money/useHolder';
import { useConsumerAccount } from '../../../hooks/useConsumerAccount';
import { useScreenData } from '../../../hooks/useScreenData';
import { parsePromoterCenter } from '../../../services/talents/promoterCenter';
import { regionIds, useOpenRegions } from '../common/openRegions';
import { getCategoryById } from './categoryChoice';
import type { Known, RegionAgentStatus } from './checks';
import type { MerchantApplyFormData } from './merchantForm';

/**
 * A refusal is read as having no referrer, while an empty reply counts as a failure.
 */
const useReferrer = () =>
  useScreenData(
    async () => {
      const { data, ...answer } = await apiService.getMyReferrer();
      return { ...answer, data: { hasReferrer: readFlag(data?.hasReferrer), nickname: readText(data?.nickname) } };
    },
    { whenEmpty: 'failed', whenRefused: { hasReferrer: false, nickname: '' } },
  );

/** The applicant as a talent. While nobody can tell they count as none: no application waits for it. */
function useOwnCentre() {
  // Passes undefined instead of false for someone who is not a talent, the same sign that
  // `useRegionAgent` gives when it has nothing to ask for.
  const isTalent = readFlag(useConsumerAccount().account?.is_recommender);
  const { data } = useScreenData(isTalent || undefined, () => apiService.getPromoterCenterData(), {
    whenEmpty: 'failed',
  });
  return data && parsePromoterCenter(data);
}

/**
 * Asks whether an agent covers the district, once both ids are known. The result has to keep "no
 * agent" apart from "could not find out".
 */
function useRegionAgent(cityId: number | null, districtId: number | null) {
  const isComplete = Boolean(cityId && districtId);
  const answer = useScreenData(
    cityId && districtId ? { cityId, districtId } : undefined,
    async (region) => {
      const { data, ...reply } = await apiService.getMerchantApplyRegionHasAgent(region.cityId, region.districtId);
      const has = data?.hasRegionalAgent;
      // Only a successful reply with a real boolean counts. Anything else is turned into a
      // failure, even if the request itself succeeded, so a missing field is not taken for "no
      // agent".
      if (reply.success && typeof has === 'boolean') return { ...reply, data: has };
      return { ...reply, success: false, message: '无法查询代理覆盖情况，请检查网络后重试' };
    },
    { whenEmpty: 'failed' },
  );
  const known = answer.data === undefined ? undefined : answer.data ? 'yes' : 'no';
  // The order decides: an incomplete region is `idle` whatever was loaded, a known answer wins
  // over a failure, and only then do `error` and `loading` apply.
  const status: RegionAgentStatus = isComplete ? (known ?? (answer.failure ? 'error' : 'loading')) : 'idle';
  return { ...answer, status };
}

/** An answer without a list says nothing. */
async function rowsOf<T extends object>(answer: Promise<ApiResult<T[]>>): Promise<ApiResult<T[]>> {
  const { data, ...reply } = await answer;
  // An empty array stays an answer, while a missing list becomes undefined.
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
  // An id stored in the form comes first; the lookup by name only fills in for a null or undefined
  // one.
  const cityId = form.shopCityId ?? named.cityId;
  const districtId = form.shopDistrictId ?? named.districtId;
  const regionAgent = useRegionAgent(cityId, districtId);
  const referrer = useReferrer();
  const centre = useOwnCentre();
  const categories = useScreenData(() => readCategories(), { loadWhenSignedOut: true });
  const qualifications = useScreenData(ids, (wanted) => rowsOf(getShopCategoryQualifications(wanted)), {
    loadWhenSignedOut: true,
    whenEmpty: 'failed',
    whenRefused: [],
  });
  // Stays undefined until the categories have loaded. After that, one chosen category with 餐饮 in
  // its name is enough, whether it is a top category or a child.
  const isCatering =
    categories.data && ids.some((id) => getCategoryById(categories.data, id)?.cate_name.includes('餐饮'));

  const known: Known = {
    cityId,
    districtId,
    regionAgentStatus: regionAgent.status,
    hasReferrer: referrer.data?.hasReferrer,
    holder: holder.data,
    isCatering,
    qualifications: qualifications.data,
  };
  return { ...known, centre, answers: { regions, regionAgent, referrer, categories, qualifications, holder } };
}

export type KnownFacts = ReturnType<typeof useKnown>;
