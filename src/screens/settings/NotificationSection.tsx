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
  field: keyof NotificationSettings;
  label: string;
  icon: IconName;
  /** How it stands as long as the user has chosen nothing. */
  usually: boolean;
}

const CHANNELS: Channel[] = [
  { field: 'pushNotification', label: '推送通知', icon: 'bell', usually: true },
  { field: 'smsNotification', label: '短信通知', icon: 'xdaipingjia', usually: false },
  { field: 'emailNotification', label: '邮件通知', icon: 'xyouxiang', usually: false },
];

/** How the platform may reach the user. A switch moves once the server has taken the change, to where it says. */
export function NotificationSection() {
  const settings = useScreenData<Partial<NotificationSettings>>(apiService.getNotificationSettings, {
    sharedKey: 'notification settings',
    whenEmpty: 'failed',
    whenEmptyAtFirst: {},
    whenRefused: {},
  });
  const held = settings.data;

  const change = async (field: keyof NotificationSettings, wanted: boolean, origin: DialogOrigin) => {
    const { success, data, message, outcomeUnknown } = await apiService.updateNotificationSettings({ [field]: wanted });
    if (success && data) return settings.setData((now) => ({ ...now, [field]: readFlag(data[field]) }));
    if (outcomeUnknown) await settings.reload();
    showAlert(origin, '提示', message || '更新失败，请稍后重试');
  };

  return (
    <>
      <Section title="通知设置">
        {CHANNELS.map(({ field, label, icon, usually }) => (
          <SwitchRow
            key={field}
            icon={icon}
            label={label}
            on={held && readFlag(held[field] ?? usually)}
            onChange={(wanted, origin) => change(field, wanted, origin)}
          />
        ))}
      </Section>
      {settings.failure && <ErrorCard message={settings.failure} onRetry={() => void settings.reload()} />}
    </>
  );
}
