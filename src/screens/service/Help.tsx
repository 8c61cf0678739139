/*
 * Shows the help centre, where questions can be browsed by category or searched, and a page for a
 * single answer. Both ways of loading pass through `toArticles`, which turns the server's
 * questions into the articles that `ArticleBrowser` lists. Opening one hands its full text to the
 * detail page as navigation parameters, so that page makes no request of its own.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows, readText } from '../../api/core/fields';
import type { HelpFaq } from '../../api/help/helpCentre';
import { Gradient } from '../../components/base/Gradient';
import { Button } from '../../components/controls/Button';
import { LanternIcon } from '../../components/drawings/Lantern';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, radius, space } from '../../components/tokens';
import { ArticleBrowser, type ListedArticle } from '../../domains/articles/ArticleBrowser';
import { ArticlePage } from '../../domains/articles/ArticlePage';
import { useScreenSize } from '../../hooks/useScreenSize';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';

export function Help() {
  const navigation = useAppNavigation();
  // On very narrow screens the lantern is left out, since it would share the little width with the
  // title.
  const { isVeryNarrow } = useScreenSize();
  // The lantern is positioned absolutely, so it needs the safe area inset to hang below the status
  // bar or notch.
  const { top } = useSafeAreaInsets();
  return (
    <Screen
      header={
        <Gradient name="profile" style={styles.head}>
          {!isVeryNarrow && (
            <View style={[styles.lantern, { top }]}>
              <View style={styles.nail} />
              <LanternIcon size={80} />
            </View>
          )}
          <ScreenHeader transparent title="帮助中心" />
        </Gradient>
      }
      footer={<Button kind="ink" icon="xkefu" label="联系客服" onPress={() => navigation.navigate('Service')} />}
    >
      <ArticleBrowser
        searchesAllCategories
        placeholder="搜索问题..."
        loadCategories={() => apiService.getHelpCategories('life')}
        loadArticles={async (category_id) =>
          toArticles(await apiService.getHelpFaqs({ platform: 'life', category_id }))
        }
        searchArticles={async (words) => toArticles(await apiService.searchHelpFaqs(words, 'life'))}
        empty={{ title: '未找到相关问题', hint: '请尝试其他关键词或分类' }}
        onOpen={({ title, content, category_name }) =>
          navigation.navigate('HelpDetail', { question: title, answer: content, category_name })
        }
      />
    </Screen>
  );
}

/**
 * Keeps the rest of the response, so a failure reaches the browser unchanged, and missing data
 * stays missing instead of becoming an empty list. Each row keeps its own fields, such as the
 * category name that `onOpen` passes on.
 */
const toArticles = ({ data, ...response }: ApiResult<HelpFaq[]>): ApiResult<ListedArticle[]> => ({
  ...response,
  data: data && readRows(data).map((faq) => ({ ...faq, title: readText(faq.question), content: readText(faq.answer) })),
});

export function HelpDetail() {
  // These names must match the parameters that `Help` sends: the article's title arrives as
  // `question` and its content as `answer`.
  const { question, answer, category_name } = useParams('HelpDetail');
  return (
    <ArticlePage pageTitle="帮助详情" fallbackRoute="Help" category={category_name} title={question} content={answer} />
  );
}

/**
 * `lantern` and `nail` are both absolute, so neither adds to the height of the header.
 */
const styles = StyleSheet.create({
  head: { paddingBottom: space.xxl },
  lantern: { position: 'absolute', right: space.xs, alignItems: 'center', paddingTop: space.xxs },
  nail: {
    position: 'absolute',
    top: 2,
    width: 7,
    height: 7,
    borderRadius: radius.full,
    backgroundColor: colors.onGold,
  },
});
