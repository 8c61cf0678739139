import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import type { GlyphName } from '../../../components/icons/glyphs';
import { Icon } from '../../../components/icons/Icon';
import { Loading } from '../../../components/page/PageState';
import { colors, space } from '../../../components/tokens';
import { useLatest } from '../../../hooks/useLatest';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert } from '../../../platform/alerts/alert';
import { getAudioDevices, setAudioDevice } from '../../../platform/media/audioOutput';

/** Offered where the phone doesn't tell its devices. */
const USUAL_DEVICES = ['Speaker', 'Bluetooth', 'Headset'];

const ICONS: Record<string, GlyphName> = { Speaker: 'speaker', Headset: 'headphones' };

/** Where the phone's sound comes out. It can't say which device that is now, so none is marked. */
export function OutputDevicePicker() {
  const { latest: devices } = useLatest('devices', loadDevices);
  const { run } = useOneAtATime();
  if (!devices) return <Loading label="加载设备列表…" />;
  return (
    <View>
      <AppText kind="small" color="textSoft" style={styles.hint}>
        选择要用于播报的输出设备：
      </AppText>
      {devices.map((name) => (
        <Touchable
          key={name}
          accessibilityLabel={name}
          feel="background"
          style={styles.device}
          onPress={() => void run(() => setDevice(name))}
        >
          <Icon name={ICONS[name] ?? 'bluetooth'} />
          <AppText kind="lead" numberOfLines={1} style={styles.name}>
            {name}
          </AppText>
          <Icon name="xyoujiantou" size={18} color="textFaint" />
        </Touchable>
      ))}
    </View>
  );
}

async function loadDevices(): Promise<string[]> {
  const devices = await getAudioDevices().catch(() => []);
  return devices.length > 0 ? devices : USUAL_DEVICES;
}

async function setDevice(name: string): Promise<void> {
  try {
    await setAudioDevice(name);
    showAlert('提示', `已切换到：${name}`);
  } catch (error) {
    showAlert('切换失败', (error instanceof Error && error.message) || '请稍后重试');
  }
}

const styles = StyleSheet.create({
  hint: { marginBottom: space.s },
  device: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.l,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  name: { flex: 1 },
});
