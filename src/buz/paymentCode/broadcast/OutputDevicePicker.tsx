/*
 * Shows the platform's help text on choosing an audio output and, if the platform offers a way to
 * open the settings, a button for it.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { space } from '../../../components/tokens';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { audioOutputHelp } from '../../../platform/media/audioOutputHelp';

/** Opens the phone's own settings, where the user can choose the output device. */
export const OutputDevicePicker = () => (
  <View style={styles.choice}>
    <AppText kind="small" color="textSoft">
      {audioOutputHelp.text}
    </AppText>
    {audioOutputHelp.openSettings && (
      <Button label="打开蓝牙设置" kind="outline" onPress={() => void openBluetoothSettings()} />
    )}
  </View>
);

/**
 * The origin is created at the press, before the wait, so a later failure alert still refers to
 * this action.
 */
const openBluetoothSettings = () => {
  const origin = { ...createDialogOrigin(), actionName: '打开蓝牙设置' };
  // Without openSettings, the optional call skips the catch as well and returns undefined.
  return audioOutputHelp
    .openSettings?.()
    .catch(() => showAlert(origin, '提示', '无法打开，请在系统设置里选择播放设备'));
};

const styles = StyleSheet.create({ choice: { gap: space.m } });
