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
import { ShopCards } from '../../domains/shops/ShopCards';
import { useLatestResult } from '../../hooks/useLatestResult';
import { useResultCountAnnouncement } from '../../hooks/useResultCountAnnouncement';
import type { Coordinates } from '../../services/location/coordinates';
import { locateDevice } from '../../services/location/locateDevice';
import { anchorOf, FALLBACK_SEARCH_POSITION, regionOf } from '../../services/location/searchAnchor';
import { useParams } from '../../services/navigation/useParams';
import type { FoundShops } from '../../services/shops/requestNearbyShops';
import { readShopRow } from '../../services/shops/shop';
import { useAppSelector } from '../../store/useAppSelector';

const MOST_SHOPS = 40;
const SETTLE_MS = 120;
/** An Android phone may look for itself longer: nobody waits so long for shops that they know by name. */
const LOCATE_LIMIT_MS = 22_000;

/** Finds shops by name or address, with their way from the user. */
export function ShopSearch() {
  const { initialKeyword = '' } = useParams('ShopSearch');
  const [text, setText] = useState(initialKeyword);
  const [keyword, setKeyword] = useState('');
  const position = usePosition();
  const { shops, failure, searching, retry } = useShopSearch(keyword, position);
  const list = useResultCountAnnouncement(keyword, keyword && !searching && !failure ? shops.length : undefined);

  return (
    <Screen
      scroll={false}
      background="card"
      header={
        <SearchHeader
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
      {!searching && failure && <ErrorState message={failure} onRetry={retry} />}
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
          <ShopCards shops={shops} />
        </PageScrollView>
      )}
      {searching && shops.length > 0 && <Spinner style={styles.searching} />}
    </Screen>
  );
}

/** The point that distances are counted from. */
function usePosition(): Coordinates | undefined {
  const anchor = useAppSelector(({ city }) => JSON.stringify(anchorOf(city)));
  const { latest } = useLatestResult(anchor, async (asked) => {
    const chosen: Coordinates | null = JSON.parse(asked);
    const place = chosen ?? (await locateDevice(LOCATE_LIMIT_MS));
    return typeof place === 'string' ? FALLBACK_SEARCH_POSITION : place;
  });
  return latest;
}

function useShopSearch(keyword: string, position: Coordinates | undefined) {
  const region = useAppSelector(({ city }) => JSON.stringify(regionOf(city)));
  // Without a word, too: what the former one has found goes.
  const search = position && { keyword, position, region };
  const { latest, loading, retry } = useLatestResult(
    search,
    async (asked): Promise<FoundShops> => {
      if (!asked.keyword) return NOTHING;
      const { cityId, areaId } = JSON.parse(asked.region);
      const { success, data, message } = await apiService.searchShops({
        keyword: asked.keyword,
        ...asked.position,
        cityId,
        areaId: cityId && areaId,
        sort: 'default',
        limit: MOST_SHOPS,
        offset: 0,
      });
      if (!success) return { shops: [], failure: message || REQUEST_FAILED_MESSAGE };
      // Here a shop that nobody has rated shows no rating.
      return {
        shops: readRows(data).map((row) => ({ ...readShopRow(row), rating: readNumber(row.rating) })),
      };
    },
    { delayMs: keyword ? SETTLE_MS : 0 },
  );
  const found = (keyword && latest) || NOTHING;
  return { ...found, searching: keyword !== '' && (!search || loading), retry };
}

const NOTHING: FoundShops = { shops: [] };

const styles = StyleSheet.create({
  list: { padding: space.l, paddingTop: space.m },
  drawing: { alignItems: 'center', paddingTop: 72 },
  nothing: { marginTop: space.xl },
  searching: { position: 'absolute', top: 20, right: space.l, pointerEvents: 'none' },
});
