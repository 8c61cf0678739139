import { StyleSheet, View } from 'react-native';

import { Chip, ChipRow } from '../../components/controls/Chip';
import { SearchButton, SearchField } from '../../components/controls/SearchField';
import { PeriodChips } from '../../components/lists/PeriodChips';
import { space } from '../../components/tokens';
import { daysText, METHODS, STATUSES, type OrderFilter } from './useOrderFilter';

interface Props {
  filter: OrderFilter;
  onPickDays: () => void;
  /** In a sheet. */
  onCard?: boolean;
}

/** What to look for among the shop's orders: above the list, and in a sheet for people who have scrolled past it. */
export function OrderFilters({ filter, onPickDays, onCard }: Props) {
  const { period, words, methods, status } = filter;
  return (
    <View style={styles.filters}>
      <View style={styles.search}>
        <SearchField
          background={onCard ? 'background' : 'card'}
          placeholder="输入订单号或支付单号后点搜索"
          value={words}
          clearable={words !== '' || filter.keyword !== ''}
          onChangeText={filter.setWords}
          onSubmit={filter.search}
          onClear={filter.endSearch}
        />
        <SearchButton onPress={filter.search} />
      </View>
      <PeriodChips
        filter={period}
        customChip={{ label: period.customDays ? daysText(period.customDays) : '自定义', onPress: onPickDays }}
      />
      <ChipRow accessibilityLabel="支付方式">
        {METHODS.map(({ key, label }) => (
          <Chip key={key} label={label} selected={methods.includes(key)} onPress={() => filter.toggleMethod(key)} />
        ))}
      </ChipRow>
      <ChipRow accessibilityLabel="订单状态">
        {STATUSES.map((each) => (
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
