import { useState } from 'react';
import { StyleSheet, View, type GestureResponderEvent } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { formatYuan } from '../../services/formats/money';
import { AppText } from '../base/AppText';
import { NumberText } from '../base/NumberText';
import { Skeleton } from '../page/Skeleton';
import { colors, ignoreForcedColors, radius, space } from '../tokens';
import { estimateNumberWidthEm } from './estimateNumberWidthEm';
import { getChartScale } from './getChartScale';

export interface Bar {
  /** Shown below the bar. If the labels don't all fit, some of them are left out. */
  label: string;
  value: number;
}

interface Props {
  /** Undefined while the data is loading. */
  bars: Bar[] | undefined;
  /** Unit of the values, such as 笔 (orders). Use ¥ for money. */
  unit: string;
  /** Use `shops` for a chart that counts shops, if there is a chart with revenue next to it. */
  color?: BarColor;
  /** Labels only every n-th bar. If these labels don't fit, the chart shows fewer of them. */
  labelEvery?: number;
}

/** The lighter colours that the other bars get while one bar is selected. */
const LIGHTER_COLORS = { accent: 'emberPale', shops: 'shopsPale' } as const;
type BarColor = keyof typeof LIGHTER_COLORS;

const PLOT_HEIGHT = 128;
/** Space above the highest bar for the bubble with its value. */
const BUBBLE_SPACE = 32;
const SCALE_WIDTH = 32;
/** Font size of the labels and of the scale. */
const LABEL_FONT_SIZE = 12;
const BUBBLE = { width: 68, height: 28, over: 6 };
/** With more bars than this, the gaps between them are narrower. */
const MANY_BARS = 12;
const TEN_THOUSAND = 10_000;
const SKELETON_BAR_HEIGHTS = [40, 77, 54, 91, 68, 45, 82];

/** A bar chart. The user presses a bar, or slides a finger over the chart, to see the exact values. */
export function BarChart({ bars, unit, color = 'accent', labelEvery = 1 }: Props) {
  const [width, setWidth] = useState(0);
  const [bubbleWidth, setBubbleWidth] = useState(0);
  const [selectedIndex, setSelectedIndex] = useState<number>();
  const { textScale } = useScreenSize();
  if (!bars) return <ChartSkeleton />;

  const { max, steps } = getChartScale(Math.max(0, ...bars.map(({ value }) => value)));
  const barSpace = width / bars.length;
  const longestLabel =
    Math.max(...bars.map(({ label }) => estimateNumberWidthEm(label))) * LABEL_FONT_SIZE * textScale + space.xs;
  // Until the first layout, the width is 0: don't calculate yet how many labels fit.
  const labelInterval = labelEvery * (width > 0 ? Math.ceil(longestLabel / (barSpace * labelEvery)) : 1);
  const getBarHeight = (value: number) => (Math.max(0, value) / max) * PLOT_HEIGHT;
  const selectBar = ({ nativeEvent }: GestureResponderEvent) =>
    setSelectedIndex(Math.min(bars.length - 1, Math.max(0, Math.floor(nativeEvent.locationX / barSpace))));
  const selectedBar = selectedIndex === undefined ? undefined : bars[selectedIndex];
  const isMoney = unit === '¥';
  const formatValue = (value: number) => (isMoney ? formatYuan(value) : `${value}${unit}`);

  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={bars.map(({ label, value }) => `${label} ${formatValue(value)}`).join('，')}
      style={styles.chart}
    >
      <GridLines steps={steps} />
      <View
        style={styles.plot}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        onStartShouldSetResponder={() => true}
        onResponderGrant={selectBar}
        onResponderMove={selectBar}
      >
        {/* Only the view around the bars receives touches, so that `locationX` is measured from the left edge of the chart. */}
        <View pointerEvents="none" style={styles.bars}>
          {bars.map(({ label, value }, index) => (
            // oxlint-disable-next-line react/no-array-index-key -- a bar is its place in the row
            <View key={index} style={styles.slot}>
              <View
                style={[
                  styles.bar,
                  bars.length > MANY_BARS && styles.narrow,
                  {
                    height: getBarHeight(value),
                    backgroundColor:
                      colors[selectedIndex === undefined || selectedIndex === index ? color : LIGHTER_COLORS[color]],
                  },
                ]}
              />
              <View style={[styles.label, { width: labelInterval * barSpace }]}>
                {index % labelInterval === 0 && (
                  <NumberText size="xs" color={selectedIndex === index ? 'text' : 'textFaint'} style={styles.text}>
                    {label}
                  </NumberText>
                )}
              </View>
            </View>
          ))}
          {selectedBar && (
            <View
              style={[
                styles.bubbleRoom,
                { top: BUBBLE_SPACE + PLOT_HEIGHT - getBarHeight(selectedBar.value) - BUBBLE.height - BUBBLE.over },
              ]}
            >
              <View
                // Centre the bubble above its bar, but keep it inside the chart.
                style={[
                  styles.bubble,
                  {
                    marginLeft: Math.min(
                      width + SCALE_WIDTH - bubbleWidth,
                      Math.max(0, SCALE_WIDTH + barSpace * (selectedIndex! + 0.5) - bubbleWidth / 2),
                    ),
                  },
                ]}
                onLayout={({ nativeEvent }) => setBubbleWidth(nativeEvent.layout.width)}
              >
                {selectedIndex! % labelInterval !== 0 && (
                  <AppText kind="caption" color="onInkSoft">
                    {selectedBar.label}
                  </AppText>
                )}
                <NumberText size="xs" color="onInk" style={styles.count}>
                  {isMoney ? formatValue(selectedBar.value) : selectedBar.value}
                </NumberText>
                {!isMoney && (
                  <AppText kind="caption" color="onInk">
                    {unit}
                  </AppText>
                )}
              </View>
            </View>
          )}
        </View>
      </View>
    </View>
  );
}

/** Shown below a chart: a colour, and what the bars in this colour stand for. */
export const ChartLegend = ({ label, color = 'accent' }: { label: string; color?: BarColor }) => (
  <View style={styles.legend}>
    <View style={[styles.sign, { backgroundColor: colors[color] }]} />
    <AppText kind="small" color="textSoft">
      {label}
    </AppText>
  </View>
);

const GridLines = ({ steps }: { steps: number[] }) =>
  steps.map((step, index) => (
    <View
      key={step}
      style={[styles.line, { top: BUBBLE_SPACE + PLOT_HEIGHT - (index * PLOT_HEIGHT) / (steps.length - 1) }]}
    >
      <NumberText size="xs" color="textFaint" style={styles.step}>
        {step < 0 ? '' : step < TEN_THOUSAND ? step : `${step / TEN_THOUSAND}万`}
      </NumberText>
    </View>
  ));

const ChartSkeleton = () => (
  <Skeleton>
    <View style={styles.chart}>
      <GridLines steps={[-5, -4, -3, -2, -1]} />
      <View style={[styles.plot, styles.bars]}>
        {SKELETON_BAR_HEIGHTS.map((height) => (
          <View key={height} style={styles.slot}>
            <View style={[styles.bar, styles.skeleton, { height }]} />
            <View style={styles.label} />
          </View>
        ))}
      </View>
    </View>
  </Skeleton>
);

const styles = StyleSheet.create({
  chart: { height: BUBBLE_SPACE + PLOT_HEIGHT + 28 },
  line: { position: 'absolute', left: SCALE_WIDTH, right: 0, height: 1, backgroundColor: colors.skeleton },
  step: { position: 'absolute', left: -SCALE_WIDTH, top: -8, fontSize: LABEL_FONT_SIZE, lineHeight: 16 },
  plot: { height: '100%', marginLeft: SCALE_WIDTH },
  bars: { flex: 1, flexDirection: 'row', alignItems: 'flex-end' },
  slot: { flex: 1, alignItems: 'center' },
  bar: {
    ...ignoreForcedColors,
    width: '66%',
    maxWidth: 28,
    borderRadius: 6,
  },
  narrow: { width: '84%', borderRadius: 3 },
  skeleton: { backgroundColor: colors.skeleton },
  label: { height: 28, alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: LABEL_FONT_SIZE, lineHeight: 16 },
  bubbleRoom: { position: 'absolute', left: -SCALE_WIDTH, right: 0, flexDirection: 'row' },
  bubble: {
    flexShrink: 0,
    height: BUBBLE.height,
    minWidth: BUBBLE.width,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.ink,
  },
  count: { fontSize: 14, lineHeight: 20 },
  legend: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.s },
  sign: { ...ignoreForcedColors, width: 10, height: 10, borderRadius: 3 },
});
