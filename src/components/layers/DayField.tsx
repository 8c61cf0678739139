import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { isDay, type Day } from '../../services/formats/calendar';
import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, radius, space, typography } from '../tokens';
import { Calendar } from './Calendar';
import { Sheet } from './Sheet';

interface Props {
  label: string;
  /** Papers may say "长期" in place of a day. */
  value?: Day;
  placeholder?: string;
  onChange: (day: Day) => void;
  earliest?: Day;
  latest?: Day;
  /** In whose month the calendar opens without a day. */
  opensAt?: Day;
}

/** A day that is picked from the calendar, which opens over the page, a sheet or a dialog. */
export function DayField({ label, value, placeholder, onChange, ...limits }: Props) {
  const [open, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <>
      <DayBox label={label} value={value} placeholder={placeholder} onPress={() => setOpen(true)} />
      <DaySheet {...{ title: label, value, ...limits }} visible={open} onPick={onChange} onClose={close} />
    </>
  );
}

interface SheetProps {
  visible: boolean;
  onClose: () => void;
  title: string;
  value?: Day;
  /** A press on a day chooses it, and closes the sheet. */
  onPick: (day: Day) => void;
  earliest?: Day;
  latest?: Day;
  /** In whose month the calendar opens without a value. */
  opensAt?: Day;
}

export function DaySheet({ visible, onClose, title, value, onPick, ...limits }: SheetProps) {
  const pick = (day: Day) => {
    onPick(day);
    onClose();
  };
  const chosen = value && isDay(value) ? value : undefined;
  return (
    <Sheet visible={visible} title={title} onClose={onClose}>
      <Calendar range={{ first: chosen, last: chosen }} onPick={pick} {...limits} />
    </Sheet>
  );
}

interface BoxProps {
  label: string;
  value?: Day;
  placeholder?: string;
  /** The calendar below is for this one. */
  active?: boolean;
  /** The list goes by it. */
  counts?: boolean;
  onPress: () => void;
}

export function DayBox({ label, value, placeholder = '请选择', active, counts, onPress }: BoxProps) {
  const { isNarrow } = useScreenSize();
  return (
    <Touchable
      accessibilityLabel={`${label}：${value ?? placeholder}`}
      chosen={active}
      style={[styles.box, isNarrow && styles.narrow, counts && styles.counts, active && styles.active]}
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
  // Two of them stand side by side on the smallest phones.
  asked: { fontSize: typography.small.fontSize },
});
