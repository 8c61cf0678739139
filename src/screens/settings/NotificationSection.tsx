import { useEffect, useState } from 'react';

import type { NotificationSettings } from '../../api/account/preferences';
import { apiService } from '../../api/ApiService';
import { SwitchRow } from '../../components/controls/SwitchRow';
import { Section } from '../../components/lists/Row';
import { showAlert } from '../../platform/alert';

/** How the platform may reach the user. A switch moves once the server has taken the change, to where it says. */
export function NotificationSection() {
  const [held, setHeld] = useState<NotificationSettings>({
    pushNotification: true,
    smsNotification: false,
    emailNotification: false,
  });

  useEffect(() => {
    void loadNotificationSettings().then((settings) => settings && setHeld(settings));
  }, []);

  const change = async (field: keyof NotificationSettings, wanted: boolean) => {
    const { success, data, message } = await apiService.updateNotificationSettings({ [field]: wanted });
    if (success && data) setHeld((settings) => ({ ...settings, [field]: Boolean(data[field]) }));
    else showAlert('提示', message || '更新失败，请稍后重试');
  };
  const handlePushNotificationChange = (wanted: boolean) => change('pushNotification', wanted);
  const handleSmsNotificationChange = (wanted: boolean) => change('smsNotification', wanted);
  const handleEmailNotificationChange = (wanted: boolean) => change('emailNotification', wanted);

  return (
    <Section title="通知设置">
      <SwitchRow icon="bell" label="推送通知" on={held.pushNotification} onChange={handlePushNotificationChange} />
      <SwitchRow
        icon="xxiaoxi-zhihui"
        label="短信通知"
        on={held.smsNotification}
        onChange={handleSmsNotificationChange}
      />
      <SwitchRow
        icon="xyouxiang"
        label="邮件通知"
        on={held.emailNotification}
        onChange={handleEmailNotificationChange}
      />
    </Section>
  );
}

async function loadNotificationSettings(): Promise<NotificationSettings | undefined> {
  const { success, data } = await apiService.getNotificationSettings();
  if (!success || !data) return undefined;
  return {
    pushNotification: data.pushNotification ?? true,
    smsNotification: data.smsNotification ?? false,
    emailNotification: data.emailNotification ?? false,
  };
}
