import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { isValidDay, type Day } from '../../services/formats/calendar';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, radius, space, typography } from '../tokens';
import { Calendar } from './Calendar';
import { Sheet } from './Sheet';

interface Props {
  label: string;
  /** Documents may have "长期" (never expires) instead of a day. */
  value?: Day;
  placeholder?: string;
  onChange: (day: Day) => void;
  earliest?: Day;
  latest?: Day;
  /** If no day is selected, the calendar opens in the month of this day. */
  opensAt?: Day;
}

/** Shows a day. Pressing it opens a calendar in a sheet. */
export function DayField({ label, value, placeholder, onChange, ...limits }: Props) {
  const [open, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <>
      <DayBox label={label} value={value} placeholder={placeholder} onPress={() => setOpen(true)} />
      <DayPickerSheet {...{ title: label, value, ...limits }} visible={open} onPick={onChange} onClose={close} />
    </>
  );
}

interface SheetProps {
  visible: boolean;
  onClose: () => void;
  title: string;
  value?: Day;
  /** Called when the user presses a day. The sheet then closes. */
  onPick: (day: Day) => void;
  earliest?: Day;
  latest?: Day;
  /** If no day is selected, the calendar opens in the month of this day. */
  opensAt?: Day;
}

export function DayPickerSheet({ visible, onClose, title, value, onPick, opensAt, ...limits }: SheetProps) {
  const pick = (day: Day) => {
    onPick(day);
    onClose();
  };
  const chosen = value && isValidDay(value) ? value : undefined;
  return (
    <Sheet visible={visible} title={title} onClose={onClose}>
      <Calendar range={{ first: chosen, last: chosen }} onPick={pick} opensAt={chosen ?? opensAt} {...limits} />
    </Sheet>
  );
}

interface BoxProps {
  label: string;
  value?: Day;
  placeholder?: string;
  /** Whether a press in the calendar changes this day. */
  active?: boolean;
  /** Whether the list is currently filtered by this day. */
  isApplied?: boolean;
  onPress: () => void;
}

export function DayBox({ label, value, placeholder = '请选择', active, isApplied, onPress }: BoxProps) {
  const { isNarrow } = useScreenSize();
  return (
    <Touchable
      accessibilityLabel={`${label}：${value ?? placeholder}`}
      selected={active}
      style={[styles.box, isNarrow && styles.narrow, isApplied && styles.counts, active && styles.active]}
      onPress={onPress}
    >
      <AppText kind="caption" color="textSoft">
        {label}
      </AppText>
      <AppText
        kind={value ? 'lead' : 'body'}
        color={value ? 'text' : 'textFaint'}
        style={[styles.day, !value && styles.asked]}
      >
        {value ?? placeholder}
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  box: {
    paddingVertical: space.s - 2,
    paddingHorizontal: space.l - 2,
    borderWidth: 2,
    borderColor: colors.background,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  narrow: { paddingHorizontal: space.s },
  counts: { borderColor: colors.accentSoft, backgroundColor: colors.accentSoft },
  active: { borderColor: colors.accent, backgroundColor: colors.card },
  day: { fontVariant: ['tabular-nums'] },
  // Smaller font, so that two placeholders fit side by side on the smallest phones.
  asked: { fontSize: typography.small.fontSize },
});
