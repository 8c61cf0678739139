import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import type { HelpCategory, HelpFaq } from '../../api/help/helpCentre';

export interface HelpGroup extends HelpCategory {
  questions: HelpFaq[];
}

export interface HelpContent {
  groups: HelpGroup[];
  /** The error message, if the questions of some categories couldn't be loaded. */
  loadError?: string;
}

/** Loads all questions by category, or only those that match the search text. */
export const loadHelp = (searchText: string): Promise<ApiResult<HelpContent>> =>
  searchText ? searchHelp(searchText) : loadAll();

async function loadAll(): Promise<ApiResult<HelpContent>> {
  const { data, ...response } = await apiService.getHelpCategories('buz');
  const categories = readRows(data);
  const answers = await Promise.all(
    categories.map(({ id }) => apiService.getHelpFaqs({ category_id: id, platform: 'buz' })),
  );
  const failed = answers.find(({ success }) => !success);
  const groups = categories.map((category, index) => ({ ...category, questions: readRows(answers[index]!.data) }));
  return { ...response, data: { groups, loadError: failed && (failed.message || '部分问题没有加载出来') } };
}

async function searchHelp(searchText: string): Promise<ApiResult<HelpContent>> {
  const { data, ...response } = await apiService.searchHelpFaqs(searchText, 'buz');
  return { ...response, data: { groups: groupByCategory(readRows(data)) } };
}

/** Groups questions by category. Those without a category come first, the others are sorted by category id. */
export function groupByCategory(hits: HelpFaq[]): HelpGroup[] {
  const groups: Record<string, HelpGroup> = {};
  for (const hit of hits) {
    const id = hit.category_id || 0;
    groups[id] ??= { id, name: hit.category_name || '其他', questions: [] };
    groups[id].questions.push(hit);
  }
  // Objects list numeric keys first, in ascending order, so the groups are already sorted.
  return Object.values(groups);
}
