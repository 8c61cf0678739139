/*
 * Shows sign-in attempts as cards below filter chips and a bar with counts. The selected filter is
 * the only state kept here. It goes into the request, and the rows that come back aren't filtered
 * again. The counts are worked out from those same rows on each render, so they follow the filter
 * as well.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { LoginRecord } from '../../api/account/security';
import { apiService } from '../../api/ApiService';
import { readRows } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { NumberText } from '../../components/base/NumberText';
import { Tag } from '../../components/controls/Badge';
import { Chip } from '../../components/controls/Chip';
import { BulletList } from '../../components/lists/BulletList';
import { LoadableContent } from '../../components/page/LoadableContent';
import { EmptyCard } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../components/page/Skeleton';
import { colors, radius, space, type Color } from '../../components/tokens';
import { useScreenData } from '../../hooks/useScreenData';
import { DeviceCard } from './DeviceCard';
import { formatRecordTime } from './times';

const MAX_RECORDS = 50;

/**
 * The keys are sent to the server as they are. 'success' and 'failed' are also the status values
 * that the records are compared with below, so the two must stay in step.
 */
const FILTERS = [
  { key: 'all', label: '全部' },
  { key: 'success', label: '成功' },
  { key: 'failed', label: '失败' },
];

/** Lists the latest attempts to sign in to the account, including the failed ones. */
export function LoginHistory() {
  const [filter, setFilter] = useState('all');
  // The filter serves as the key of the data and reaches the loader as `wanted`. The fallback for
  // a refusal is an empty list, for which the page shows three zeros and the empty card.
  const history = useScreenData(filter, (wanted) => apiService.getLoginHistory(1, MAX_RECORDS, wanted), {
    whenEmpty: 'failed',
    whenRefused: { list: [] },
  });

  return (
    <Screen header={<ScreenHeader title="登录记录" />}>
      <View style={styles.filters}>
        {FILTERS.map(({ key, label }) => (
          <Chip key={key} label={label} selected={key === filter} onPress={() => setFilter(key)} />
        ))}
      </View>
      <LoadableContent screenData={history} skeleton={<CardsSkeleton />}>
        {(data) => {
          const records = readRows(data?.list);
          // Counts within the loaded rows, not within the whole history. Two successes and one
          // failure give 2, 1 and a total of 3. With the filter 失败 and three failed rows, the bar
          // shows 0, 3 and 3. A record with another status would add to the total only.
          const countOf = (status: string) => records.filter((record) => record.status === status).length;
          return (
            <>
              <View style={styles.list}>
                <Card style={styles.counts}>
                  <Count label="成功登录" count={countOf('success')} color="success" />
                  <View style={styles.line} />
                  <Count label="失败登录" count={countOf('failed')} color="danger" />
                  <View style={styles.line} />
                  <Count label="总记录" count={records.length} color="text" />
                </Card>
                {records.length === 0 && <EmptyCard icon="xbijijilu" title="暂无登录记录" />}
                {records.map((record) => (
                  <Attempt key={record.id} record={record} />
                ))}
              </View>
              <BulletList title="安全提示" lines={ADVICE} />
            </>
          );
        }}
      </LoadableContent>
    </Screen>
  );
}

const Count = ({ label, count, color }: { label: string; count: number; color: Color }) => (
  <View style={styles.count}>
    <NumberText size="m" color={color}>
      {count}
    </NumberText>
    <AppText kind="small" color="textSoft">
      {label}
    </AppText>
  </View>
);

/**
 * A method without an entry here is shown as 其他方式 (another way).
 */
const METHODS: Record<string, string> = {
  password: '密码登录',
  code: '验证码登录',
  wechat: '微信登录',
  apple: '苹果登录',
};

function Attempt({ record }: { record: LoginRecord }) {
  // An empty or missing logout_time becomes undefined, which makes DeviceCard leave out the row
  // 退出时间. A missing location is different: its row stays and says 未知 (unknown).
  const { status, login_time, logout_time, failure_reason } = record;
  // Whatever isn't exactly 'success' gets the rose disc and the tag 失败. The reason is stricter: it
  // appears only if the status is exactly 'failed' and the server gave a reason that isn't empty.
  const succeeded = status === 'success';
  return (
    <DeviceCard
      deviceType={record.device_type}
      circleColor={succeeded ? 'mint' : 'rose'}
      name={record.device_name || '未知设备'}
      tag={<Tag label={succeeded ? '成功' : '失败'} tone={succeeded ? 'success' : 'danger'} />}
      lines={[METHODS[record.login_method] ?? '其他方式']}
      rightContent={
        <AppText kind="small" color="textFaint">
          {formatRecordTime(login_time)}
        </AppText>
      }
      details={{
        登录地点: record.location || '未知',
        IP地址: record.ip_address,
        退出时间: logout_time ? formatRecordTime(logout_time) : undefined,
      }}
    >
      {status === 'failed' && failure_reason && (
        <AppText kind="small" color="danger" style={styles.reason}>
          失败原因：{failure_reason}
        </AppText>
      )}
    </DeviceCard>
  );
}

const ADVICE = [
  '定期查看登录记录，发现异常登录及时处理',
  '如发现非本人登录记录，请立即修改密码',
  '建议在陌生设备上登录后及时退出',
];

/**
 * The dividers between the counts have a width but no height, because children of a row stretch to
 * its full height by default. The three counts share the remaining width equally through flex: 1.
 */
const styles = StyleSheet.create({
  filters: { flexDirection: 'row', gap: space.s },
  list: { gap: space.m },
  counts: { flexDirection: 'row' },
  count: { flex: 1, alignItems: 'center' },
  line: { width: 1, backgroundColor: colors.line },
  reason: {
    paddingVertical: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.dangerSoft,
  },
});
