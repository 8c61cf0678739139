import { Fragment, useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Figure } from '../../../components/base/Figure';
import { colors, space } from '../../../components/tokens';

interface Props {
  labels: readonly string[];
  /** Counted from 1. */
  step: number;
}

const STEP_WIDTH = 100;

/** How far people have come in a long form; the present step is always in sight. */
export function StepBar({ labels, step }: Props) {
  const bar = useRef<ScrollView>(null);
  useEffect(() => {
    bar.current?.scrollTo({ x: Math.max(0, step - 1) * STEP_WIDTH, animated: true });
  }, [step]);

  return (
    <ScrollView
      ref={bar}
      horizontal
      showsHorizontalScrollIndicator={false}
      accessibilityRole="progressbar"
      accessibilityLabel={`第 ${step} 步，共 ${labels.length} 步：${labels[step - 1] ?? ''}`}
      style={styles.bar}
      contentContainerStyle={styles.steps}
    >
      {labels.map((label, index) => {
        const isReached = step > index;
        return (
          <Fragment key={label}>
            {index > 0 && <View style={[styles.line, isReached && styles.reached]} />}
            <View style={styles.step}>
              <View style={[styles.circle, isReached && styles.reached]}>
                <Figure color={isReached ? 'onAccent' : 'textFaint'} maxFontSizeMultiplier={1}>
                  {index + 1}
                </Figure>
              </View>
              <AppText kind="caption" strong={isReached} color={isReached ? 'accentText' : 'textFaint'}>
                {label}
              </AppText>
            </View>
          </Fragment>
        );
      })}
    </ScrollView>
  );
}

const CIRCLE = 28;
const LINE = 2;

const styles = StyleSheet.create({
  bar: { flexGrow: 0 },
  steps: { height: 76, flexGrow: 1, justifyContent: 'center', paddingTop: 10, paddingHorizontal: space.l },
  step: { alignItems: 'center', gap: space.s },
  circle: {
    width: CIRCLE,
    height: CIRCLE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: CIRCLE / 2,
    backgroundColor: colors.sunken,
  },
  line: {
    width: 20,
    height: LINE,
    marginTop: (CIRCLE - LINE) / 2,
    marginHorizontal: space.xs,
    borderRadius: LINE / 2,
    backgroundColor: colors.lineStrong,
  },
  reached: { backgroundColor: colors.accent },
});
