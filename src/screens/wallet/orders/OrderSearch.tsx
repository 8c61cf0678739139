/*
 * Draws the keyword field for orders and a button that opens a sheet with further filters. The
 * filter itself belongs to the caller: each edit goes out at once through `setFilter` as a
 * complete new object, so the results change while the sheet is still open. Confirming therefore
 * only closes the sheet. The one thing kept here is whether the sheet is open.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { IconButton } from '../../../components/controls/IconButton';
import { SearchField } from '../../../components/controls/SearchField';
import { DateRangeFilter, FilterGroup, FilterSheet } from '../../../components/layers/FilterSheet';
import { space } from '../../../components/tokens';
import { toDay } from '../../../services/formats/calendar';
import { NO_FILTER, type OrderFilter } from './filterOrders';

export interface OrderSearchProps {
  filter: OrderFilter;
  /**
   * Replaces the whole filter. Spread the current one into the new value, or the other criteria
   * are lost.
   */
  setFilter: (filter: OrderFilter) => void;
}

interface Props extends OrderSearchProps {
  /**
   * Title of the filter that only this kind of order has, such as 订单状态 (order status). Its options are the `children`.
   * `hasOwnFilter` is true if the user has selected one of them.
   */
  filterTitle: string;
  children: React.ReactNode;
  hasOwnFilter: boolean;
}

/** Search field for orders, with a sheet for more filters. */
export function OrderSearch({ filter, setFilter, filterTitle, children, hasOwnFilter }: Props) {
  const [isSheetOpen, setSheetOpen] = useState(false);
  const { keyword, days } = filter;
  // One end of the date range is enough to mark the button. The keyword doesn't count, because the
  // user can see it in the field.
  const isFiltered = hasOwnFilter || Boolean(days.first || days.last);
  return (
    <>
      <View style={styles.search}>
        <SearchField
          background="card"
          placeholder="搜索我的订单"
          value={keyword}
          onChangeText={(typed) => setFilter({ ...filter, keyword: typed })}
        />
        <IconButton
          name="filter"
          size={22}
          color={isFiltered ? 'accentText' : 'ink'}
          label={isFiltered ? '筛选订单，已筛选' : '筛选订单'}
          onPress={() => setSheetOpen(true)}
        />
      </View>
      <FilterSheet
        visible={isSheetOpen}
        title="筛选订单"
        onReset={() => {
          // Clears the dates, the status, the place and the dividend filter, but keeps the
          // keyword, which is typed outside the sheet. `NO_FILTER` has no `place`, so a selected
          // city is dropped too.
          setFilter({ ...NO_FILTER, keyword });
          setSheetOpen(false);
        }}
        onConfirm={() => setSheetOpen(false)}
        onClose={() => setSheetOpen(false)}
      >
        <FilterGroup title={filterTitle}>{children}</FilterGroup>
        <DateRangeFilter range={days} latest={toDay()} onChange={(range) => setFilter({ ...filter, days: range })} />
      </FilterSheet>
    </>
  );
}

const styles = StyleSheet.create({
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingLeft: space.l,
    paddingRight: space.xs,
    paddingBottom: space.s,
  },
});
