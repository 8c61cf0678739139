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
  setFilter: (filter: OrderFilter) => void;
}

interface Props extends OrderSearchProps {
  /** What these orders alone can be narrowed by, and whether they are. */
  title: string;
  children: React.ReactNode;
  narrowed: boolean;
}

/** Finds orders by words, days, and what is their own. */
export function OrderSearch({ filter, setFilter, title, children, narrowed }: Props) {
  const [choosing, setChoosing] = useState(false);
  const { words, days } = filter;
  const isNarrowed = narrowed || Boolean(days.first || days.last);
  return (
    <>
      <View style={styles.search}>
        <SearchField
          background="card"
          placeholder="搜索我的订单"
          value={words}
          onChangeText={(typed) => setFilter({ ...filter, words: typed })}
        />
        <IconButton
          name="filter"
          size={22}
          color={isNarrowed ? 'accentText' : 'ink'}
          label={isNarrowed ? '筛选订单，已筛选' : '筛选订单'}
          onPress={() => setChoosing(true)}
        />
      </View>
      <FilterSheet
        visible={choosing}
        title="筛选订单"
        onReset={() => {
          setFilter({ ...NO_FILTER, words });
          setChoosing(false);
        }}
        onConfirm={() => setChoosing(false)}
        onClose={() => setChoosing(false)}
      >
        <FilterGroup title={title}>{children}</FilterGroup>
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
