import { createContext, use, useEffect, useRef } from 'react';
import { StyleSheet, View, type ScrollViewInstance, type TextInstance } from 'react-native';

import { FormFields } from '../../../components/controls/FormFields';
import { FormHeading } from '../../../components/controls/FormHeading';
import { AnnouncedText } from '../../../components/page/AnnouncedText';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, space } from '../../../components/tokens';
import { moveAccessibilityFocus } from '../../../platform/view/moveAccessibilityFocus';
import { DraftBox, type DraftWords } from './DraftBox';
import { StepBar } from './StepBar';
import type { ApplicationForm, ApplicationValues } from './useApplicationForm';

interface Props {
  title: string;
  /** Of the steps after the page that explains them. */
  labels: readonly string[];
  /** The step is made of cards, and not of fields. */
  hasCards?: boolean;
  /** None at the first step of a page that has nothing before it. */
  stepBack?: () => void;
  children: React.ReactNode;
}

/** The page around an application that is kept as a draft while it is filled in. */
export const ApplicationFrame = <Values extends ApplicationValues>({
  form,
  draftWords,
  ...frame
}: Props & { form: ApplicationForm<Values>; draftWords: DraftWords }) => (
  <StepFrame
    step={form.values.step}
    right={<DraftBox form={form} words={draftWords} />}
    note={
      form.isDraftShortLived && (
        <AnnouncedText color="warning" style={styles.note}>
          存储空间不足，草稿只能保留到关闭应用为止。请清理空间，或填完后直接提交。
        </AnnouncedText>
      )
    }
    {...frame}
  />
);

interface StepProps extends Props {
  step: number;
  /** At the end of the head. */
  right?: React.ReactNode;
  /** Stays under the head. */
  note?: React.ReactNode;
}

const StepTitle = createContext<React.RefObject<TextInstance | null> | undefined>(undefined);

/** For the heading that a step begins with: who hears the page, or goes through it by keys, begins there, too. */
export const useStepTitle = () => use(StepTitle);

/** The page around a long form: the way back and the steps. Each step starts at its top. */
export function StepFrame({ step, right, note, title, labels, hasCards, stepBack, children }: StepProps) {
  const page = useRef<ScrollViewInstance>(null);
  const stepTitle = useRef<TextInstance>(null);
  const shown = useRef(step);
  useEffect(() => {
    if (shown.current === step) return;
    shown.current = step;
    page.current?.scrollTo({ y: 0, animated: false });
    if (stepTitle.current) moveAccessibilityFocus(stepTitle.current);
  }, [step]);

  return (
    <Screen
      scrollRef={page}
      stepBack={stepBack}
      background={hasCards ? 'background' : 'card'}
      header={
        <View style={step > 0 && styles.head}>
          <ScreenHeader transparent title={title} right={right} onBack={stepBack} />
          {step > 0 && <StepBar labels={labels} step={step} />}
          {note}
        </View>
      }
    >
      <StepTitle value={stepTitle}>
        {hasCards ? <View style={styles.cards}>{children}</View> : <FormFields>{children}</FormFields>}
      </StepTitle>
    </Screen>
  );
}

/** What a step is about. */
export const StepHead = (words: { title: string; hint?: string }) => <FormHeading ref={useStepTitle()} {...words} />;

const styles = StyleSheet.create({
  head: { backgroundColor: colors.card },
  cards: { gap: space.m, paddingTop: space.s },
  note: { paddingHorizontal: space.l, paddingBottom: space.m },
});
