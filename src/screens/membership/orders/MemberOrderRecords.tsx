import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { MemberOrder } from '../../../api/account/membership';
import { apiService } from '../../../api/ApiService';
import { readText } from '../../../api/core/fields';
import { Button } from '../../../components/controls/Button';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { SearchField } from '../../../components/controls/SearchField';
import { PagedList } from '../../../components/lists/PagedList';
import { Empty } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { usePagedList } from '../../../hooks/usePagedList';
import { lastDays } from '../../../services/formats/calendar';
import { ORDERS_TITLE } from './memberOrder';
import { MemberOrderCard } from './MemberOrderCard';

const ORDER_DATE_PRESETS = [
  { label: '全部', days: undefined },
  { label: '近7天', days: 7 },
  { label: '近30天', days: 30 },
  { label: '近90天', days: 90 },
];

const keyOf = ({ uuid }: MemberOrder) => readText(uuid);

/** Everything that was exchanged for diamonds. */
export function MemberOrderRecords() {
  const [typed, setTyped] = useState('');
  const [keyword, setKeyword] = useState('');
  const [days, setDays] = useState<number>();
  const orders = usePagedList(
    (page) => {
      const { first, last } = days ? lastDays(days) : {};
      return apiService.getMemberOrders({ page, keyword, date_from: first, date_to: last });
    },
    { keyOf, key: `${days} ${keyword}` },
  );
  const search = () => setKeyword(typed.trim());

  return (
    <Screen scroll={false} header={<ScreenHeader title={ORDERS_TITLE} />}>
      <View style={styles.filters}>
        <View style={styles.search}>
          <SearchField
            ground="card"
            placeholder="搜索兑换名称"
            value={typed}
            onChangeText={setTyped}
            onSubmit={search}
            onClear={() => setKeyword('')}
          />
          <Button label="搜索" kind="quiet" size="medium" style={styles.submit} onPress={search} />
        </View>
        <ChipRow>
          {ORDER_DATE_PRESETS.map((preset) => (
            <Chip
              key={preset.label}
              label={preset.label}
              selected={preset.days === days}
              onPress={() => setDays(preset.days)}
            />
          ))}
        </ChipRow>
      </View>
      <PagedList
        list={orders}
        keyOf={keyOf}
        renderItem={({ item }) => <MemberOrderCard order={item} />}
        empty={<Empty title="暂无兑换记录" />}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  filters: { gap: space.m, paddingTop: space.s, paddingHorizontal: space.l },
  search: { flexDirection: 'row', gap: space.xs },
  submit: { paddingHorizontal: space.m, marginRight: -space.s },
});
