import { StyleSheet, View } from 'react-native';

import { Chip, ChipRow } from '../../components/controls/Chip';
import { SearchButton, SearchField } from '../../components/controls/SearchField';
import { PeriodChips } from '../../components/lists/PeriodChips';
import { space } from '../../components/tokens';
import { formatDayRange, ORDER_STATUSES, PAYMENT_METHODS, type OrderFilter } from './useOrderFilter';

interface Props {
  filter: OrderFilter;
  onPickDays: () => void;
  /** Set this inside a sheet, so that the search field stands out from the background. */
  onCard?: boolean;
}

/**
 * Search field and filters for the shop's orders. The page shows them above the list, and in a sheet once the user has
 * scrolled down.
 */
export function OrderFilters({ filter, onPickDays, onCard }: Props) {
  const { period, searchText, methods, status } = filter;
  return (
    <View style={styles.filters}>
      <View style={styles.search}>
        <SearchField
          background={onCard ? 'background' : 'card'}
          placeholder="输入订单号或支付单号后点搜索"
          value={searchText}
          clearable={searchText !== '' || filter.keyword !== ''}
          onChangeText={filter.setSearchText}
          onSubmit={filter.search}
          onClear={filter.clearSearch}
        />
        <SearchButton onPress={filter.search} />
      </View>
      <PeriodChips
        filter={period}
        customChip={{ label: period.customDays ? formatDayRange(period.customDays) : '自定义', onPress: onPickDays }}
      />
      <ChipRow accessibilityLabel="支付方式">
        {PAYMENT_METHODS.map(({ key, label }) => (
          <Chip key={key} label={label} selected={methods.includes(key)} onPress={() => filter.toggleMethod(key)} />
        ))}
      </ChipRow>
      <ChipRow accessibilityLabel="订单状态">
        {ORDER_STATUSES.map((each) => (
          <Chip key={each.key} label={each.label} selected={each === status} onPress={() => filter.setStatus(each)} />
        ))}
      </ChipRow>
    </View>
  );
}

const styles = StyleSheet.create({
  filters: { gap: space.s },
  search: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space.xs },
});
