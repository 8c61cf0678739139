/*
 * Shows the platform's hint about audio output, with a button to the settings where the platform
 * has a way to open them. If opening fails, an alert tells the user to choose the playback device
 * in the system settings.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { space } from '../../../components/tokens';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { audioOutputHelp } from '../../../platform/media/audioOutputHelp';

/** Leads to where the phone itself lets people choose the device. */
export const OutputDevicePicker = () => (
  <View style={styles.choice}>
    <AppText kind="small" color="textSoft">
      {audioOutputHelp.text}
    </AppText>
    {audioOutputHelp.openSettings && <Button label="打开蓝牙设置" kind="outline" onPress={() => void open()} />}
  </View>
);

const open = () => {
  // Made before the settings open, so an alert after a failure still refers to the tap that
  // started it.
  const origin = { ...createDialogOrigin(), actionName: '打开蓝牙设置' };
  return audioOutputHelp
    .openSettings?.()
    .catch(() => showAlert(origin, '提示', '无法打开，请在系统设置里选择播放设备'));
};

const styles = StyleSheet.create({ choice: { gap: space.m } });
