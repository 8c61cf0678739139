/*
 * Keeps one `open` flag for each help button: a press on the question mark sets it, while the
 * dialog's `onClose` and the "知道了" button clear it through the same `close`. The title serves
 * twice, as the heading of the dialog and in the label of the icon.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { AppText } from '../base/AppText';
import { Button } from '../controls/Button';
import { IconButton } from '../controls/IconButton';
import { Dialog } from '../layers/Dialog';
import type { Color } from '../tokens';

interface DialogProps {
  title: string;
  text: string;
  /** Colour of the question mark, for a coloured background. */
  color?: Color;
}

/** A question mark next to a number. It opens a dialog that explains the number. */
export function HelpButton({ title, text, color }: DialogProps) {
  const [open, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <>
      <QuestionMark label={title} color={color} onPress={() => setOpen(true)} />
      <Dialog closesOnBackdropPress visible={open} title={title} onClose={close}>
        <AppText color="textSoft">{text}</AppText>
        <Button kind="ink" label="知道了" onPress={close} />
      </Dialog>
    </>
  );
}

interface MarkProps {
  label: string;
  color?: Color;
  onPress: () => void;
}

/**
 * Without a `color`, `HelpButton` passes `undefined` on, so the default `textSoft` applies here. A
 * title such as "余额" gives the label "余额是什么".
 */
const QuestionMark = ({ label, color = 'textSoft', onPress }: MarkProps) => (
  <IconButton
    name="xbangzhuzhongxin"
    size={18}
    color={color}
    label={`${label}是什么`}
    style={styles.mark}
    onPress={onPress}
  />
);

const styles = StyleSheet.create({
  mark: { width: 36 },
});
