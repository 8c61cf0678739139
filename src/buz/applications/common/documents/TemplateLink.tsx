import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Button } from '../../../../components/controls/Button';
import { TextLink } from '../../../../components/controls/TextLink';
import { Dialog } from '../../../../components/layers/Dialog';
import { colors, radius, space } from '../../../../components/tokens';

interface Props {
  linkLabel: string;
  title: string;
  closeLabel?: string;
  children: React.ReactNode;
}

/** A link that opens a dialog with a sample of a document, such as a letter of authorization. */
export function TemplateLink({ linkLabel, title, closeLabel = '关闭', children }: Props) {
  const [visible, setVisible] = useState(false);
  const hide = () => setVisible(false);
  return (
    <>
      <TextLink hasArrow label={linkLabel} onPress={() => setVisible(true)} />
      <Dialog visible={visible} title={title} onClose={hide}>
        {children}
        <Button kind="ink" size="medium" label={closeLabel} onPress={hide} />
      </Dialog>
    </>
  );
}

/** A grey box with the text of the sample, for the user to copy. */
export const TemplateBox = ({ children }: { children: React.ReactNode }) => (
  <View style={styles.sheet}>{children}</View>
);

const styles = StyleSheet.create({
  sheet: { gap: space.l, padding: space.l, borderRadius: radius.m, backgroundColor: colors.background },
});
