import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { colors, space } from '../tokens';
import { Sheet } from './Sheet';
import { usePendingAction } from './usePendingAction';

export interface SheetAction {
  label: string;
  /** Shows the label in red, for an action that deletes something. */
  isDestructive?: boolean;
  onPress: () => void;
}

interface Props {
  visible: boolean;
  /**
   * Called after "取消" (cancel), after a press beside the sheet, and when an action is chosen. The action runs once the
   * sheet has closed.
   */
  onClose: () => void;
  title?: string;
  message?: string;
  actions: SheetAction[];
}

/** Bottom sheet with a list of actions and "取消" (cancel) at the end. For one or two actions, an alert is enough. */
export function ActionSheet({ visible, onClose, title, message, actions }: Props) {
  const { closeAndRun, runPendingAction } = usePendingAction(onClose);
  return (
    <Sheet
      unpadded
      hasCancelButton
      label={title ?? message}
      visible={visible}
      onClose={onClose}
      onClosed={runPendingAction}
    >
      {(title || message) && (
        <View style={styles.header}>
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
      {actions.map(({ label, isDestructive, onPress }) => (
        <Touchable
          key={label}
          accessibilityLabel={label}
          pressEffect="background"
          style={[styles.choice, styles.line]}
          onPress={() => closeAndRun(onPress)}
        >
          <AppText kind="lead" color={isDestructive ? 'danger' : 'text'} numberOfLines={1}>
            {label}
          </AppText>
        </Touchable>
      ))}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  header: { gap: space.xs, paddingTop: space.xl, paddingHorizontal: space.xl + space.xs, paddingBottom: space.l },
  choice: { height: 56, alignItems: 'center', justifyContent: 'center', paddingHorizontal: space.l },
  line: { borderTopWidth: 1, borderTopColor: colors.line },
});
