/*
 * Shows a sheet with a row of targets, each an icon over a pastel disc with its label below. A
 * press does not run the target's action directly: it passes through the pending action hook,
 * which is tied to both the closing of the sheet and the moment after it.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import { pastelColors, radius, space } from '../tokens';
import { Sheet } from './Sheet';
import { usePendingAction } from './usePendingAction';

export interface ShareTarget {
  /**
   * Also the React key and the name for screen readers, so it must differ between the targets of
   * one sheet.
   */
  label: string;
  icon: IconName;
  onPress: () => void;
}

interface Props {
  visible: boolean;
  /**
   * Called after "取消" (cancel), after a press beside the sheet, and when a target is chosen. The `onPress` of the
   * target runs once the sheet has closed.
   */
  onClose: () => void;
  title: string;
  hint?: string;
  targets: ShareTarget[];
}

/**
 * Given out by position and repeated after six, so a seventh target is mint again.
 */
const LIGHTS = [
  pastelColors.mint,
  pastelColors.butter,
  pastelColors.sky,
  pastelColors.lilac,
  pastelColors.rose,
  pastelColors.peach,
];

export function ShareSheet({ visible, onClose, title, hint, targets }: Props) {
  // Both halves are needed: `closeAndRun` takes the action at the press, and the sheet's
  // `onClosed` must receive `runPendingAction` for it to run.
  const { closeAndRun, runPendingAction } = usePendingAction(onClose);
  return (
    <Sheet unpadded hasCancelButton visible={visible} title={title} onClose={onClose} onClosed={runPendingAction}>
      {hint && (
        <AppText kind="small" color="textSoft" style={styles.hint}>
          {hint}
        </AppText>
      )}
      <View style={styles.ways}>
        {targets.map(({ label, icon, onPress }, index) => (
          <Touchable key={label} accessibilityLabel={label} style={styles.way} onPress={() => closeAndRun(onPress)}>
            <View style={styles.icon}>
              <View style={[styles.light, { backgroundColor: LIGHTS[index % LIGHTS.length] }]} />
              <View>
                <Icon name={icon} size={28} color="ink" />
              </View>
            </View>
            <AppText kind="small" center>
              {label}
            </AppText>
          </Touchable>
        ))}
      </View>
    </Sheet>
  );
}

/**
 * Three targets fit in a row, and a fourth wraps to the next. The disc is drawn before the icon
 * and out of the layout, so it lies beneath it in the lower right corner.
 */
const styles = StyleSheet.create({
  hint: { paddingHorizontal: space.xl },
  ways: { flexDirection: 'row', flexWrap: 'wrap', padding: space.s, paddingTop: space.xl },
  way: { width: '33.33%', alignItems: 'center', gap: space.xs, paddingHorizontal: space.s, paddingBottom: space.l },
  icon: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  light: { position: 'absolute', right: 0, bottom: 0, width: 32, height: 32, borderRadius: radius.full },
});
