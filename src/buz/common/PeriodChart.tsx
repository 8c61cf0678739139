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

/** Hours and days share their labels; each month has its own. */
export const LABEL_EVERY: Record<ChartPeriod, number> = { day: 4, month: 5, year: 1 };

interface Props {
  title: string;
  period: ChartPeriod;
  onChoose: (period: ChartPeriod) => void;
  /** The chart, and below it what its bars stand for. */
  children: React.ReactNode;
}

/** A chart by hours, days or months. */
export const PeriodChart = ({ title, period, onChoose, children }: Props) => (
  <View style={styles.section}>
    <View style={styles.head}>
      <AppText kind="title" accessibilityRole="header" style={styles.title}>
        {title}
      </AppText>
      <SegmentedControl narrow label={title} options={PERIODS} selectedKey={period} onSelect={onChoose} />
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
