import { StyleSheet, View } from 'react-native';

import type { DividendRightDetail } from '../../api/account/dividends';
import { compositeKeyOf } from '../../api/core/fields';
import { SearchField } from '../../components/controls/SearchField';
import { PagedListView } from '../../components/lists/PagedListView';
import { EmptyState } from '../../components/page/PageState';
import { space } from '../../components/tokens';
import type { PagedListState } from '../../hooks/usePagedList';
import { DividendRightRow } from './DividendRightRow';

interface Props {
  list: PagedListState<DividendRightDetail>;
  keyword: string;
  onKeywordChange: (keyword: string) => void;
  searchPlaceholder?: string;
  onItemPress: (right: DividendRightDetail) => void;
}

/** Returns a key for a row of the list. Combines several fields, because some rows have no order id. */
export const getDividendRightKey = ({ order_id, order_no, shop_name, order_amount }: DividendRightDetail): string =>
  compositeKeyOf(order_id, order_no, shop_name, order_amount);

/** Lists orders with the dividends that they still pay, below a search field. Screens add their own filters. */
export const DividendRightDetailList = ({
  list,
  keyword,
  onKeywordChange,
  searchPlaceholder = '搜索订单号/店铺',
  onItemPress,
}: Props) => (
  <PagedListView
    list={list}
    keyOf={getDividendRightKey}
    renderItem={({ item }) => <DividendRightRow right={item} onPress={() => onItemPress(item)} />}
    ListHeaderComponent={
      <View style={styles.search}>
        <SearchField background="card" placeholder={searchPlaceholder} value={keyword} onChangeText={onKeywordChange} />
      </View>
    }
    contentContainerStyle={styles.list}
    empty={<EmptyState title="暂无分红权记录" hint="消费后获得分红权，系统按周期自动分配" />}
  />
);

const styles = StyleSheet.create({
  search: { flexDirection: 'row', paddingBottom: space.m },
  list: { paddingTop: 0 },
});
