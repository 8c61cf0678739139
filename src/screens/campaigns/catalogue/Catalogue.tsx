/*
 * Shows the searchable products of one kind of campaign and starts orders from them. Typed text
 * reaches the request after a pause, and each new search text loads a new list. The user's running
 * orders are loaded separately and handed to the cards together with the products. Picking a
 * product either starts an order at once or first opens a sheet for the spec, and both ways end in
 * `start`.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewProps } from 'react-native';

import type { TalentProduct } from '../../../api/base/talentCampaigns';
import { readRows } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { SearchField } from '../../../components/controls/SearchField';
import { Sheet } from '../../../components/layers/Sheet';
import { EmptyState, ErrorCard, ErrorState } from '../../../components/page/PageState';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { colors, space } from '../../../components/tokens';
import { useBriefWait } from '../../../hooks/useBriefWait';
import { useDebouncedSearchText } from '../../../hooks/useDebouncedSearchText';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useResultCountAnnouncement } from '../../../hooks/useResultCountAnnouncement';
import { useScreenData } from '../../../hooks/useScreenData';
import { getProductSpecs, talentProductFromApi, type CampaignVariant } from '../../../services/campaigns/products';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { CAMPAIGNS } from '../campaigns';
import { DrTalentProductWaterfall } from './DrTalentProductWaterfall';
import { ProductsSkeleton } from './ProductsSkeleton';
import { SpecList } from './SpecList';
import { useActiveOrders } from './useActiveOrders';
import { useStartOrder } from './useStartOrder';

/**
 * The parent gets the scroll events of the inner list; nothing else can be set from outside.
 */
type PageProps = Pick<ScrollViewProps, 'onScroll'>;

/**
 * Both pages are the same component, and the variant selects the requests, texts and accent from
 * `CAMPAIGNS`.
 */
export const DrGroupBuy = (props: PageProps) => <Catalogue variant="groupBuy" {...props} />;
export const DrCutOne = (props: PageProps) => <Catalogue variant="cutOne" {...props} />;

/** Wait for a pause in typing before the search starts. */
const SEARCH_DELAY_MS = 400;

/** Lists the products for which the user can start a campaign, with the progress of those that are already running. */
function Catalogue({ variant, onScroll }: PageProps & { variant: CampaignVariant }) {
  const campaign = CAMPAIGNS[variant];
  const navigation = useAppNavigation();
  const [searchText, setSearchText] = useState('');
  // `searchText` follows every keystroke for the field, while this value lags behind. The request,
  // the empty message and the announced count use this one, so that they belong to the same
  // search.
  const searchedText = useDebouncedSearchText(searchText, SEARCH_DELAY_MS);
  // The loader takes the variant and text from its argument, so that it requests what this load
  // was started for. An empty search passes undefined instead of an empty `q`.
  const products = useScreenData(
    { variant, q: searchedText },
    ({ variant: kind, q }) => CAMPAIGNS[kind].loadProducts(q ? { q } : undefined),
    { loadWhenSignedOut: true },
  );
  const { activeOrders, isLoading: isLoadingActive, viewProgress, reload: reloadActive } = useActiveOrders(variant);
  const { isStarting, start } = useStartOrder(variant, 'push');
  // Drives the spinner of the pull gesture alone. A first load shows the skeleton instead, and a
  // retry calls `reloadAll` without going through `refresh`.
  const { busy: refreshing, run: refresh } = useOneAtATime();
  // The product whose specs the sheet offers. The sheet is open exactly while this is set.
  const [productToStart, setProductToStart] = useState<TalentProduct>();

  // With several specs the user has to choose, so nothing is sent yet. With one spec or none there
  // is no choice, and index 0 is used.
  const pick = (product: TalentProduct) => {
    if (getProductSpecs(product).length > 1) setProductToStart(product);
    else void start(product, 0);
  };
  const choose = (index: number) => {
    // Closes the sheet first. The check below still works, because `productToStart` keeps the
    // value of this render until the next one.
    setProductToStart(undefined);
    if (productToStart) void start(productToStart, index);
  };
  // The cards combine both results, so they are reloaded together, and a pull ends when both have
  // finished.
  const reloadAll = async () => {
    await Promise.all([products.reload(), reloadActive()]);
  };

  const retry = () => void reloadAll();

  const { data, isLoading, failure } = products;
  // Undefined means that no products have come yet, and an empty list means that there are none.
  // The code below relies on the difference: only the empty list shows the "no products" message.
  const list = data === undefined ? undefined : readRows(data).map(talentProductFromApi);
  // With a running order, a product's card is higher, and has another button.
  const isWaitingForActive = useBriefWait(list !== undefined, isLoadingActive) && Boolean(list?.length);
  // The hook returns the ref for the scroll view. It gets undefined as the count until there is a
  // list.
  const page = useResultCountAnnouncement(searchedText, list?.length);
  // A failure with a list already there is a small card above the products, and without one it
  // fills a whole card. While the running orders are awaited, the skeleton stands in for the list,
  // so the two are never shown together. An empty list doesn't wait, as it has no cards that could
  // change.
  return (
    <View style={styles.page}>
      <View style={styles.search}>
        <SearchField
          background="card"
          placeholder="搜索商品标题或描述"
          value={searchText}
          onChangeText={setSearchText}
        />
      </View>
      <ScrollView
        ref={page}
        onScroll={onScroll}
        scrollEventThrottle={16}
        refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={() => void refresh(reloadAll)} />}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.list}
      >
        {failure && (
          <View style={styles.state}>
            {list ? (
              <ErrorCard message={failure} onRetry={retry} />
            ) : (
              <StateCard>
                <ErrorState message={failure} onRetry={retry} />
              </StateCard>
            )}
          </View>
        )}
        {(isLoading || isWaitingForActive) && <ProductsSkeleton />}
        {list?.length === 0 && (
          <View style={styles.state}>
            <StateCard>
              {searchedText ? (
                <EmptyState title="没有找到相关商品" hint="换个关键词试试" />
              ) : (
                <EmptyState title="暂无可发起商品，请联系运营配置" />
              )}
            </StateCard>
          </View>
        )}
        {list && list.length > 0 && !isWaitingForActive && (
          <DrTalentProductWaterfall
            campaign={campaign}
            products={list}
            activeOrders={activeOrders}
            isStarting={isStarting}
            onSelectProduct={pick}
            onOpenDetail={(product) => navigation.push('DrTalentProductDetail', { variant, product })}
            onViewActiveProgress={viewProgress}
          />
        )}
      </ScrollView>
      <Sheet
        hasCancelButton
        visible={Boolean(productToStart)}
        title="选择规格"
        onClose={() => setProductToStart(undefined)}
      >
        {productToStart && (
          <>
            <AppText color="textSoft" numberOfLines={2}>
              {productToStart.title}
            </AppText>
            <SpecList
              variant={variant}
              specs={getProductSpecs(productToStart)}
              disabled={isStarting(productToStart)}
              onChoose={choose}
            />
          </>
        )}
      </Sheet>
    </View>
  );
}

/** Messages are shown on a card, because they are hard to read on the strong colour of the page. */
const StateCard = ({ children }: { children: React.ReactNode }) => <Card style={styles.plate}>{children}</Card>;

/**
 * `flexGrow` lets the content fill the scroll view even when there is little to show.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.coral },
  search: { flexDirection: 'row', paddingHorizontal: space.m, paddingBottom: space.m },
  list: { flexGrow: 1, paddingBottom: 88 },
  state: { paddingHorizontal: space.m, paddingBottom: space.m },
  plate: { minHeight: 360 },
});
