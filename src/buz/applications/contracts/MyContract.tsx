/*
 * Shows the sample contracts as cards below a row of status tabs. The selected tab is the one
 * piece of state here: the filtered list and the text for an empty list are worked out from it on
 * each render. Tabs and cards both take their wording from CONTRACT_STATUSES, so a status added
 * there gets a tab and a card label together. Pressing a card opens an alert with the contract
 * number.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Tag } from '../../../components/controls/Badge';
import { Tabs } from '../../../components/controls/Tabs';
import { Icon } from '../../../components/icons/Icon';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, radius, space } from '../../../components/tokens';
import { presentAlert } from '../../../platform/alerts/alert';
import { ViewDetailsLabel } from '../common/ViewDetailsLabel';
import { CONTRACT_STATUSES, SAMPLE_CONTRACTS, type ContractItem, type ContractStatus } from './contracts';

/**
 * The const assertion keeps this key as the literal 'all' instead of a plain string, so that the
 * tab keys fit the type of the tab state.
 */
const TABS = [{ key: 'all', label: '全部' } as const, ...CONTRACT_STATUSES];

/** Lists the contracts of a merchant. They are samples for now. */
export function MyContract() {
  // Starts on 'all', which lets every sample through the filter below.
  const [tab, setTab] = useState<'all' | ContractStatus>('all');
  const shownContracts = SAMPLE_CONTRACTS.filter(({ status }) => tab === 'all' || status === tab);
  // The tab 'all' has no entry in CONTRACT_STATUSES, so its label is empty and the empty state
  // would read 暂无合同. For 'pending', which no sample has, it reads 暂无待签署合同.
  const label = CONTRACT_STATUSES.find(({ key }) => key === tab)?.label ?? '';
  return (
    <Screen
      header={
        <>
          <ScreenHeader sample title="我的合同" />
          <Tabs fullWidth tabs={TABS} selectedKey={tab} onSelect={setTab} />
        </>
      }
    >
      {shownContracts.length > 0 ? (
        <>
          {shownContracts.map((contract) => (
            <ContractCard key={contract.id} contract={contract} />
          ))}
        </>
      ) : (
        <EmptyState title={`暂无${label}合同`} />
      )}
    </Screen>
  );
}

/**
 * The whole card is one press target, so its accessibility label names the contract and its
 * status. A missing or empty description is left out, and the end date turns faint once the status
 * is 'expired'.
 */
function ContractCard({ contract }: { contract: ContractItem }) {
  const { contractName, contractNumber, description, status, signDate, startDate, endDate } = contract;
  // The lookup can come back undefined as far as the types know, hence the fallback tag 未知 below.
  const state = CONTRACT_STATUSES.find(({ key }) => key === status);
  // The labels double as React keys in the row of dates, so they have to differ from one another.
  const days = [
    ['签署日期', signDate],
    ['生效日期', startDate],
    ['到期日期', endDate],
  ] as const;
  return (
    <Touchable
      accessibilityLabel={`${contractName}，${state?.label}，查看详情`}
      pressEffect="background"
      style={styles.card}
      onPress={() => presentAlert('合同详情', `合同编号: ${contractNumber}`)}
    >
      <View style={styles.tags}>
        <Tag label="商家合同" tone="violet" />
        <Tag label={state?.label ?? '未知'} tone={state?.tone} />
      </View>
      <AppText kind="title">{contractName}</AppText>
      <View style={styles.number}>
        <Icon name="file" size={16} color="textSoft" />
        <AppText kind="small" color="textSoft">
          合同编号: {contractNumber}
        </AppText>
      </View>
      {description && (
        <AppText kind="small" color="textSoft" numberOfLines={2}>
          {description}
        </AppText>
      )}
      <View style={styles.days}>
        {days.map(([label, day]) => (
          <View key={label} style={styles.day}>
            <AppText kind="caption" color="textSoft">
              {label}
            </AppText>
            <AppText kind="small" color={day === endDate && status === 'expired' ? 'textFaint' : 'text'}>
              {day}
            </AppText>
          </View>
        ))}
      </View>
      <ViewDetailsLabel />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.s, padding: space.l, borderRadius: radius.l, backgroundColor: colors.card },
  tags: { flexDirection: 'row', gap: space.s },
  number: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  days: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
    marginTop: space.xs,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  day: { flexGrow: 1 },
});
