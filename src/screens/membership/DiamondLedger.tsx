import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { DiamondLedgerEntry } from '../../api/account/membership';
import { apiService } from '../../api/ApiService';
import { readNumber, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Figure } from '../../components/base/Figure';
import { Gradient } from '../../components/base/Gradient';
import { Ornament } from '../../components/base/Ornament';
import { Chip, ChipRow } from '../../components/controls/Chip';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import { RangeSheet } from '../../components/layers/RangeSheet';
import { LedgerRow } from '../../components/lists/LedgerRow';
import { PagedList } from '../../components/lists/PagedList';
import { SumCard } from '../../components/lists/SumCard';
import { Empty, SignedOut } from '../../components/page/PageState';
import { PaleList } from '../../components/page/Pale';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { gradients, radius, space } from '../../components/tokens';
import { usePagedList } from '../../hooks/usePagedList';
import { lastDays, type DayRange } from '../../services/formats/calendar';
import { grouped } from './grouped';
import { formatLedgerTime, getLedgerRange, LEDGER_QUICK_PRESETS, type LedgerPreset } from './ledger';
import { useDiamonds } from './useDiamonds';

interface Facts {
  stats: { income_total: number; expense_total: number; net_total: number } | null;
}

const keyOf = ({ id }: DiamondLedgerEntry) => readText(id);

/** Every diamond that came or went. */
export function DiamondLedger() {
  const { balance } = useDiamonds();
  const [span, setSpan] = useState<LedgerPreset | Required<DayRange>>('all');
  const [choosingDays, setChoosingDays] = useState(false);
  const picked = typeof span === 'string' ? undefined : span;
  const { first, last } = typeof span === 'string' ? getLedgerRange(span) : span;
  const ledger = usePagedList<DiamondLedgerEntry, Facts>(
    (page) => apiService.getMemberDiamondLedger({ page, date_from: first, date_to: last }),
    { keyOf, key: `${first} ${last}` },
  );
  const total = readNumber(ledger.facts?.total) ?? '—';
  const days = [first, last].map((day) => day?.replaceAll('-', '.')).join(' 至 ');

  const head = (
    <View style={styles.head}>
      <Gradient colors={[...gradients.diamonds]} style={styles.balance}>
        <Ornament size={200} strength={0.25} />
        <View style={styles.label}>
          <Icon name="xzuanshi" size={24} color="onGold" strokeWidth={2} />
          <AppText strong color="onGold">
            当前钻石
          </AppText>
        </View>
        <Figure size="l" color="onGold">
          {grouped(balance)}
        </Figure>
      </Gradient>
      <View style={styles.range}>
        <View style={styles.title}>
          <AppText kind="title" accessibilityRole="header">
            时间范围
          </AppText>
          <IconButton name="xshaixuan" size={22} label="选择时间范围" onPress={() => setChoosingDays(true)} />
        </View>
        <ChipRow>
          {LEDGER_QUICK_PRESETS.map(({ key, label }) => (
            <Chip key={key} label={label} selected={key === span} onPress={() => setSpan(key)} />
          ))}
          <Chip label="自定义" selected={Boolean(picked)} onPress={() => setChoosingDays(true)} />
        </ChipRow>
        <AppText kind="small" color="textSoft" style={styles.hint}>
          {span === 'all' ? `共 ${total} 条` : `${days} · ${total} 条`}
        </AppText>
      </View>
      <Sums stats={ledger.facts?.stats} />
    </View>
  );

  return (
    <Screen scroll={false} header={<ScreenHeader title="钻石明细" />}>
      {ledger.signedOut ? (
        <SignedOut />
      ) : (
        <PagedList
          inCard
          list={ledger}
          keyOf={keyOf}
          ListHeaderComponent={head}
          renderItem={({ item, index }) => (
            <LedgerRow
              of="diamonds"
              title={readText(item.title)}
              amount={item.amount}
              time={formatLedgerTime(item.created_at)}
              balance={readNumber(item.balance_after) === null ? undefined : `余 ${item.balance_after}`}
              last={index === ledger.items.length - 1}
            />
          )}
          pale={<PaleList />}
          empty={<Empty drawingWidth={180} title="暂无明细记录" hint="签到、兑换、抽奖等产生的钻石变动会显示在这里" />}
        />
      )}
      <RangeSheet
        visible={choosingDays}
        range={picked ?? lastDays(7)}
        onClose={() => setChoosingDays(false)}
        onConfirm={(range) => {
          if (!range.first || !range.last) return;
          setSpan({ first: range.first, last: range.last });
          setChoosingDays(false);
        }}
      />
    </Screen>
  );
}

function Sums({ stats }: { stats: Facts['stats'] | undefined }) {
  const expense = readNumber(stats?.expense_total);
  const net = readNumber(stats?.net_total);
  return (
    <SumCard
      whole
      title="本范围统计"
      sums={[
        { label: '获得', value: stats?.income_total, color: 'success' },
        { label: '支出', value: expense && -expense, color: 'accentText' },
        { label: '净变动', value: net, color: !net ? 'textFaint' : net > 0 ? 'success' : 'accentText' },
      ]}
    />
  );
}

const styles = StyleSheet.create({
  head: { gap: space.l, paddingBottom: space.l },
  balance: { overflow: 'hidden', gap: space.s, padding: space.xl, borderRadius: radius.l },
  label: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  range: { gap: space.s },
  title: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginRight: -11 },
  hint: { fontVariant: ['tabular-nums'] },
});
