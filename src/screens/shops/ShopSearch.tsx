/*
 * Searches the server for shops that match a submitted keyword, and lists them with their distance
 * from a reference point. The point comes first: the chosen place, the device's position or a
 * default. Until it is known, a submitted keyword waits and no request is sent. Keyword, point and
 * region then form one query, whose result decides between the list, an error, a loading state and
 * a drawing.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import { REQUEST_FAILED_MESSAGE } from '../../api/core/ApiResult';
import { readNumber, readRows } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Spinner } from '../../components/base/Spinner';
import { SearchHeader } from '../../components/controls/SearchField';
import { Illustration } from '../../components/drawings/Illustration';
import { PageScrollView } from '../../components/page/PageScrollView';
import { ErrorState, LoadingState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { space } from '../../components/tokens';
import { ShopCardList } from '../../domains/shops/ShopCardList';
import { useLatestResult } from '../../hooks/useLatestResult';
import { useResultCountAnnouncement } from '../../hooks/useResultCountAnnouncement';
import type { Coordinates } from '../../services/location/coordinates';
import { locateDevice } from '../../services/location/locateDevice';
import { FALLBACK_SEARCH_POSITION, getSearchCoordinates, getSearchRegion } from '../../services/location/searchAnchor';
import { useParams } from '../../services/navigation/useParams';
import type { LoadedShops } from '../../services/shops/loadNearbyShops';
import { shopItemFromApi } from '../../services/shops/shop';
import { useAppSelector } from '../../store/useAppSelector';

/**
 * The search asks for a single page from offset 0, so further matches aren't shown.
 */
const MAX_SHOPS = 40;
const SEARCH_DELAY_MS = 120;
/**
 * How long the search waits for the phone's position. An Android phone may need more than twice as long, but users who
 * search for a shop by name shouldn't wait for that.
 */
const LOCATE_TIMEOUT_MS = 22_000;

/** Searches shops by name or address, and shows how far away they are. */
export function ShopSearch() {
  const { initialKeyword = '' } = useParams('ShopSearch');
  const [text, setText] = useState(initialKeyword);
  // The submitted keyword, separate from the text in the field, so that typing sends no request.
  // It starts empty even with an initial keyword, which just fills the field. Submitting only
  // spaces gives an empty keyword and brings back the street drawing.
  const [keyword, setKeyword] = useState('');
  const position = useSearchPosition();
  const { shops, failure, searching, reload } = useShopSearch(keyword, position);
  // The count is undefined without a keyword, during a search and after a failure, so that a 0
  // stands for a finished search without matches.
  const list = useResultCountAnnouncement(keyword, keyword && !searching && !failure ? shops.length : undefined);

  // A search without earlier results fills the page with a loading state. If there are results,
  // they stay visible under a small spinner. An error is hidden while a retry runs.
  return (
    <Screen
      scroll={false}
      background="card"
      header={
        <SearchHeader
          focusesAfterClear
          background="background"
          autoFocus={!initialKeyword}
          placeholder="全站搜索店铺（名称/地址）"
          value={text}
          onChangeText={setText}
          onClear={() => setKeyword('')}
          onSubmit={() => setKeyword(text.trim())}
        />
      }
    >
      {!position && <LoadingState label="正在获取位置用于计算距离…" />}
      {position && searching && shops.length === 0 && <LoadingState label="搜索中…" />}
      {!searching && failure && <ErrorState message={failure} onRetry={reload} />}
      {position && !keyword && (
        <View style={styles.drawing}>
          <Illustration name="street" width={300} />
        </View>
      )}
      {keyword && !searching && !failure && shops.length === 0 && (
        <View style={styles.drawing}>
          <Illustration name="closedStreet" width={300} />
          <AppText kind="heading" style={styles.nothing}>
            暂无店铺
          </AppText>
        </View>
      )}
      {position && shops.length > 0 && (
        <PageScrollView
          ref={list}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode="on-drag"
          contentContainerStyle={styles.list}
        >
          <ShopCardList shops={shops} />
        </PageScrollView>
      )}
      {searching && shops.length > 0 && <Spinner style={styles.searching} />}
    </Screen>
  );
}

/**
 * Returns the point from which distances are measured: the chosen place, the phone's position or a default. Undefined
 * while the phone is being located.
 */
function useSearchPosition(): Coordinates | undefined {
  // As text, equal places give equal keys, even if they are different objects. No chosen place
  // becomes the text "null", which is still a usable key and is parsed back to null below.
  const anchor = useAppSelector(({ city }) => JSON.stringify(getSearchCoordinates(city)));
  const { data: position } = useLatestResult(anchor, async (positionKey) => {
    const chosen: Coordinates | null = JSON.parse(positionKey);
    const place = chosen ?? (await locateDevice(LOCATE_TIMEOUT_MS));
    // `locateDevice` reports a failure as a string. The default point then takes its place, so
    // that the search can go on without the device's position.
    return typeof place === 'string' ? FALLBACK_SEARCH_POSITION : place;
  });
  return position;
}

/**
 * Runs the query and returns its shops, any failure and whether it is in progress. Without a
 * position there is no query yet, but a submitted keyword already counts as searching, so the
 * screen doesn't claim that nothing was found.
 */
function useShopSearch(keyword: string, position: Coordinates | undefined) {
  const region = useAppSelector(({ city }) => JSON.stringify(getSearchRegion(city)));
  // An empty keyword is a query, too: it removes the results of the previous one.
  const search = position && { keyword, position, region };
  const {
    data: found,
    isLoading,
    reload,
  } = useLatestResult(
    search,
    async (query): Promise<LoadedShops> => {
      if (!query.keyword) return NO_SHOPS;
      const { cityId, areaId } = JSON.parse(query.region);
      // The area is sent only together with a city: if `cityId` is empty, `areaId` takes that
      // empty value, too.
      const { success, data, message } = await apiService.searchShops({
        keyword: query.keyword,
        ...query.position,
        cityId,
        areaId: cityId && areaId,
        sort: 'default',
        limit: MAX_SHOPS,
        offset: 0,
      });
      // A failed request becomes a result with a message instead of an exception, which lets the
      // screen show the message with a retry button.
      if (!success) return { shops: [], failure: message || REQUEST_FAILED_MESSAGE };
      // Use the server's rating. `shopItemFromApi` gives shops without ratings a default rating, but the search results
      // show no rating for them.
      return {
        shops: readRows(data).map((row) => ({ ...shopItemFromApi(row), rating: readNumber(row.rating) })),
      };
    },
    { delayMs: keyword ? SEARCH_DELAY_MS : 0 },
  );
  // An empty keyword hides the old shops in the same render, without waiting for the empty query
  // to finish.
  const result = (keyword && found) || NO_SHOPS;
  return { ...result, searching: keyword !== '' && (!search || isLoading), reload };
}

/**
 * Shared by the empty query and the initial state, so it must not be modified.
 */
const NO_SHOPS: LoadedShops = { shops: [] };

/**
 * The spinner lies over the list's corner. It ignores touches, so the shop card beneath it can
 * still be pressed.
 */
const styles = StyleSheet.create({
  list: { padding: space.l, paddingTop: space.m },
  drawing: { alignItems: 'center', paddingTop: 72 },
  nothing: { marginTop: space.xl },
  searching: { position: 'absolute', top: 20, right: space.l, pointerEvents: 'none' },
});
