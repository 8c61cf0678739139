/*
 * Draws numbered circles joined by lines, coloured up to the current step. The screen width and
 * the number of labels decide between two layouts: the steps share the available width, or they
 * get a fixed width and the bar scrolls. In the scrolling layout, a fade on both sides hints that
 * there is more, and a change of `step` moves the current step into view. Screen readers get the
 * same progress as a value with a text.
 */
import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Gradient } from '../../../components/base/Gradient';
import { NumberText } from '../../../components/base/NumberText';
import { colors, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';

interface Props {
  /**
   * The labels also serve as React keys, so they must differ from each other.
   */
  labels: readonly string[];
  /** The current step, counted from 1. */
  step: number;
}

/**
 * The width of a step when the bar scrolls, and the upper limit when it doesn't.
 */
const STEP_WIDTH = 100;
/** If the steps don't fit on the screen at this width, the bar scrolls. */
const MIN_STEP_WIDTH = 80;

/** Shows the steps of a long form, and scrolls to the current one. */
export function StepBar({ labels, step }: Props) {
  const { width } = useScreenSize();
  // On a screen 375 wide, 4 steps get 93.75 each and fit. With 5 steps it would be 75, less than
  // 80, so each takes 100 and the bar scrolls over 500. On a screen 1000 wide, 4 steps could have
  // 250 each but are limited to 100 and centred.
  const availableWidth = width / labels.length;
  const isScrollable = availableWidth < MIN_STEP_WIDTH;
  const stepWidth = isScrollable ? STEP_WIDTH : Math.min(availableWidth, STEP_WIDTH);
  const scrollRef = useRef<ScrollViewInstance>(null);
  // Puts the current step at the left edge: step 3 scrolls to 200, and step 1 to 0. `STEP_WIDTH`
  // is the actual width of a step whenever the bar scrolls. The effect also runs on mounting, for
  // a form that opens at a later step.
  useEffect(() => {
    scrollRef.current?.scrollTo({ x: Math.max(0, step - 1) * STEP_WIDTH, animated: true });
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
        ref={scrollRef}
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.bar}
        contentContainerStyle={styles.steps}
      >
        {labels.map((label, index) => {
          // `step` counts from 1 and `index` from 0, so at step 3 the indexes 0, 1 and 2 are
          // reached, including the current step. The line before a step takes its colour along
          // with that step.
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
      {isScrollable && (
        <>
          <Gradient name="more" horizontal pointerEvents="none" style={[styles.edge, styles.left]} />
          <Gradient name="more" horizontal pointerEvents="none" style={[styles.edge, styles.right]} />
        </>
      )}
    </View>
  );
}

/**
 * The line's vertical position is derived from this: (28 − 2) / 2 = 13 puts it level with the
 * middle of the circles.
 */
const CIRCLE_SIZE = 28;
const LINE_THICKNESS = 2;
/**
 * Must stay shorter than the gap between two circles. At the smallest step width of 80 that gap is
 * 80 − 28 = 52, which leaves 16 free on each side of the line.
 */
const LINE_LENGTH = 20;

/**
 * Both edges use the same gradient; `left` mirrors it with a negative scale.
 */
const styles = StyleSheet.create({
  bar: { flexGrow: 0 },
  steps: { height: 76, flexGrow: 1, justifyContent: 'center', paddingTop: 10 },
  step: { alignItems: 'center', gap: space.s },
  circle: {
    width: CIRCLE_SIZE,
    height: CIRCLE_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: CIRCLE_SIZE / 2,
    backgroundColor: colors.sunken,
  },
  // The line connects two steps: its centre is on the border between them.
  line: {
    position: 'absolute',
    top: (CIRCLE_SIZE - LINE_THICKNESS) / 2,
    left: -LINE_LENGTH / 2,
    width: LINE_LENGTH,
    height: LINE_THICKNESS,
    borderRadius: LINE_THICKNESS / 2,
    backgroundColor: colors.lineStrong,
  },
  reached: { backgroundColor: colors.accent },
  edge: { position: 'absolute', top: 0, bottom: 0, width: 16 },
  left: { left: 0, transform: [{ scaleX: -1 }] },
  right: { right: 0 },
});
