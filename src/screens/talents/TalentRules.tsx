/*
 * Lists the talent rules and opens a single one as an article. ArticleBrowser receives the
 * requests as callbacks, together with rules that are built into the app, and hands the tapped
 * article back through onOpen. Its title, content and category name then travel as navigation
 * parameters, so the detail page shows them without a request of its own.
 */
import { apiService } from '../../api/ApiService';
import { Button } from '../../components/controls/Button';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { ArticleBrowser } from '../../domains/articles/ArticleBrowser';
import { ArticlePage } from '../../domains/articles/ArticlePage';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { CAMPAIGN_RULES } from './campaignRules';

/** Rules for talents (达人), by category and with a search field. */
export function TalentRules() {
  // Serves both the support button in the footer and the list. The list by category is limited to
  // the platform 'life', whereas the search passes only the words.
  const navigation = useAppNavigation();
  return (
    <Screen
      header={<ScreenHeader title="达人规则" />}
      footer={<Button kind="ink" icon="xkefu" label="联系客服" onPress={() => navigation.navigate('Service')} />}
    >
      <ArticleBrowser
        vivid
        placeholder="搜索规则..."
        loadCategories={() => apiService.getDarenRuleCategories()}
        loadArticles={(category_id) => apiService.getDarenRules({ platform: 'life', category_id })}
        searchArticles={(words) => apiService.searchDarenRules(words)}
        builtIn={CAMPAIGN_RULES}
        empty={{ title: '暂无规则内容', hint: '请在后台添加达人规则' }}
        notFound={{ title: '未找到相关规则', hint: '请尝试其他关键词或分类' }}
        onOpen={({ title, content, category_name }) =>
          navigation.navigate('TalentRulesDetail', { title, content, category_name })
        }
      />
    </Screen>
  );
}

export function TalentRulesDetail() {
  // The names must match what onOpen passes above, because ArticlePage gets its text from nowhere
  // else.
  const { title, content, category_name } = useParams('TalentRulesDetail');
  return (
    <ArticlePage
      pageTitle="规则详情"
      fallbackRoute="TalentRules"
      category={category_name}
      title={title}
      content={content}
    />
  );
}
