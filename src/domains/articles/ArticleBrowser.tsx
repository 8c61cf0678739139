import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ApiResult } from '../../api/core/ApiResult';
import { readRows, readText, type Id } from '../../api/core/fields';
import type { HelpCategory } from '../../api/help/helpCentre';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Touchable } from '../../components/base/Touchable';
import { SearchField } from '../../components/controls/SearchField';
import { Icon } from '../../components/icons/Icon';
import { Grid } from '../../components/lists/Grid';
import { LoadableContent } from '../../components/page/LoadableContent';
import { EmptyState } from '../../components/page/PageState';
import { ListSkeleton, SkeletonBlock } from '../../components/page/Skeleton';
import { htmlToText } from '../../components/richText/htmlToText';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../components/tokens';
import { useResultCountAnnouncement } from '../../hooks/useResultCountAnnouncement';
import { useScreenData } from '../../hooks/useScreenData';
import { useScreenSize } from '../../hooks/useScreenSize';

/** A rule for 达人 (users who recommend shops), or a question of the help centre with its answer. */
export interface ListedArticle {
  id: Id;
  title: string;
  /** HTML of the article. */
  content: string;
  category_id?: Id;
  category_name?: string;
}

interface Props {
  placeholder: string;
  loadCategories: () => Promise<ApiResult<HelpCategory[]>>;
  /** Loads the articles of one category, or all articles if the id is missing. */
  loadArticles: (categoryId?: Id) => Promise<ApiResult<ListedArticle[]>>;
  searchArticles: (searchText: string) => Promise<ApiResult<ListedArticle[]>>;
  /** Articles that are packaged with the app. They come first, and only while no category is selected. */
  builtIn?: ListedArticle[];
  empty: { title: string; hint?: string };
  /** Shown if no article matches the search. By default, this is the same as `empty`. */
  notFound?: { title: string; hint?: string };
  /** Shows the selected category in orange, and the others in light orange instead of white. */
  vivid?: boolean;
  /** Set this if a search finds articles of all categories. Selecting a category then ends the search. */
  searchesAllCategories?: boolean;
  onOpen: (article: ListedArticle) => void;
}

/** Lists articles, which the user can filter by category or search. Place it in a `Screen`. */
export function ArticleBrowser({
  placeholder,
  loadCategories,
  loadArticles,
  searchArticles,
  builtIn = [],
  empty,
  notFound = empty,
  vivid,
  searchesAllCategories,
  onOpen,
}: Props) {
  const { text, query, onChangeText, endSearch } = useSearchText();
  const [selectedCategory, setSelectedCategory] = useState<Id>();
  const categories = useScreenData(loadCategories, { loadWhenSignedOut: true });
  const articles = useScreenData(
    { selectedCategory, query, loadArticles, searchArticles },
    (wanted) => (wanted.query ? wanted.searchArticles(wanted.query) : wanted.loadArticles(wanted.selectedCategory)),
    { loadWhenSignedOut: true },
  );

  const loaded = readRows(articles.data).filter(
    // The server's search ignores the selected category, so apply it here.
    ({ category_id }) =>
      searchesAllCategories ||
      selectedCategory === undefined ||
      !query ||
      String(category_id) === String(selectedCategory),
  );
  const all = (selectedCategory === undefined ? [...builtIn, ...loaded] : loaded).map((article) => ({
    article,
    searchableText: [article.title, article.category_name, htmlToText(article.content)]
      .map(readText)
      .join('\n')
      .toLowerCase(),
  }));
  const filterText = searchesAllCategories ? '' : text.trim().toLowerCase();
  const selectCategory = (id?: Id) => {
    if (id === selectedCategory) return;
    setSelectedCategory(id);
    if (searchesAllCategories) endSearch();
  };
  const shown = all.filter((each) => each.searchableText.includes(filterText)).map(({ article }) => article);
  // Built-in articles are shown even if the server's articles couldn't be loaded.
  const showsBuiltInOnly = articles.failure !== undefined && shown.length > 0;
  useResultCountAnnouncement([selectedCategory, query, filterText], articles.data && shown.length);

  return (
    <>
      <View style={styles.search}>
        <SearchField background="card" placeholder={placeholder} value={text} onChangeText={onChangeText} />
      </View>
      <Grid columns={3} gap="s">
        <CategoryButton
          vivid={vivid}
          name="全部"
          isSelected={selectedCategory === undefined}
          onPress={() => selectCategory()}
        />
        {readRows(categories.data).map(({ id, name }) => (
          <CategoryButton
            key={id}
            vivid={vivid}
            name={name}
            isSelected={id === selectedCategory}
            onPress={() => selectCategory(id)}
          />
        ))}
        {!categories.data &&
          !categories.failure &&
          SKELETON_CELLS.map((place) => (
            <SkeletonBlock key={place} onPage width="100%" height={MIN_TOUCH_SIZE} borderRadius={radius.m} />
          ))}
      </Grid>
      <LoadableContent
        screenData={showsBuiltInOnly ? { ...articles, data: loaded } : articles}
        skeleton={<ListSkeleton />}
      >
        {() =>
          shown.length === 0 ? (
            <EmptyState drawingWidth={180} {...(filterText ? notFound : empty)} />
          ) : (
            <Card unpadded style={styles.rows}>
              {shown.map((article, index) => (
                <ArticleRow key={article.id} article={article} isFirst={index === 0} onPress={() => onOpen(article)} />
              ))}
            </Card>
          )
        }
      </LoadableContent>
    </>
  );
}

/** Together with the button "全部" (all), these cells fill two rows, as most lists of categories do. */
const SKELETON_CELLS = [1, 2, 3, 4, 5];

const TYPING_PAUSE_MS = 500;

/**
 * Returns the text in the field, and the `query` to search for. The query follows after a short pause in typing, or at
 * once if the field is empty.
 */
function useSearchText() {
  const [text, setText] = useState('');
  const [query, setQuery] = useState('');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const searchFor = (wanted: string, delayMs = 0) => {
    clearTimeout(timer.current);
    if (delayMs) timer.current = setTimeout(() => setQuery(wanted), delayMs);
    else setQuery(wanted);
  };
  return {
    text,
    query,
    onChangeText: (typed: string) => {
      setText(typed);
      searchFor(typed.trim(), typed.trim() ? TYPING_PAUSE_MS : 0);
    },
    /** Ends the search, but keeps the text in the field. The next change of the text starts a new search. */
    endSearch: () => searchFor(''),
  };
}

interface CategoryProps extends Pick<Props, 'vivid'> {
  name: string;
  isSelected: boolean;
  onPress: () => void;
}

function CategoryButton({ name, isSelected: selected, vivid, onPress }: CategoryProps) {
  const { isNarrow } = useScreenSize();
  const background = selected ? (vivid ? 'accent' : 'lit') : vivid ? 'accentSoft' : 'card';
  return (
    <Touchable
      accessibilityLabel={name}
      aria-pressed={selected}
      accessibilityState={{ selected }}
      style={[styles.category, { backgroundColor: colors[background] }]}
      onPress={onPress}
    >
      <AppText
        kind={isNarrow ? 'small' : 'body'}
        strong={selected}
        color={selected && vivid ? 'onGold' : 'text'}
        numberOfLines={1}
      >
        {name}
      </AppText>
    </Touchable>
  );
}

interface RowProps {
  article: ListedArticle;
  isFirst: boolean;
  onPress: () => void;
}

const ArticleRow = ({ article: { title, category_name }, isFirst, onPress }: RowProps) => (
  <>
    {!isFirst && <View style={styles.line} />}
    <Touchable accessibilityLabel={title} pressEffect="background" style={styles.row} onPress={onPress}>
      <View style={styles.words}>
        <AppText strong>{title}</AppText>
        {Boolean(category_name) && (
          <AppText kind="caption" color="textFaint" numberOfLines={1}>
            {readText(category_name)}
          </AppText>
        )}
      </View>
      <Icon name="xyoujiantou" size={18} color="textFaint" />
    </Touchable>
  </>
);

const styles = StyleSheet.create({
  search: { flexDirection: 'row' },
  category: {
    height: MIN_TOUCH_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.xs,
    borderRadius: radius.m,
  },
  rows: { overflow: 'hidden' },
  row: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.l,
    paddingVertical: space.s,
  },
  words: { flex: 1 },
  line: { height: 1, marginHorizontal: space.l, backgroundColor: colors.line },
});
