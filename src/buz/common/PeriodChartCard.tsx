import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { SegmentedControl } from '../../components/controls/SegmentedControl';
import { FILL_ROW, space } from '../../components/tokens';

const PERIODS = [
  { key: 'day', label: '日' },
  { key: 'month', label: '月' },
  { key: 'year', label: '年' },
] as const;

export type ChartPeriod = (typeof PERIODS)[number]['key'];

/** How many bars share one label. There isn't enough space to label each hour or day. */
export const LABEL_INTERVALS: Record<ChartPeriod, number> = { day: 4, month: 5, year: 1 };

interface Props {
  title: string;
  period: ChartPeriod;
  onSelect: (period: ChartPeriod) => void;
  /** The chart and its legend. */
  children: React.ReactNode;
}

/** A card for a chart, with buttons to switch between day, month and year. */
export const PeriodChartCard = ({ title, period, onSelect, children }: Props) => (
  <View style={styles.section}>
    <View style={styles.head}>
      <AppText kind="title" accessibilityRole="header" style={styles.title}>
        {title}
      </AppText>
      <SegmentedControl narrow label={title} options={PERIODS} selectedKey={period} onSelect={onSelect} />
    </View>
    <Card style={styles.chart}>{children}</Card>
  </View>
);

const styles = StyleSheet.create({
  section: { gap: space.s, marginTop: space.m },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.m },
  title: { ...FILL_ROW, flexBasis: 90 },
  chart: { gap: space.s },
});
