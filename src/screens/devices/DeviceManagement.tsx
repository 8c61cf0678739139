/*
 * Shows the signed-in devices and takes the user through removing one. A removal passes through
 * fixed steps: a question, the request together with a way to check its outcome on the server,
 * then the local change, a reload and a closing message. The device's id marks the removal as
 * running, which disables the button in that row. The same loader fills the screen and checks the
 * outcome, so both look at the same list.
 */
import { StyleSheet, View } from 'react-native';

import type { LoginDevice } from '../../api/account/security';
import { apiService } from '../../api/ApiService';
import { readRows } from '../../api/core/fields';
import { Card } from '../../components/base/Card';
import { Tag } from '../../components/controls/Badge';
import { IconButton } from '../../components/controls/IconButton';
import { BulletList } from '../../components/lists/BulletList';
import { Section } from '../../components/lists/ListRow';
import { LoadableContent } from '../../components/page/LoadableContent';
import { EmptyCard } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../components/page/Skeleton';
import { space } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useScreenData } from '../../hooks/useScreenData';
import { showAlertAndWait, showConfirm } from '../../platform/alerts/dialogs';
import { sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../services/exactlyOnce/showReasonIfNotDone';
import { DeviceCard } from './DeviceCard';
import { formatTime } from './times';

const MAX_DEVICES = 50;
/**
 * Declared outside the component, so the hook gets the same function on every render.
 */
const loadDevices = () => apiService.getDevices(1, MAX_DEVICES);

/** Lists the devices on which the user is signed in. All except this one can be signed out. */
export function DeviceManagement() {
  const devices = useScreenData(loadDevices);
  const { isBusy, run } = useOneAtATime();

  const handleRemoveDevice = ({ id, device_name }: LoginDevice) =>
    run(id, async (origin) => {
      // The question comes before anything is sent, so answering no leaves both the server and the
      // list untouched.
      const question = `确定要删除设备"${device_name}"吗？删除后该设备将需要重新登录。`;
      if (!(await showConfirm(origin, '确认删除', question, { yes: '确认删除', no: '取消', isDestructive: true })))
        return;
      await sendExactlyOnce(
        {
          kind: 'remove device',
          target: id,
          actionName: `设备「${device_name}」`,
          whereToCheck: '登录设备管理',
          // Tells whether the removal has taken effect by looking for the device in a fresh list.
          // For target 7, rows 5 and 9 give true, while rows 5 and 7 give false. The other fields
          // of the response are passed on unchanged.
          loadServerState: async ({ target }) => {
            const response = await loadDevices();
            return { ...response, data: !readRows(response.data?.list).some((device) => device.id === target) };
          },
          send: ({ target }) => apiService.removeDevice(target),
          failureMessage: '删除失败，请稍后重试',
        },
        async (removed, origin) => {
          // If this returns true, the row stays and no success message follows.
          if (showReasonIfNotDone(removed, origin)) return;
          // Takes the row away at once, without waiting for the server. The reload then brings in
          // the server's own list, and the message appears only after that.
          devices.setData((data) => ({ ...data, list: readRows(data.list).filter((device) => device.id !== id) }));
          await devices.reload();
          await showAlertAndWait(origin, '提示', '设备已删除', [{ text: '确定' }]);
        },
        origin,
      );
    });

  return (
    <Screen header={<ScreenHeader title="登录设备管理" />}>
      <Card>
        <BulletList title="设备管理说明" lines={EXPLANATION} />
      </Card>
      <LoadableContent screenData={devices} skeleton={<CardsSkeleton />}>
        {(data) => {
          // An empty name is replaced too, not just a missing one. Because this happens before the
          // rows are drawn, the card, the label of the remove button and the question in the
          // dialog use the same name.
          const list = readRows(data?.list).map((device) => ({
            ...device,
            device_name: device.device_name || '未知设备',
          }));
          return (
            <>
              <Section hasNoCard title={`已登录设备 (${list.length})`}>
                <View style={styles.list}>
                  {list.length === 0 && <EmptyCard icon="xshebeizhuangtai" title="暂无登录设备" />}
                  {list.map((device) => (
                    <Device
                      key={device.id}
                      device={device}
                      onRemove={isBusy(device.id) ? undefined : () => void handleRemoveDevice(device)}
                    />
                  ))}
                </View>
              </Section>
              <BulletList title="安全提示" lines={ADVICE} />
            </>
          );
        }}
      </LoadableContent>
    </Screen>
  );
}

const TYPES: Record<string, string> = { ios: 'iOS设备', android: 'Android设备', web: '网页端' };

/**
 * Without onRemove the button of another device is still visible but disabled, which is the state
 * during a removal. The current device has no button at all.
 */
function Device({ device, onRemove }: { device: LoginDevice; onRemove?: () => void }) {
  const { device_type, device_name, device_model, is_current, is_trusted } = device;
  const isCurrent = is_current === 1;
  // Tested separately instead of as the opposite of isCurrent. If the flag is neither 1 nor 0,
  // both are false, and the device gets no tag and no remove button.
  const isOther = is_current === 0;
  return (
    <DeviceCard
      deviceType={device_type}
      circleColor={isCurrent ? 'mint' : 'lilac'}
      name={device_name}
      tag={isCurrent ? <Tag label="当前设备" tone="success" /> : isOther && is_trusted === 1 && <Tag label="已信任" />}
      lines={[TYPES[device_type] ?? '未知设备', device_model]}
      rightContent={
        isOther && (
          <IconButton
            name="xshanchu"
            size={22}
            color="danger"
            label={`删除${device_name}`}
            disabled={!onRemove}
            style={styles.remove}
            onPress={onRemove}
          />
        )
      }
      details={{
        登录时间: device.login_time,
        最后活跃: formatTime(device.last_active_time),
        登录地点: device.location || '未知',
        IP地址: device.ip_address,
      }}
    />
  );
}

const EXPLANATION = [
  '您可以查看所有已登录的设备',
  '删除设备后，该设备需要重新登录',
  '如发现异常设备，请立即删除并修改密码',
];

const ADVICE = [
  '定期检查登录设备，发现异常设备及时删除',
  '建议在公共设备上使用后及时退出登录',
  '如发现账号异常，请立即修改密码并联系客服',
];

/**
 * The negative margin offsets the space around the icon, so the button takes up less room in the
 * head of the card.
 */
const styles = StyleSheet.create({ list: { gap: space.m }, remove: { margin: -space.s } });
