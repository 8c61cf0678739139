import { useState } from 'react';
import { StyleSheet, View, type GestureResponderEvent } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { formatYuan } from '../../services/formats/money';
import { AppText } from '../base/AppText';
import { Figure } from '../base/Figure';
import { Skeleton } from '../page/Skeleton';
import { colors, ownColors, radius, space } from '../tokens';
import { lengthOf } from './lengthOf';
import { scaleFor } from './scaleFor';

export interface Bar {
  /** Under it; where they have no room side by side, only some of them. */
  label: string;
  value: number;
}

interface Props {
  /** Nothing while they are on their way. */
  bars: Bar[] | undefined;
  /** What is counted, such as "笔"; "¥" for sums. */
  unit: string;
  /** Shops have a colour of their own, where takings stand beside them. */
  color?: BarColor;
  /** How many bars share one label, or twice as many, and so on, until labels have their room. */
  labelEvery?: number;
}

/** With the paler one that the others take while a bar is pressed. */
const PALE = { accent: 'emberPale', shops: 'shopsPale' } as const;
type BarColor = keyof typeof PALE;

const PLOT = 128;
/** Over the highest bar there is room for what it counts. */
const HEAD = 32;
const SCALE = 32;
/** The size of what stands below the bars and beside the lines. */
const LABEL = 12;
const BUBBLE = { width: 68, height: 28, over: 6 };
/** From so many on, bars stand closer. */
const MANY = 12;
const TEN_THOUSAND = 10_000;
const PALE_BARS = [40, 77, 54, 91, 68, 45, 82];

/** How many there were, day by day. A finger on it reads each bar. */
export function BarChart({ bars, unit, color = 'accent', labelEvery = 1 }: Props) {
  const [width, setWidth] = useState(0);
  const [bubbleWidth, setBubbleWidth] = useState(0);
  const [chosen, setChosen] = useState<number>();
  const { growth } = useScreenSize();
  if (!bars) return <PaleChart />;

  const { top, steps } = scaleFor(Math.max(0, ...bars.map(({ value }) => value)));
  const slot = width / bars.length;
  const longest = Math.max(...bars.map(({ label }) => lengthOf(label))) * LABEL * growth + space.xs;
  // Nobody knows their room before the chart is laid out.
  const every = labelEvery * (width > 0 ? Math.ceil(longest / (slot * labelEvery)) : 1);
  const heightOf = (value: number) => (Math.max(0, value) / top) * PLOT;
  const choose = ({ nativeEvent }: GestureResponderEvent) =>
    setChosen(Math.min(bars.length - 1, Math.max(0, Math.floor(nativeEvent.locationX / slot))));
  const pressed = chosen === undefined ? undefined : bars[chosen];
  const isMoney = unit === '¥';
  const read = (value: number) => (isMoney ? formatYuan(value) : `${value}${unit}`);

  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={bars.map(({ label, value }) => `${label} ${read(value)}`).join('，')}
      style={styles.chart}
    >
      <Lines steps={steps} />
      <View
        style={styles.plot}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        onStartShouldSetResponder={() => true}
        onResponderGrant={choose}
        onResponderMove={choose}
      >
        {/* Only the plot itself takes touches, so that they are measured from its edge. */}
        <View pointerEvents="none" style={styles.bars}>
          {bars.map(({ label, value }, index) => (
            // oxlint-disable-next-line react/no-array-index-key -- a bar is its place in the row
            <View key={index} style={styles.slot}>
              <View
                style={[
                  styles.bar,
                  bars.length > MANY && styles.narrow,
                  {
                    height: heightOf(value),
                    backgroundColor: colors[chosen === undefined || chosen === index ? color : PALE[color]],
                  },
                ]}
              />
              <View style={[styles.label, { width: every * slot }]}>
                {index % every === 0 && (
                  <Figure size="xs" color={chosen === index ? 'text' : 'textFaint'} style={styles.words}>
                    {label}
                  </Figure>
                )}
              </View>
            </View>
          ))}
          {pressed && (
            <View
              style={[styles.bubbleRoom, { top: HEAD + PLOT - heightOf(pressed.value) - BUBBLE.height - BUBBLE.over }]}
            >
              <View
                // Over its bar, but within the chart.
                style={[
                  styles.bubble,
                  {
                    marginLeft: Math.min(
                      width + SCALE - bubbleWidth,
                      Math.max(0, SCALE + slot * (chosen! + 0.5) - bubbleWidth / 2),
                    ),
                  },
                ]}
                onLayout={({ nativeEvent }) => setBubbleWidth(nativeEvent.layout.width)}
              >
                {chosen! % every !== 0 && (
                  <AppText kind="caption" color="onInkSoft">
                    {pressed.label}
                  </AppText>
                )}
                <Figure size="xs" color="onInk" style={styles.count}>
                  {isMoney ? read(pressed.value) : pressed.value}
                </Figure>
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

/** What the bars of a chart stand for, below it. */
export const Legend = ({ label, color = 'accent' }: { label: string; color?: BarColor }) => (
  <View style={styles.legend}>
    <View style={[styles.sign, { backgroundColor: colors[color] }]} />
    <AppText kind="small" color="textSoft">
      {label}
    </AppText>
  </View>
);

const Lines = ({ steps }: { steps: number[] }) =>
  steps.map((step, index) => (
    <View key={step} style={[styles.line, { top: HEAD + PLOT - (index * PLOT) / (steps.length - 1) }]}>
      <Figure size="xs" color="textFaint" style={styles.step}>
        {step < 0 ? '' : step < TEN_THOUSAND ? step : `${step / TEN_THOUSAND}万`}
      </Figure>
    </View>
  ));

const PaleChart = () => (
  <Skeleton>
    <View style={styles.chart}>
      <Lines steps={[-5, -4, -3, -2, -1]} />
      <View style={[styles.plot, styles.bars]}>
        {PALE_BARS.map((height) => (
          <View key={height} style={styles.slot}>
            <View style={[styles.bar, styles.bone, { height }]} />
            <View style={styles.label} />
          </View>
        ))}
      </View>
    </View>
  </Skeleton>
);

const styles = StyleSheet.create({
  chart: { height: HEAD + PLOT + 28 },
  line: { position: 'absolute', left: SCALE, right: 0, height: 1, backgroundColor: colors.skeleton },
  step: { position: 'absolute', left: -SCALE, top: -8, fontSize: LABEL, lineHeight: 16 },
  plot: { height: '100%', marginLeft: SCALE },
  bars: { flex: 1, flexDirection: 'row', alignItems: 'flex-end' },
  slot: { flex: 1, alignItems: 'center' },
  bar: {
    ...ownColors,
    width: '66%',
    maxWidth: 28,
    borderRadius: 6,
  },
  narrow: { width: '84%', borderRadius: 3 },
  bone: { backgroundColor: colors.skeleton },
  label: { height: 28, alignItems: 'center', justifyContent: 'center' },
  words: { fontSize: LABEL, lineHeight: 16 },
  bubbleRoom: { position: 'absolute', left: -SCALE, right: 0, flexDirection: 'row' },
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
  sign: { ...ownColors, width: 10, height: 10, borderRadius: 3 },
});
