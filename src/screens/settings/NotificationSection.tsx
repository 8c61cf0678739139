/*
 * Renders one switch per notification channel and keeps them in step with the server.
 * `useScreenData` loads the stored settings, and `change` sends a single field and writes the
 * server's answer back into that data, from which the switches are drawn. A failed load adds an
 * error card with a retry below the switches.
 */
import type { NotificationSettings } from '../../api/account/preferences';
import { apiService } from '../../api/ApiService';
import { readFlag } from '../../api/core/fields';
import { SwitchRow } from '../../components/controls/SwitchRow';
import type { IconName } from '../../components/icons/iconShapes';
import { Section } from '../../components/lists/ListRow';
import { ErrorCard } from '../../components/page/PageState';
import { useScreenData } from '../../hooks/useScreenData';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';

interface Channel {
  /**
   * Used both to read the stored value and as the name of the property sent in an update.
   */
  field: keyof NotificationSettings;
  label: string;
  icon: IconName;
  /** Used if the server has no value for this channel yet. */
  defaultValue: boolean;
}

/**
 * The order here is the order on the screen.
 */
const CHANNELS: Channel[] = [
  { field: 'pushNotification', label: '推送通知', icon: 'bell', defaultValue: true },
  { field: 'smsNotification', label: '短信通知', icon: 'xdaipingjia', defaultValue: false },
  { field: 'emailNotification', label: '邮件通知', icon: 'xyouxiang', defaultValue: false },
];

/**
 * Switches for push messages, SMS and emails. Each switch moves only after the server has confirmed the change, and
 * then shows the server's value.
 */
export function NotificationSection() {
  // The data is partial because the server may leave out channels. With an empty object, each
  // channel falls back to its `defaultValue`: push on, SMS and email off.
  const settings = useScreenData<Partial<NotificationSettings>>(apiService.getNotificationSettings, {
    sharedKey: 'notification settings',
    whenEmpty: 'failed',
    whenEmptyAtFirst: {},
    whenRefused: {},
  });
  // Undefined as long as there is no data, in which case the switches get no value rather than a
  // default.
  const storedSettings = settings.data;

  const change = async (field: keyof NotificationSettings, wanted: boolean, origin: DialogOrigin) => {
    const { success, data, message, outcomeUnknown } = await apiService.updateNotificationSettings({ [field]: wanted });
    // Takes only the changed field from the answer and merges it into the latest data, so that a
    // change to another channel made in the meantime isn't overwritten. If the user turns SMS on
    // but the server answers with off, the switch shows off.
    if (success && data) return settings.setData((now) => ({ ...now, [field]: readFlag(data[field]) }));
    // Without a clear answer the server may have applied the change, so the settings are fetched
    // again before the message appears. A success without data isn't reloaded, but does get the
    // message.
    if (outcomeUnknown) await settings.reload();
    showAlert(origin, '提示', message || '更新失败，请稍后重试');
  };

  return (
    <>
      <Section title="通知设置">
        {CHANNELS.map(({ field, label, icon, defaultValue }) => (
          <SwitchRow
            key={field}
            icon={icon}
            label={label}
            on={storedSettings && readFlag(storedSettings[field] ?? defaultValue)}
            onChange={(wanted, origin) => change(field, wanted, origin)}
          />
        ))}
      </Section>
      {settings.failure && <ErrorCard message={settings.failure} onRetry={() => void settings.reload()} />}
    </>
  );
}
