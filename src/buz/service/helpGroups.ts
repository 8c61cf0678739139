import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows } from '../../api/core/fields';
import type { HelpCategory, HelpFaq } from '../../api/help/helpCentre';

export interface HelpGroup extends HelpCategory {
  questions: HelpFaq[];
}

export interface Help {
  groups: HelpGroup[];
  /** Why some questions are missing. */
  missing?: string;
}

/** Everything by category, or what fits the words. */
export const loadHelp = (words: string): Promise<ApiResult<Help>> => (words ? search(words) : loadAll());

async function loadAll(): Promise<ApiResult<Help>> {
  const { data, ...answer } = await apiService.getHelpCategories('buz');
  const categories = readRows(data);
  const answers = await Promise.all(
    categories.map(({ id }) => apiService.getHelpFaqs({ category_id: id, platform: 'buz' })),
  );
  const failed = answers.find(({ success }) => !success);
  const groups = categories.map((category, index) => ({ ...category, questions: readRows(answers[index]!.data) }));
  return { ...answer, data: { groups, missing: failed && (failed.message || '部分问题没有加载出来') } };
}

async function search(words: string): Promise<ApiResult<Help>> {
  const { data, ...answer } = await apiService.searchHelpFaqs(words, 'buz');
  return { ...answer, data: { groups: groupHits(readRows(data)) } };
}

/** Those of no category lead, the others follow by its number. */
export function groupHits(hits: HelpFaq[]): HelpGroup[] {
  const groups: Record<string, HelpGroup> = {};
  for (const hit of hits) {
    const id = hit.category_id || 0;
    groups[id] ??= { id, name: hit.category_name || '其他', questions: [] };
    groups[id].questions.push(hit);
  }
  // An object lists whole numbers first, in rising order.
  return Object.values(groups);
}
