/*
 * Shows a text link that opens a dialog with a sample in it, and offers a padded sheet to set the
 * sample's words on. Whether the dialog is open is kept here, so a parent passes texts and
 * children and needs no state for it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Button } from '../../../../components/controls/Button';
import { TextLink } from '../../../../components/controls/TextLink';
import { Dialog } from '../../../../components/layers/Dialog';
import { colors, radius, space } from '../../../../components/tokens';

interface Props {
  /** Of the way to it. */
  link: string;
  title: string;
  close?: string;
  children: React.ReactNode;
}

/** A sample of a paper that people write or get themselves. */
export function Template({ link, title, close = '关闭', children }: Props) {
  const [visible, setVisible] = useState(false);
  // Shared by the dialog's onClose and the button below the sample, so both ways out end in the
  // same state.
  const hide = () => setVisible(false);
  return (
    <>
      <TextLink hasArrow label={link} onPress={() => setVisible(true)} />
      <Dialog visible={visible} title={title} onClose={hide}>
        {children}
        <Button kind="ink" size="medium" label={close} onPress={hide} />
      </Dialog>
    </>
  );
}

/** The words of one, to be copied. */
export const TemplateWords = ({ children }: { children: React.ReactNode }) => (
  <View style={styles.sheet}>{children}</View>
);

const styles = StyleSheet.create({
  sheet: { gap: space.l, padding: space.l, borderRadius: radius.m, backgroundColor: colors.background },
});
