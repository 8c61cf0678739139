import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Gradient } from '../../../components/base/Gradient';
import { NumberText } from '../../../components/base/NumberText';
import { colors, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';

interface Props {
  labels: readonly string[];
  /** Counted from 1. */
  step: number;
}

const STEP_WIDTH = 100;
/** Few steps stand closer, and all of them in sight. */
const LEAST_WIDTH = 80;

/** How far people have come in a long form; the present step is always in sight. */
export function StepBar({ labels, step }: Props) {
  const { width } = useScreenSize();
  const share = width / labels.length;
  const scrolls = share < LEAST_WIDTH;
  const stepWidth = scrolls ? STEP_WIDTH : Math.min(share, STEP_WIDTH);
  const bar = useRef<ScrollViewInstance>(null);
  useEffect(() => {
    bar.current?.scrollTo({ x: Math.max(0, step - 1) * STEP_WIDTH, animated: true });
  }, [step]);

  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel="申请进度"
      aria-valuemin={1}
      aria-valuemax={labels.length}
      aria-valuenow={step}
      aria-valuetext={`第 ${step} 步，共 ${labels.length} 步：${labels[step - 1] ?? ''}`}
    >
      <ScrollView
        ref={bar}
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.bar}
        contentContainerStyle={styles.steps}
      >
        {labels.map((label, index) => {
          const isReached = step > index;
          return (
            <View key={label} style={[styles.step, { width: stepWidth }]}>
              {index > 0 && <View style={[styles.line, isReached && styles.reached]} />}
              <View style={[styles.circle, isReached && styles.reached]}>
                <NumberText color={isReached ? 'onAccent' : 'textFaint'} maxFontSizeMultiplier={1}>
                  {index + 1}
                </NumberText>
              </View>
              <AppText kind="caption" strong={isReached} color={isReached ? 'accentText' : 'textFaint'}>
                {label}
              </AppText>
            </View>
          );
        })}
      </ScrollView>
      {scrolls && (
        <>
          <Gradient name="more" horizontal pointerEvents="none" style={[styles.edge, styles.left]} />
          <Gradient name="more" horizontal pointerEvents="none" style={[styles.edge, styles.right]} />
        </>
      )}
    </View>
  );
}

const CIRCLE = 28;
const LINE = 2;
const LINE_WIDTH = 20;

const styles = StyleSheet.create({
  bar: { flexGrow: 0 },
  steps: { height: 76, flexGrow: 1, justifyContent: 'center', paddingTop: 10 },
  step: { alignItems: 'center', gap: space.s },
  circle: {
    width: CIRCLE,
    height: CIRCLE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: CIRCLE / 2,
    backgroundColor: colors.sunken,
  },
  // Half way between two steps.
  line: {
    position: 'absolute',
    top: (CIRCLE - LINE) / 2,
    left: -LINE_WIDTH / 2,
    width: LINE_WIDTH,
    height: LINE,
    borderRadius: LINE / 2,
    backgroundColor: colors.lineStrong,
  },
  reached: { backgroundColor: colors.accent },
  edge: { position: 'absolute', top: 0, bottom: 0, width: 16 },
  left: { left: 0, transform: [{ scaleX: -1 }] },
  right: { right: 0 },
});
