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
import { LoadedContent } from '../../components/page/LoadedContent';
import { EmptyState } from '../../components/page/PageState';
import { ListSkeleton, SkeletonBlock } from '../../components/page/Skeleton';
import { htmlToText } from '../../components/richText/htmlToText';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../components/tokens';
import { useResultCountAnnouncement } from '../../hooks/useResultCountAnnouncement';
import { useScreenData } from '../../hooks/useScreenData';
import { useScreenSize } from '../../hooks/useScreenSize';

/** A rule, or a question with its answer. */
export interface ListedArticle {
  id: Id;
  title: string;
  /** HTML */
  content: string;
  category_id?: Id;
  category_name?: string;
}

interface Props {
  placeholder: string;
  loadCategories: () => Promise<ApiResult<HelpCategory[]>>;
  /** Those of one category, or all. */
  load: (categoryId?: Id) => Promise<ApiResult<ListedArticle[]>>;
  search: (words: string) => Promise<ApiResult<ListedArticle[]>>;
  /** Part of the app: they stand before the others while no category is chosen. */
  builtIn?: ListedArticle[];
  empty: { title: string; hint?: string };
  /** When it is the typed words that nothing fits. */
  notFound?: { title: string; hint?: string };
  /** The chosen category in full orange, and the others in a breath of it. */
  vivid?: boolean;
  /** A search finds articles of every category, and choosing one leaves the search. */
  wideSearch?: boolean;
  onOpen: (article: ListedArticle) => void;
}

/** Articles to look through by category and by word. Stands in a `Screen`. */
export function ArticleBrowser({
  placeholder,
  loadCategories,
  load,
  search,
  builtIn = [],
  empty,
  notFound = empty,
  vivid,
  wideSearch,
  onOpen,
}: Props) {
  const { text, words, type, leave } = useSearch();
  const [chosen, setChosen] = useState<Id>();
  const categories = useScreenData(loadCategories, { loadWhenSignedOut: true });
  const articles = useScreenData(
    { chosen, words, load, search },
    (wanted) => (wanted.words ? wanted.search(wanted.words) : wanted.load(wanted.chosen)),
    { loadWhenSignedOut: true },
  );

  const loaded = readRows(articles.data).filter(
    // A search looks through every category.
    ({ category_id }) => wideSearch || chosen === undefined || !words || String(category_id) === String(chosen),
  );
  const all = (chosen === undefined ? [...builtIn, ...loaded] : loaded).map((article) => ({
    article,
    words: [article.title, article.category_name, htmlToText(article.content)].map(readText).join('\n').toLowerCase(),
  }));
  const wanted = wideSearch ? '' : text.trim().toLowerCase();
  const choose = (id?: Id) => {
    if (id === chosen) return;
    setChosen(id);
    if (wideSearch) leave();
  };
  const shown = all.filter((each) => each.words.includes(wanted)).map(({ article }) => article);
  // What is part of the app is there without an answer.
  const isThere = articles.failure !== undefined && shown.length > 0;
  useResultCountAnnouncement([chosen, words, wanted], articles.data && shown.length);

  return (
    <>
      <View style={styles.search}>
        <SearchField background="card" placeholder={placeholder} value={text} onChangeText={type} />
      </View>
      <Grid columns={3} gap="s">
        <Category vivid={vivid} name="全部" chosen={chosen === undefined} onPress={() => choose()} />
        {readRows(categories.data).map(({ id, name }) => (
          <Category key={id} vivid={vivid} name={name} chosen={id === chosen} onPress={() => choose(id)} />
        ))}
        {!categories.data &&
          !categories.failure &&
          PALE_CATEGORIES.map((place) => (
            <SkeletonBlock key={place} onPage width="100%" height={MIN_TOUCH_SIZE} borderRadius={radius.m} />
          ))}
      </Grid>
      <LoadedContent screenData={isThere ? { ...articles, data: loaded } : articles} skeleton={<ListSkeleton />}>
        {() =>
          shown.length === 0 ? (
            <EmptyState drawingWidth={180} {...(wanted ? notFound : empty)} />
          ) : (
            <Card unpadded style={styles.rows}>
              {shown.map((article, index) => (
                <ArticleRow key={article.id} article={article} first={index === 0} onPress={() => onOpen(article)} />
              ))}
            </Card>
          )
        }
      </LoadedContent>
    </>
  );
}

/** Two rows with the first one, as most have. */
const PALE_CATEGORIES = [1, 2, 3, 4, 5];

const SETTLE_MS = 500;

/** What is typed is searched for once the fingers rest; an emptied field counts at once. */
function useSearch() {
  const [text, setText] = useState('');
  const [words, setWords] = useState('');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const searchFor = (wanted: string, delayMs = 0) => {
    clearTimeout(timer.current);
    if (delayMs) timer.current = setTimeout(() => setWords(wanted), delayMs);
    else setWords(wanted);
  };
  return {
    text,
    words,
    type: (typed: string) => {
      setText(typed);
      searchFor(typed.trim(), typed.trim() ? SETTLE_MS : 0);
    },
    /** The words stay in the field, and are searched for again when they are typed again. */
    leave: () => searchFor(''),
  };
}

interface CategoryProps extends Pick<Props, 'vivid'> {
  name: string;
  chosen: boolean;
  onPress: () => void;
}

function Category({ name, chosen: selected, vivid, onPress }: CategoryProps) {
  const { isNarrow } = useScreenSize();
  const ground = selected ? (vivid ? 'accent' : 'lit') : vivid ? 'accentSoft' : 'card';
  return (
    <Touchable
      accessibilityLabel={name}
      aria-pressed={selected}
      accessibilityState={{ selected }}
      style={[styles.category, { backgroundColor: colors[ground] }]}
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
  first: boolean;
  onPress: () => void;
}

const ArticleRow = ({ article: { title, category_name }, first, onPress }: RowProps) => (
  <>
    {!first && <View style={styles.line} />}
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
