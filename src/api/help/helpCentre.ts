/*
 * Builds the calls for help articles, agreements, rules and ads around a `request` function that
 * the caller passes in, so the session and the host are decided there. Calls that return a typed
 * list pass an empty array as default data, while those for a single article pass none. Ids and
 * keys that become part of a path go through `pathSegment` first.
 */
import type { Id } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/** `life` is the part of the app for customers, and `buz` is the part for merchants. */
export type HelpPlatform = 'life' | 'buz';

export interface HelpCategory {
  id: Id;
  name: string;
  icon?: string;
  color?: string;
}

export interface HelpFaq {
  id: Id;
  question: string;
  /** As HTML. */
  answer: string;
  /**
   * Optional, like the name below, so a screen can't rely on finding the category of an article.
   */
  category_id?: Id;
  category_name?: string;
}

/** A rule for 达人 (users who earn money by recommending shops). */
export interface DarenRule {
  id: Id;
  title: string;
  /** As HTML. */
  content: string;
  category_id?: Id;
  category_name?: string;
}

export interface Agreement {
  title: string;
  /** As HTML. */
  content: string;
  updated_at?: string;
}

interface ArticleQuery {
  /**
   * An empty string is allowed here and means the same as leaving the platform out.
   */
  platform?: HelpPlatform | '';
  category_id?: Id;
  keyword?: string;
}

/**
 * Uses `||` rather than a default value, because a default would let an empty string through. `{
 * platform: '' }` gives `life`, and so does a call without a query.
 */
const toArticleParams = ({ platform, category_id, keyword }: ArticleQuery = {}) => ({
  platform: platform || 'life',
  category_id,
  keyword,
});

export const helpCentreApi = (request: Request) => ({
  // The default applies only if the argument is undefined. The type doesn't allow an empty string
  // here, unlike in `ArticleQuery`.
  getHelpCategories: (platform: HelpPlatform = 'life') =>
    request<HelpCategory[]>('/help/categories', { method: 'GET', defaultData: [], params: { platform } }),

  getHelpFaqs: (query?: ArticleQuery) =>
    request<HelpFaq[]>('/help/faqs', { method: 'GET', defaultData: [], params: toArticleParams(query) }),

  getHelpFaqDetail: (id: Id, platform: HelpPlatform = 'life') =>
    request<HelpFaq>(`/help/faqs/${pathSegment(id)}`, { method: 'GET', params: { platform } }),

  searchHelpFaqs: (keyword: string, platform: HelpPlatform = 'life') =>
    request<HelpFaq[]>('/help/search', { method: 'GET', defaultData: [], params: { keyword, platform } }),

  getUserAgreement: (key: 'user_agreement' | 'privacy_policy' | 'service_terms', platform: HelpPlatform = 'life') =>
    request<Agreement>(`/help/agreements/${pathSegment(key)}`, { method: 'GET', params: { platform } }),

  // Accepts any key, whereas `getUserAgreement` is limited to three. Both return the same kind of
  // document.
  getHelpRule: (key: string, platform: HelpPlatform = 'life') =>
    request<Agreement>(`/help/rules/${pathSegment(key)}`, { method: 'GET', params: { platform } }),

  getDarenRuleCategories: (platform: HelpPlatform = 'life') =>
    request<HelpCategory[]>('/help/daren-rule-categories', { method: 'GET', defaultData: [], params: { platform } }),

  getDarenRules: (query?: ArticleQuery) =>
    request<DarenRule[]>('/help/daren-rules', { method: 'GET', defaultData: [], params: toArticleParams(query) }),

  getDarenRuleDetail: (id: Id, platform: HelpPlatform = 'life') =>
    request<DarenRule>(`/help/daren-rules/${pathSegment(id)}`, { method: 'GET', params: { platform } }),

  // The keyword is required here and goes to a separate search path. `getDarenRules` can also pass
  // a keyword, but together with a category.
  searchDarenRules: (keyword: string, platform: HelpPlatform = 'life') =>
    request<DarenRule[]>('/help/daren-rules/search', { method: 'GET', defaultData: [], params: { keyword, platform } }),

  // Has neither a result type nor default data, so callers must check the data before they use it
  // as a list.
  getHelpAds: ({ platform, position }: { platform?: HelpPlatform | ''; position?: string } = {}) =>
    request('/help/ads', { method: 'GET', params: { platform: platform || 'life', position } }),

  // The one POST among these calls. It sends only the id, as part of the path.
  recordAdClick: (id: Id) => request(`/help/ads/${pathSegment(id)}/click`, { method: 'POST' }),
});
