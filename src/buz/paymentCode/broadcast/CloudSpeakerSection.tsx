import { StyleSheet, View } from 'react-native';

import type { CloudSpeakerSettings } from '../../../api/account/shopSettings';
import { apiService } from '../../../api/ApiService';
import { readNumber, readText } from '../../../api/core/fields';
import { Button } from '../../../components/controls/Button';
import { RadioGroup } from '../../../components/controls/RadioGroup';
import { TextField } from '../../../components/controls/TextField';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { FormSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import type { Check } from '../../../hooks/useFieldErrors';
import { useForm } from '../../../hooks/useForm';
import { useScreenData } from '../../../hooks/useScreenData';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { isBroadcastMode, isRepeatCount } from '../../../services/payment/outputBroadcast';
import { AnnouncementOptions } from './AnnouncementOptions';

const VOLUMES = [
  { key: 'low', label: '低' },
  { key: 'medium', label: '中' },
  { key: 'high', label: '高' },
] as const;

interface Props {
  /** The parent component holds the form, so that the user's input isn't lost if the session ends. */
  form: ReturnType<typeof useSpeakerForm>;
  /**
   * Call this before saving. It returns a function that closes the sheet afterwards, unless the user has already done
   * so.
   */
  beginClose: () => () => void;
}

/** Returns the form for the speaker's settings. Its values are only those that the user has changed. */
export const useSpeakerForm = () =>
  useForm<Partial<CloudSpeakerSettings>>({ kind: 'cloud speaker', recordId: 'own' }, {}, { check: getSpeakerChecks });

const getSpeakerChecks = ({ device_id = '' }: Partial<CloudSpeakerSettings>): Check<CloudSpeakerSettings>[] => [
  [!device_id.trim() && '请填写音响设备ID', 'device_id'],
];

/** Settings of the cloud speaker, which announces payments without the phone. */
export function CloudSpeakerSection(props: Props) {
  const settings = useScreenData<Partial<CloudSpeakerSettings>>(apiService.getCloudSpeakerSettings, {
    whenEmpty: {},
    whenRefused: {},
    // Shared, so that new settings also appear if the user closes and reopens the sheet while they are being saved.
    sharedKey: 'cloud speaker',
  });
  return (
    <LoadableContent screenData={settings} skeleton={<FormSkeleton />}>
      {(stored) => <SpeakerSettings stored={stored} onSaved={(saved) => settings.setData(() => saved)} {...props} />}
    </LoadableContent>
  );
}

/** Replaces missing or unknown values with defaults. */
const withDefaults = (stored: Partial<CloudSpeakerSettings>): CloudSpeakerSettings => {
  const { device_id, volume, broadcast_mode, repeat_count } = stored;
  const count = readNumber(repeat_count);
  return {
    device_id: readText(device_id),
    volume: VOLUMES.find(({ key }) => key === volume)?.key ?? 'medium',
    broadcast_mode: isBroadcastMode(broadcast_mode) ? broadcast_mode : 'full',
    repeat_count: isRepeatCount(count) ? count : 1,
  };
};

interface SettingsProps extends Props {
  stored: Partial<CloudSpeakerSettings>;
  onSaved: (saved: CloudSpeakerSettings) => void;
}

function SpeakerSettings({ stored, onSaved, form, beginClose }: SettingsProps) {
  const { change, submit, errorProps, busy } = form;
  const settings = { ...withDefaults(stored), ...form.values };
  const save = async (_form: Partial<CloudSpeakerSettings>, origin: DialogOrigin) => {
    const close = beginClose();
    const device_id = settings.device_id.trim();
    const sent = { ...settings, device_id };
    const { success, message } = await apiService.saveCloudSpeakerSettings(sent);
    if (success) {
      onSaved(sent);
      close();
      form.reset();
    }
    showAlert(
      { ...origin, actionName: `云音响 ${device_id}` },
      '提示',
      success ? '云音响设置已保存' : message || '保存失败',
    );
    return success;
  };

  return (
    <View style={styles.form}>
      <TextField
        required
        label="设备ID（SN号）"
        placeholder="请输入音响机身或包装上的设备ID"
        hint="设备ID通常贴在音响机身或包装盒上，用于绑定本店铺收款播报"
        autoCapitalize="none"
        autoCorrect={false}
        value={settings.device_id}
        onChangeText={(device_id) => change({ device_id })}
        {...errorProps('device_id')}
      />
      <RadioGroup
        label="音量"
        options={VOLUMES}
        selectedKey={settings.volume}
        onSelect={(volume) => change({ volume })}
      />
      <AnnouncementOptions settings={settings} onChange={change} />
      <Button label="保存设置" busy={busy} onPress={() => void submit(save, getSpeakerChecks(settings))} />
    </View>
  );
}

const styles = StyleSheet.create({ form: { gap: space.xl } });
