/*
 * Renders the filter controls that scroll above a campaign list: a sub-tab switch, an order number
 * search, a first and last day, and a status. The filter belongs to the parent. Each control
 * passes back a complete new filter through onChange, copied from the current one with one field
 * replaced, and the parent's next render shows it. The only state kept here is which picker is
 * open. A picker reports its value and its closing through separate callbacks.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { SearchField } from '../../../components/controls/SearchField';
import { SegmentedControl } from '../../../components/controls/SegmentedControl';
import { TextLink } from '../../../components/controls/TextLink';
import { DayPickerSheet } from '../../../components/layers/DayField';
import { colors, radius, space } from '../../../components/tokens';
import { hasActiveFilter, type ActivityFilter } from '../../../services/campaigns/activityFilters';
import { GROUP_BUY_STATUS_LABELS } from '../../../services/campaigns/groupBuyTexts';
import type { CampaignVariant } from '../../../services/campaigns/products';
import { toDay } from '../../../services/formats/calendar';
import { CUT_ONE_STATUS_LABELS } from './ActivityCard';
import { StatusFilterDialog } from './StatusFilterDialog';
import type { SubTab } from './useCampaignOrders';

/**
 * The controls show what the parent passes in, so a change becomes visible only after the parent
 * has stored it. onClear is separate from onChange because the parent uses it to reset the
 * statuses of both tabs, while onChange carries the status of the current tab alone.
 */
interface Props {
  tab: CampaignVariant;
  subTab: SubTab;
  onChooseSubTab: (subTab: SubTab) => void;
  filter: ActivityFilter;
  onChange: (filter: ActivityFilter) => void;
  onClear: () => void;
}

/**
 * The keys are the two values of SubTab. Without "as const" their type would widen to string.
 */
const SUB_TABS = [
  { key: 'promoter', label: '我发起的' },
  { key: 'joined', label: '我参与的' },
] as const;

/**
 * Puts the entry for all statuses (全部状态) first, followed by one entry for each label. The key of a
 * label becomes the value that is stored in the filter.
 */
const statusOptions = (labels: Record<string, string>) => [
  { value: '', label: '全部状态' },
  ...Object.entries(labels).map(([value, label]) => ({ value, label })),
];
/**
 * Built once when the module loads. The keys are the campaign variants, so the tab can be used
 * directly as an index.
 */
const STATUSES = { groupBuy: statusOptions(GROUP_BUY_STATUS_LABELS), cutOne: statusOptions(CUT_ONE_STATUS_LABELS) };

/**
 * Each handler spreads the old filter before the field it sets, because the later entry wins. If
 * only a last day is set and the user picks a first day, days becomes { last, first }, and the
 * order number and status stay as they were.
 */
export function ActivityFilters({ tab, subTab, onChooseSubTab, filter, onChange, onClear }: Props) {
  // One value instead of three flags, so two pickers can't be open at once. Undefined means that
  // all are closed.
  const [open, setOpen] = useState<'first' | 'last' | 'status'>();
  const { orderNumber, days, status } = filter;
  const close = () => setOpen(undefined);
  // The latest day offered for the end of the range, and for its start as long as no last day is
  // set. With the 10th as last day, the first day is limited to the 10th, and the last day in turn
  // can't be earlier than the first, so the range keeps its order.
  const today = toDay();
  // The status button looks up its label here, so the status passed in has to belong to the
  // current tab. If it isn't found, the button shows no value.
  const options = STATUSES[tab];
  return (
    <View style={styles.panel}>
      {tab === 'groupBuy' && <SegmentedControl options={SUB_TABS} selectedKey={subTab} onSelect={onChooseSubTab} />}
      <View style={styles.row}>
        <SearchField
          background="card"
          inputMode="numeric"
          placeholder="搜索订单号"
          value={orderNumber}
          onChangeText={(text) => onChange({ ...filter, orderNumber: text })}
        />
      </View>
      <View style={[styles.row, styles.boxes]}>
        <FilterButton
          label="开始"
          value={days.first ?? '不限'}
          isActive={Boolean(days.first)}
          onPress={() => setOpen('first')}
        />
        <AppText kind="small" color="textSoft">
          至
        </AppText>
        <FilterButton
          label="结束"
          value={days.last ?? '不限'}
          isActive={Boolean(days.last)}
          onPress={() => setOpen('last')}
        />
        <FilterButton
          opensList
          label="状态"
          value={options.find(({ value }) => value === status)?.label ?? ''}
          isActive={status !== ''}
          onPress={() => setOpen('status')}
        />
        {hasActiveFilter(filter) && <TextLink label="清除筛选" onPress={onClear} />}
      </View>
      {tab === 'groupBuy' && subTab === 'joined' && (
        <AppText kind="caption" color="textFaint">
          时间按参团时间筛选
        </AppText>
      )}
      <DayPickerSheet
        visible={open === 'first'}
        title="开始"
        value={days.first}
        latest={days.last ?? today}
        onPick={(first) => onChange({ ...filter, days: { ...days, first } })}
        onClose={close}
      />
      <DayPickerSheet
        visible={open === 'last'}
        title="结束"
        value={days.last}
        earliest={days.first}
        opensAt={days.first}
        latest={today}
        onPick={(last) => onChange({ ...filter, days: { ...days, last } })}
        onClose={close}
      />
      <StatusFilterDialog
        visible={open === 'status'}
        options={options}
        selected={status}
        onSelect={(value) => onChange({ ...filter, status: value })}
        onClose={close}
      />
    </View>
  );
}

interface BoxProps {
  label: string;
  value: string;
  /**
   * Passed separately because the value can't tell: a day that isn't set still has the text 不限.
   */
  isActive: boolean;
  /** Set this if a press opens a list of options. The button then shows an arrow. */
  opensList?: boolean;
  onPress: () => void;
}

/**
 * The label and the value are joined for screen readers, for example "开始，不限". BUTTON_HEIGHT and
 * styles are declared further down, which works because they are read only when the button
 * renders.
 */
const FilterButton = ({ label, value, isActive, opensList, onPress }: BoxProps) => (
  <Touchable
    accessibilityLabel={`${label}，${value}`}
    visibleSize={BUTTON_HEIGHT}
    style={[styles.box, isActive && styles.lit]}
    onPress={onPress}
  >
    <AppText kind="small" color={isActive ? 'text' : 'textSoft'}>
      {label}
    </AppText>
    <AppText kind="small" strong={isActive} numberOfLines={1} style={styles.value}>
      {value}
    </AppText>
    {opensList && (
      <AppText color="textFaint" style={styles.sign}>
        ▼
      </AppText>
    )}
  </Touchable>
);

/**
 * Used for the drawn height and for the size that Touchable is told, so the two have to change
 * together.
 */
const BUTTON_HEIGHT = 32;

/**
 * Here boxes lets the buttons wrap where the screen is too narrow for one line, and its rowGap
 * replaces the vertical part of the gap set by row. Digits of equal width keep a date from
 * shifting when it changes.
 */
const styles = StyleSheet.create({
  panel: { gap: space.s, paddingBottom: space.m },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  box: {
    height: BUTTON_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.card,
  },
  boxes: { flexWrap: 'wrap', rowGap: space.m, paddingVertical: space.xs },
  lit: { backgroundColor: colors.lit },
  value: { fontVariant: ['tabular-nums'] },
  sign: { fontSize: 10, lineHeight: 20 },
});
