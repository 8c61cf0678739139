/*
 * Lets the user pick an output device and set how the phone announces payments. Stored settings
 * are loaded first, the user's choices are laid over them, and the merged result is what gets
 * displayed and saved.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { space } from '../../../components/tokens';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../../platform/getUserErrorMessage';
import {
  getOutputBroadcastSettings,
  setOutputBroadcastSettings,
  type OutputBroadcastSettings,
} from '../../../services/payment/outputBroadcast';
import { AnnouncementOptions } from './AnnouncementOptions';
import { OutputDevicePicker } from './OutputDevicePicker';

/** Announcements by the phone itself, or by a connected device such as a Bluetooth speaker. */
export function PhoneAnnouncementSection() {
  // Undefined until the settings have been read. Until then the options are left out and the save
  // button is disabled.
  const { data: stored } = useLatestResult('settings', getOutputBroadcastSettings);
  // Holds only what the user has chosen since this section was mounted.
  const [changes, setChanges] = useState<Partial<OutputBroadcastSettings>>({});
  // The changes come last so that they win: a stored repeat_count of 1 with a change to 3 gives 3,
  // while the stored broadcast_mode remains.
  const settings = stored && { ...stored, ...changes };

  // Failures end in an alert here, so the button can ignore the returned promise.
  const save = async (wanted: OutputBroadcastSettings) => {
    const origin = { ...createDialogOrigin(), actionName: '播放选项' };
    try {
      await setOutputBroadcastSettings(wanted);
      showAlert(origin, '提示', '播放选项已保存，将应用于本机/蓝牙收款播报');
    } catch (error) {
      showAlert(origin, '提示', getUserErrorMessage(error, '保存失败'));
    }
  };
  return (
    <View style={styles.page}>
      <View>
        <AppText kind="title" accessibilityRole="header">
          选择播放设备
        </AppText>
        <AppText kind="small" color="textSoft">
          收款播报将从所选设备播放。请先确保蓝牙/AirPlay 设备已在系统设置中连接。
        </AppText>
        <OutputDevicePicker />
      </View>
      {settings && (
        <AnnouncementOptions
          settings={settings}
          onChange={(next) => setChanges((before) => ({ ...before, ...next }))}
        />
      )}
      <Button label="保存设置" disabled={!settings} onPress={() => settings && void save(settings)} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { gap: space.xl } });
