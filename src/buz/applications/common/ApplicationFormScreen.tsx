import { createContext, use, useEffect, useRef } from 'react';
import { StyleSheet, View, type ScrollViewInstance, type TextInstance } from 'react-native';

import { FormFields } from '../../../components/controls/FormFields';
import { FormHeading } from '../../../components/controls/FormHeading';
import { AnnouncedText } from '../../../components/page/AnnouncedText';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, space } from '../../../components/tokens';
import { moveAccessibilityFocus } from '../../../platform/view/moveAccessibilityFocus';
import { DraftButtonWithDialogs, type DraftTexts } from './DraftButtonWithDialogs';
import { StepBar } from './StepBar';
import type { ApplicationForm, ApplicationValues } from './useApplicationForm';

interface Props {
  title: string;
  /** Names of the steps. The introduction before the first step isn't one of them. */
  labels: readonly string[];
  /** Whether the step consists of cards instead of form fields. Cards need a grey background. */
  hasCards?: boolean;
  /**
   * Called by the back button. Leave it out if nothing comes before the current step: the button then closes the
   * screen.
   */
  stepBack?: () => void;
  children: React.ReactNode;
}

/** The screen around an application form: header, step bar and the button for the saved draft. */
export const ApplicationFormScreen = <Values extends ApplicationValues>({
  form,
  draftTexts,
  ...frame
}: Props & { form: ApplicationForm<Values>; draftTexts: DraftTexts }) => (
  <StepScreen
    step={form.values.step}
    right={<DraftButtonWithDialogs form={form} texts={draftTexts} />}
    note={
      form.isDraftTemporary && (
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
  /** Shown at the right end of the header. */
  right?: React.ReactNode;
  /** Shown below the header. It stays visible while the page scrolls. */
  note?: React.ReactNode;
}

const StepHeadingRefContext = createContext<React.RefObject<TextInstance | null> | undefined>(undefined);

/**
 * Returns the ref for the heading of a step. When the step changes, screen readers and the keyboard focus move to this
 * heading.
 */
export const useStepHeadingRef = () => use(StepHeadingRefContext);

/** The screen around a form with several steps. Each new step starts scrolled to the top. */
export function StepScreen({ step, right, note, title, labels, hasCards, stepBack, children }: StepProps) {
  const scrollRef = useRef<ScrollViewInstance>(null);
  const headingRef = useRef<TextInstance>(null);
  const shownStep = useRef(step);
  useEffect(() => {
    if (shownStep.current === step) return;
    shownStep.current = step;
    scrollRef.current?.scrollTo({ y: 0, animated: false });
    if (headingRef.current) moveAccessibilityFocus(headingRef.current);
  }, [step]);

  return (
    <Screen
      scrollRef={scrollRef}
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
      <StepHeadingRefContext value={headingRef}>
        {hasCards ? <View style={styles.cards}>{children}</View> : <FormFields>{children}</FormFields>}
      </StepHeadingRefContext>
    </Screen>
  );
}

export const StepHeading = (texts: { title: string; hint?: string }) => (
  <FormHeading ref={useStepHeadingRef()} {...texts} />
);

const styles = StyleSheet.create({
  head: { backgroundColor: colors.card },
  cards: { gap: space.m, paddingTop: space.s },
  note: { paddingHorizontal: space.l, paddingBottom: space.m },
});
