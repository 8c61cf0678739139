/*
 * Shows the order history with a search field and a choice of periods. The period and the
 * submitted keyword together form the query of the paged list, while the text being typed is kept
 * apart from it. Submitting copies the text into the query, and the list then asks the server for
 * pages that match both filters.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { MemberOrder } from '../../../api/account/membership';
import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { SearchButton, SearchField } from '../../../components/controls/SearchField';
import { PagedListView } from '../../../components/lists/PagedListView';
import { PeriodChips } from '../../../components/lists/PeriodChips';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { usePagedList } from '../../../hooks/usePagedList';
import { usePeriodFilter } from '../../../hooks/usePeriodFilter';
import { DiamondOrderCard } from './DiamondOrderCard';
import { ORDERS_TITLE } from './memberOrder';

const ORDER_DATE_PRESETS = ['all', '7days', '30days', '90days'] as const;

/**
 * Used for both loading and rendering, so the two agree on what counts as the same order.
 */
const keyOf = ({ uuid }: MemberOrder) => readText(uuid);

/** Lists all products that the user has got for diamonds (loyalty points). */
export function MemberOrderRecords() {
  // Changes with each keystroke and only feeds the search field.
  const [typed, setTyped] = useState('');
  // The keyword in effect. It can outlast the typed text, so the field stays clearable while
  // either of them is set.
  const [keyword, setKeyword] = useState('');
  const period = usePeriodFilter(ORDER_DATE_PRESETS);
  const orders = usePagedList(
    { period, keyword },
    (wanted, page) => {
      // Reads the filters from `wanted`, the query that this request belongs to, instead of from
      // the component's state. The period is converted to days at the time of the request.
      const { first, last } = wanted.period.daysForServer();
      return apiService.getMemberOrders({ page, keyword: wanted.keyword, date_from: first, date_to: last });
    },
    { keyOf, whenRefused: 'none' },
  );
  // Typing " 蛋糕 " searches for "蛋糕", and blanks alone remove the filter. Submitting the same
  // keyword again leaves the state unchanged.
  const search = () => setKeyword(typed.trim());

  return (
    <Screen scroll={false} header={<ScreenHeader title={ORDERS_TITLE} />}>
      <View style={styles.filters}>
        <View style={styles.search}>
          <SearchField
            background="card"
            placeholder="搜索兑换名称"
            value={typed}
            clearable={typed !== '' || keyword !== ''}
            onChangeText={setTyped}
            onSubmit={search}
            onClear={() => setKeyword('')}
          />
          <SearchButton onPress={search} />
        </View>
        <PeriodChips filter={period} />
      </View>
      <PagedListView
        list={orders}
        keyOf={keyOf}
        renderItem={({ item }) => <DiamondOrderCard order={item} />}
        contentContainerStyle={styles.list}
        empty={<EmptyState title="暂无兑换记录" />}
      />
    </Screen>
  );
}

/**
 * The filters bring their own space below, so the list starts without any.
 */
const styles = StyleSheet.create({
  filters: { gap: space.m, paddingTop: space.s, paddingHorizontal: space.l, paddingBottom: space.m },
  list: { paddingTop: 0 },
  search: { flexDirection: 'row', gap: space.xs },
});
