import { useEffect, useRef } from 'react';
import { StyleSheet, View, type TextInstance } from 'react-native';

import type { SmsCode } from '../../hooks/useSmsCode';
import { moveAccessibilityFocus } from '../../platform/view/moveAccessibilityFocus';
import { Button, ButtonRow } from '../controls/Button';
import { SLIDE_VERIFY_TITLE, SlideVerifyContent } from '../controls/SlideVerifyDialog';
import { colors, space } from '../tokens';
import { CancelButton } from './CloseButtons';
import { useDoubleTapGuard } from './DoubleTapShield';
import { Sheet } from './Sheet';

interface Props {
  visible: boolean;
  title: string;
  /** Slider check of `useSmsCode`. While it is visible, it replaces the form. */
  slider: SmsCode['slider'];
  /** Current step of a change that has two steps. Shown as a progress bar. */
  step?: 1 | 2;
  /** The form, which begins with `ContactVerificationFields`. */
  children: React.ReactNode;
  submitLabel: string;
  disabled?: boolean;
  busy: boolean;
  /**
   * Closes the sheet without asking about unsaved input. Set it for a form that belongs to the page: its input is kept,
   * and the page asks before the user leaves.
   */
  keepsInput?: boolean;
  onSubmit: () => void;
  onClose: () => void;
}

/** Bottom sheet with a form that the user confirms by a verification code, for example to change the phone number. */
export function VerifiedFormSheet({
  visible,
  title,
  slider,
  step,
  children,
  submitLabel,
  disabled,
  busy,
  keepsInput,
  onSubmit,
  onClose,
}: Props) {
  const heading = useRef<TextInstance>(null);
  const shown = useRef(step);
  useEffect(() => {
    const isNext = shown.current === 1 && step === 2;
    shown.current = step;
    // Screen readers and keyboard users start the second step at its title.
    if (isNext && heading.current) moveAccessibilityFocus(heading.current);
  }, [step]);
  // Ignore the second tap of a double tap when the step changes, or when the slider appears or disappears: there may
  // then be another button in the same place.
  useDoubleTapGuard(slider.visible ? 'slider' : step);

  if (slider.visible) {
    return (
      <Sheet visible={visible} title={SLIDE_VERIFY_TITLE} onClose={slider.onClose}>
        <SlideVerifyContent onVerifySuccess={slider.onVerifySuccess} />
      </Sheet>
    );
  }
  return (
    <Sheet
      largeTitle
      keepsInput={keepsInput}
      visible={visible}
      title={title}
      titleRef={heading}
      onClose={onClose}
      footer={
        <ButtonRow>
          <CancelButton />
          <Button label={submitLabel} busy={busy} disabled={disabled} onPress={onSubmit} />
        </ButtonRow>
      }
    >
      {step && (
        <View aria-hidden style={styles.steps}>
          <View style={[styles.step, styles.done]} />
          <View style={[styles.step, step === 2 && styles.done]} />
        </View>
      )}
      <View style={styles.form}>{children}</View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  steps: { flexDirection: 'row', gap: space.xs, paddingBottom: space.s },
  step: { flex: 1, height: 4, borderRadius: 2, backgroundColor: colors.sunken },
  done: { backgroundColor: colors.accent },
  form: { gap: space.xl },
});
