import { useEffect, useRef } from 'react';
import { StyleSheet, View, type TextInstance } from 'react-native';

import type { SmsCode } from '../../hooks/useSmsCode';
import { moveFocus } from '../../platform/view/moveFocus';
import { Button, ButtonRow } from '../controls/Button';
import { SLIDER_TITLE, SliderCheck } from '../controls/SliderCheck';
import { colors, space } from '../tokens';
import { CancelButton } from './CloseButton';
import { useSecondTapGuard } from './SecondTap';
import { Sheet } from './Sheet';

interface Props {
  visible: boolean;
  title: string;
  /** Of the code that is asked for; it stands in the place of the form. */
  slider: SmsCode['slider'];
  /** Which of two steps this is. */
  step?: 1 | 2;
  /** Beginning with a `CodeProof`. */
  children: React.ReactNode;
  submitLabel: string;
  disabled?: boolean;
  busy: boolean;
  /** In the place of the buttons while somebody types by them. */
  keys?: React.ReactNode;
  /** What is filled in stays when it closes, and goes with the page around. */
  keeps?: boolean;
  onSubmit: () => void;
  onClose: () => void;
}

/** A change that a code proves. */
export function CodeSheet({
  visible,
  title,
  slider,
  step,
  children,
  submitLabel,
  disabled,
  busy,
  keys,
  keeps,
  onSubmit,
  onClose,
}: Props) {
  const heading = useRef<TextInstance>(null);
  const shown = useRef(step);
  useEffect(() => {
    const isNext = shown.current === 1 && step === 2;
    shown.current = step;
    // Who hears the sheet, or goes through it by keys, begins the second step at its title.
    if (isNext && heading.current) moveFocus(heading.current);
  }, [step]);
  // Where a button or key of one stood, the next may have another, or end: a second tap there would press it, or put it away.
  useSecondTapGuard(slider.visible ? 'slider' : keys ? 'keys' : step);

  if (slider.visible) {
    return (
      <Sheet visible={visible} title={SLIDER_TITLE} onClose={slider.onClose}>
        <SliderCheck onVerifySuccess={slider.onVerifySuccess} />
      </Sheet>
    );
  }
  return (
    <Sheet
      largeTitle
      keeps={keeps}
      visible={visible}
      title={title}
      titleRef={heading}
      onClose={onClose}
      footer={
        keys || (
          <ButtonRow>
            <CancelButton />
            <Button label={submitLabel} busy={busy} disabled={disabled} onPress={onSubmit} />
          </ButtonRow>
        )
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
