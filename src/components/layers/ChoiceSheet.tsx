import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, space } from '../tokens';
import { Sheet } from './Sheet';
import { useAfterwards } from './useAfterwards';

export interface Choice {
  label: string;
  /** It takes something away. */
  danger?: boolean;
  onPress: () => void;
}

interface Props {
  visible: boolean;
  /** By "取消", a touch beside it, or a choice, which is carried out once the sheet has gone. */
  onClose: () => void;
  title?: string;
  message?: string;
  choices: Choice[];
}

/** Any number of things to do with what was pressed; "取消" stands last. Up to two fit an alert as well. */
export function ChoiceSheet({ visible, onClose, title, message, choices }: Props) {
  const { choose, carryOut } = useAfterwards(onClose);
  return (
    <Sheet flush cancel label={title ?? message} visible={visible} onClose={onClose} onGone={carryOut}>
      {(title || message) && (
        <View style={styles.head}>
          {title && (
            <AppText kind="title" center accessibilityRole="header">
              {title}
            </AppText>
          )}
          {message && (
            <AppText kind="small" color="textSoft" center>
              {message}
            </AppText>
          )}
        </View>
      )}
      {choices.map(({ label, danger, onPress }) => (
        <Touchable
          key={label}
          accessibilityLabel={label}
          feel="background"
          style={[styles.choice, styles.line]}
          onPress={() => choose(onPress)}
        >
          <AppText kind="lead" color={danger ? 'danger' : 'text'} numberOfLines={1}>
            {label}
          </AppText>
        </Touchable>
      ))}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.xs, paddingTop: space.xl, paddingHorizontal: space.xl + space.xs, paddingBottom: space.l },
  choice: { height: 56, alignItems: 'center', justifyContent: 'center', paddingHorizontal: space.l },
  line: { borderTopWidth: 1, borderTopColor: colors.line },
});
