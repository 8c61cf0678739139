import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View, type ScrollView } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, space } from '../../../components/tokens';
import { DraftBox } from './DraftBox';
import { StepBar } from './StepBar';
import type { ApplicationForm, ApplicationValues } from './useApplicationForm';

interface Props {
  title: string;
  /** Of the steps after the page that explains them. */
  labels: readonly string[];
  /** The step is made of cards, and not of fields. */
  hasCards?: boolean;
  onBack: () => void;
  children: React.ReactNode;
}

/** The page around an application that is kept as a draft while it is filled in. */
export const ApplicationFrame = <Values extends ApplicationValues>({
  form,
  ...frame
}: Props & { form: ApplicationForm<Values> }) => (
  <StepFrame step={form.values.step} right={<DraftBox form={form} />} {...frame} />
);

interface StepProps extends Props {
  step: number;
  /** At the end of the head. */
  right?: React.ReactNode;
}

/** The page around a long form: the way back and the steps. Each step starts at its top. */
export function StepFrame({ step, right, title, labels, hasCards, onBack, children }: StepProps) {
  const page = useRef<ScrollView>(null);
  const showTop = useEffectEvent((_step: number) => page.current?.scrollTo({ y: 0, animated: false }));
  useEffect(() => showTop(step), [step]);

  return (
    <Screen
      page={page}
      ground={hasCards ? 'background' : 'card'}
      header={
        <View style={step > 0 && styles.head}>
          <ScreenHeader clear title={title} right={right} onBack={onBack} />
          {step > 0 && <StepBar labels={labels} step={step} />}
        </View>
      }
    >
      <View style={hasCards ? styles.cards : styles.fields}>{children}</View>
    </Screen>
  );
}

/** What a step, or a part of it, is about. */
export const StepHeading = ({ title, hint }: { title: string; hint?: string }) => (
  <View>
    <AppText kind="heading" accessibilityRole="header">
      {title}
    </AppText>
    {hint && (
      <AppText kind="small" color="textSoft">
        {hint}
      </AppText>
    )}
  </View>
);

const styles = StyleSheet.create({
  head: { backgroundColor: colors.card },
  cards: { gap: space.m },
  fields: { gap: space.xxl },
});
