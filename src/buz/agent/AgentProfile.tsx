/*
 * Builds an agent's profile tab from three sources: the user's own profile, the agent status and
 * the newest page of approved applications, cut down to one id. That id does double duty: it
 * becomes the agent code on the screen, and it lets the company name be looked up in the
 * application form when the status holds none. Each source loads on its own, so a text that isn't
 * there yet is undefined and shows as loading, while "—" stands for one that couldn't be had.
 * Signed-out users see neither the facts nor the code.
 */
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import { meansEmptyList } from '../../api/core/ApiResult';
import { readNumber, readRows, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { LoadableContent } from '../../components/page/LoadableContent';
import { LoadableText } from '../../components/page/LoadableText';
import { colors, FILL_ROW, MIN_TOUCH_SIZE, radius, space } from '../../components/tokens';
import { useOwnProfile } from '../../hooks/useOwnProfile';
import { useScreenData, type ScreenData } from '../../hooks/useScreenData';
import { copyText } from '../../services/copyText';
import { maskPhone } from '../../services/formats/maskPhone';
import { RoleIconAndName, RoleProfileScreen, type RoleMenu } from '../common/RoleProfileScreen';
import { useAgentStatus } from '../common/useAgentStatus';

/**
 * Each inner array is one group of entries, and `opens` is the route an entry leads to.
 */
const MENU: RoleMenu = [
  [
    { label: '设置', icon: 'xshezhi', opens: 'Settings' },
    { label: '联系客服', icon: 'xkefu', opens: 'Service' },
  ],
  [
    { label: '钱包', icon: 'xqianbao', opens: 'AgentWallet' },
    { label: '提现账户', icon: 'bank', opens: 'BuzAgentWithdrawAccount' },
    { label: '申请记录资料', icon: 'xbijijilu', opens: 'ApplicationRecord' },
  ],
];

/**
 * The order is the priority: the first of these fields with a text in it gives the name.
 */
const COMPANY_NAME_FIELDS = ['subject_name', 'company_name', 'business_license_name', 'business_name'] as const;

/** Returns the company name from the agent's status, or else from the application. Returns undefined while loading. */
function useCompanyName(application: ScreenData<number>): string | undefined {
  // Id 0 stands both for "not loaded yet" and for "no approved application"; neither has a form to
  // ask for.
  const id = application.data ?? 0;
  const status = useAgentStatus();
  const nameFromStatus = readText(status.data?.company?.name);
  // The form is wanted only if the status has finished without a name and there is a real id. In
  // all other cases the key is undefined, so agents whose status names the company cause no second
  // request.
  const form = useScreenData(
    !status.isLoading && !nameFromStatus && id > 0 ? id : undefined,
    (wanted) => apiService.getAgentApplyDetail(wanted),
    { whenEmpty: 'failed' },
  );
  // Spreading undefined gives an empty object, so the lookups below also work before there is a
  // form.
  const applicationForm = { ...form.data } as Record<string, unknown>;
  const name = nameFromStatus || COMPANY_NAME_FIELDS.map((each) => readText(applicationForm[each])).find(Boolean);
  if (name) return name;
  // This comes after the check for a name, so a known name stays on screen while other parts still
  // load. It comes before the last line, so "not filled in" is never claimed too early.
  if (status.isLoading || application.isLoading || form.isLoading) return undefined;
  return application.failure || form.failure ? '—' : '未填写公司名称';
}

/** The profile tab of agents, with the agent code that merchants enter in their application. */
export function AgentProfile() {
  const { profile, isLoading } = useOwnProfile();
  const status = useAgentStatus();
  const application = useScreenData(
    async () => {
      // One row is enough, as only the first id is used. Everything but `data` is passed on
      // unchanged, so a failed response stays a failure although its data is replaced by a number.
      const { data, ...response } = await apiService.getAgentApplyList({ status: 'approved', page: 1, pageSize: 1 });
      return { ...response, data: readNumber(readRows(data?.list)[0]?.id) ?? 0 };
    },
    // Agents who were appointed by staff have no application. The server then responds with an error, which counts as
    // id 0.
    { whenEmpty: 'failed', whenRefused: 0, isNoneYet: meansEmptyList },
  );
  // Takes the application as loaded above, so that the name and the code rest on the same single
  // request.
  const company = useCompanyName(application);
  // Undefined means "still loading". A profile that is already there wins over `isLoading`, so the
  // name doesn't flicker during a reload; "—" is left for a load that ended without one.
  const getDisplayName = () => {
    if (status.isSignedOut) return '未登录';
    if (profile) return readText(profile.nickname) || readText(profile.username) || '商家Brennix用户';
    return isLoading ? undefined : '—';
  };
  // An empty result hides the phone row once loading is over.
  const phone = maskPhone(readText(profile?.phone));
  return (
    <RoleProfileScreen
      avatarAndName={<RoleIconAndName icon="building" name={getDisplayName()} />}
      accountText={status.isLoading ? undefined : readText(status.data?.agent_region?.full_text) || '代理商账号'}
      centerName="代理商中心"
      extraInfo={
        !status.isSignedOut && (
          <View style={styles.facts}>
            {(isLoading || phone !== '') && (
              <LoadableText color="onInkSoft">{isLoading ? undefined : `手机号：${phone}`}</LoadableText>
            )}
            <LoadableText color="onInkSoft">{company && `企业：${company}`}</LoadableText>
            <LoadableContent isPart screenData={application} skeleton={<View style={styles.code} />}>
              {(id) =>
                id > 0 ? (
                  <CopyableAgentCode code={`LMRAG${String(id).padStart(8, '0')}`} />
                ) : (
                  <AppText color="onInkSoft">代理商识别码：审核通过后可查看</AppText>
                )
              }
            </LoadableContent>
          </View>
        )
      }
      menu={MENU}
      signedOut={status.isSignedOut}
      footer="商家Brennix v1.0.0"
    />
  );
}

/**
 * Gets the finished code: id 42 arrives as LMRAG00000042. Ids of more than eight digits aren't
 * cut, since `padStart` only fills up.
 */
function CopyableAgentCode({ code }: { code: string }) {
  const copy = () => copyText(code, '代理商识别码已复制到剪贴板', { title: '已复制' });
  return (
    <Touchable accessibilityLabel={`复制代理商识别码 ${code}`} style={styles.code} onPress={() => void copy()}>
      <AppText color="onInk" style={styles.words}>
        代理商识别码：
        <AppText strong color="onInk">
          {code}
        </AppText>
      </AppText>
      <View style={styles.copy}>
        <Icon name="copy" size={18} color="toastWarm" strokeWidth={2} />
        <AppText kind="small" strong color="toastWarm">
          复制
        </AppText>
      </View>
    </Touchable>
  );
}

/**
 * `code` also styles the skeleton, so the placeholder and the button share their minimum height
 * and spacing. The row may wrap, which lets the copy mark move below the text where both don't fit
 * side by side.
 */
const styles = StyleSheet.create({
  facts: { gap: space.xs },
  code: {
    minHeight: MIN_TOUCH_SIZE,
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
  words: { ...FILL_ROW, flexBasis: 120 },
  copy: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
