import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Button } from '../controls/Button';
import { IconButton } from '../controls/IconButton';
import { Dialog } from '../layers/Dialog';
import { colors, radius, space, type Color } from '../tokens';

interface TipProps {
  /** The word that is explained. */
  label: string;
  text: string;
}

/** A word with its meaning, which opens below it: one sentence that people read in passing. */
export function HelpTip({ label, text }: TipProps) {
  const [open, setOpen] = useState(false);
  return (
    <View style={styles.tip}>
      <View style={styles.head}>
        <AppText strong>{label}</AppText>
        <QuestionMark label={label} open={open} onPress={() => setOpen(!open)} />
      </View>
      {open && (
        <View accessibilityLiveRegion="polite" style={styles.bubble}>
          <View style={styles.point} />
          <AppText kind="small" color="onInk">
            {text}
          </AppText>
        </View>
      )}
    </View>
  );
}

interface DialogProps {
  title: string;
  text: string;
  /** Of the question mark, on a coloured ground. */
  color?: Color;
}

/** A question mark behind a figure; what it opens has a title of its own and waits for "知道了". */
export function HelpDialog({ title, text, color }: DialogProps) {
  const [open, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <>
      <QuestionMark label={title} color={color} onPress={() => setOpen(true)} />
      <Dialog visible={open} title={title} onClose={close}>
        <AppText color="textSoft">{text}</AppText>
        <Button kind="ink" label="知道了" onPress={close} />
      </Dialog>
    </>
  );
}

interface MarkProps {
  label: string;
  color?: Color;
  open?: boolean;
  onPress: () => void;
}

const QuestionMark = ({ label, color = 'textSoft', open, onPress }: MarkProps) => (
  <IconButton
    name="xbangzhuzhongxin"
    size={18}
    color={color}
    label={`${label}是什么`}
    aria-expanded={open}
    style={styles.mark}
    onPress={onPress}
  />
);

const styles = StyleSheet.create({
  tip: { alignItems: 'flex-start' },
  head: { flexDirection: 'row', alignItems: 'center' },
  mark: { width: 36 },
  bubble: {
    maxWidth: 280,
    marginTop: -space.xxs,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.ink,
  },
  /** Towards the question mark. */
  point: {
    position: 'absolute',
    top: -6,
    left: 56,
    width: 14,
    height: 14,
    borderRadius: 3,
    backgroundColor: colors.ink,
    transform: [{ rotate: '45deg' }],
  },
});
