import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readNumber, readRows, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Loaded } from '../../components/page/Loaded';
import { Told } from '../../components/page/Told';
import { colors, FILLS, radius, space, TOUCH_SIZE } from '../../components/tokens';
import { useOwnProfile } from '../../hooks/useOwnProfile';
import { useScreenData } from '../../hooks/useScreenData';
import { showAlert } from '../../platform/alerts/alert';
import { copyText } from '../../services/copyText';
import { maskPhone } from '../../services/formats/maskPhone';
import { RoleFace, RoleProfile, type RoleMenu } from '../common/RoleProfile';

const MENU: RoleMenu = [
  [{ label: '设置', icon: 'xshezhi', opens: 'Settings' }],
  [
    { label: '钱包', icon: 'xqianbao', opens: 'AgentWallet' },
    { label: '提现账户', icon: 'bank', opens: 'BuzAgentWithdrawAccount' },
    { label: '申请记录资料', icon: 'xbijijilu', opens: 'ApplicationRecord' },
  ],
];

interface Identity {
  region: string;
  company: string;
  /** By which merchants name the agent when they apply; empty without an approved application. */
  inviteCode: string;
}

const NAMES = ['subject_name', 'company_name', 'business_license_name', 'business_name'] as const;

async function loadIdentity(): Promise<ApiResult<Identity>> {
  const [status, applications] = await Promise.all([
    apiService.getBuzAgentStatus(),
    apiService.getAgentApplyList({ status: 'approved', page: 1, pageSize: 1 }),
  ]);
  const failed = [status, applications].find(({ success, data }) => !success || !data);
  if (failed) return { ...failed, success: false, data: undefined };

  const id = readNumber(readRows(applications.data?.list)[0]?.id) ?? 0;
  let company = readText(status.data?.company?.name);
  if (!company && id > 0) {
    const { data, ...answer } = await apiService.getAgentApplyDetail(id);
    if (!answer.success || !data) return { ...answer, success: false };
    const form = data as Record<string, unknown>;
    company = NAMES.map((name) => readText(form[name])).find(Boolean) ?? '';
  }
  return {
    success: true,
    data: {
      region: readText(status.data?.agent_region?.full_text),
      company,
      inviteCode: id > 0 ? `LMRAG${String(id).padStart(8, '0')}` : '',
    },
  };
}

/** The agent's own corner: who they are, the code that merchants ask them for, and the way to their money. */
export function AgentProfile() {
  const { profile, coming } = useOwnProfile();
  const identity = useScreenData(loadIdentity);
  const nameOf = () => {
    if (identity.signedOut) return '未登录';
    if (profile) return readText(profile.nickname) || readText(profile.username) || '商家Brennix用户';
    return coming ? undefined : '—';
  };
  const phone = maskPhone(readText(profile?.phone));
  return (
    <RoleProfile
      face={<RoleFace icon="building" name={nameOf()} />}
      account={identity.coming ? undefined : identity.data?.region || '代理商账号'}
      centre="代理商中心"
      facts={
        <View style={styles.facts}>
          {(coming || phone !== '') && <Told color="onInkSoft">{coming ? undefined : `手机号：${phone}`}</Told>}
          <Loaded isPart of={identity} pale={<PaleIdentity />}>
            {({ company, inviteCode }) => (
              <View>
                <AppText color="onInkSoft">企业：{company || '未填写公司名称'}</AppText>
                {inviteCode ? (
                  <InviteCode code={inviteCode} />
                ) : (
                  <AppText color="onInkSoft">代理商识别码：审核通过后可查看</AppText>
                )}
              </View>
            )}
          </Loaded>
        </View>
      }
      menu={MENU}
      signedOut={identity.signedOut}
      foot="商家Brennix v1.0.0"
    />
  );
}

const PaleIdentity = () => (
  <View>
    <Told color="onInkSoft">{undefined}</Told>
    <View style={styles.code} />
  </View>
);

function InviteCode({ code }: { code: string }) {
  const copy = async () => {
    if (await copyText(code)) showAlert('已复制', '代理商识别码已复制到剪贴板');
  };
  return (
    <Touchable accessibilityLabel={`复制代理商识别码 ${code}`} style={styles.code} onPress={() => void copy()}>
      <AppText color="onInk" style={styles.words}>
        代理商识别码：
        <AppText strong color="onInk">
          {code}
        </AppText>
      </AppText>
      <AppText strong color="toastWarm">
        复制
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  facts: { gap: space.xs },
  code: {
    minHeight: TOUCH_SIZE,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    columnGap: space.m,
    marginTop: space.s,
    paddingVertical: space.s,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.inkPressed,
  },
  words: { ...FILLS, flexBasis: 120 },
});
