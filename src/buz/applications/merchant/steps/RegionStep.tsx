/*
 * Renders the region step of a merchant application and writes the user's choices into the form
 * held by apply. Picking a region sets its names and ids together and may also reset the province,
 * the point and the agent's code. What has been fetched then decides which of the two code fields
 * appear. A code is confirmed once its check has stored a uuid beside it; editing the code removes
 * that uuid, and an answer for an outdated code is dropped.
 */
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../../../api/ApiService';
import { readFlag } from '../../../../api/core/fields';
import { AppText } from '../../../../components/base/AppText';
import { Button } from '../../../../components/controls/Button';
import { Chip } from '../../../../components/controls/Chip';
import { FieldFrame } from '../../../../components/controls/FieldFrame';
import { FieldLabel } from '../../../../components/controls/FieldLabel';
import { TextField } from '../../../../components/controls/TextField';
import { Icon } from '../../../../components/icons/Icon';
import { BulletList } from '../../../../components/lists/BulletList';
import { LoadedContent } from '../../../../components/page/LoadedContent';
import { ErrorCard } from '../../../../components/page/PageState';
import { FormSkeleton } from '../../../../components/page/Skeleton';
import { colors, radius, space } from '../../../../components/tokens';
import { useOneAtATime } from '../../../../hooks/useOneAtATime';
import { presentAlert } from '../../../../platform/alerts/alert';
import { showAlert } from '../../../../platform/alerts/dialogs';
import { extractInviteCode } from '../../../../services/referral/inviteCode';
import { StepHead } from '../../common/ApplicationFrame';
import { OpenRegionField } from '../../common/OpenRegionField';
import type { RegionIds } from '../../common/openRegions';
import { STATIC_PLATE_TYPE_OPTIONS } from '../fields';
import { PaperField } from '../PaperField';
import { DeclarationTemplate } from '../templates';
import type { MerchantApply } from '../useMerchantApply';
import { pointAfterMoving } from '../useShopPoint';

/**
 * One bullet per entry. The photo counts are advice for the user; nothing in this step checks
 * them.
 */
const MATERIALS = [
  '营业执照/法人身份证/法人银行卡/对公账号收款凭证',
  '店铺门头照(至少1张)/店铺内景照(至少2张)',
  '特殊行业需要提供相关的资质证明文件，如医药行业请提供《药品生产许可证》、《药品经营许可证》、《药品销售备案凭证》等，具体资料根据行业不同需要提供的材料不同',
  '根据平台要求，法人不得以认证达人身份提交进件，若需入驻平台，请在其他附件处上传《Lumora认证达人入驻申明》文件',
];

/**
 * Used in two ways: spread whole when the shop moves to another region, and as a base while
 * typing, where the new agentInviteCode follows it and wins. In both cases the uuid and the note
 * go, as they were confirmed for the former code or region.
 */
const NO_AGENT_CODE = { agentInviteCode: '', boundAgentUuid: '', agentCodeNote: '' };

/** Where the shop opens, and who looks after it. */
export function RegionStep({ apply }: { apply: MerchantApply }) {
  const { form, known } = apply;
  const { values, change } = form;
  const { regions, referrer } = known.answers;
  /** The last whole region: an agent's code belongs to it, also while only a city is chosen. */
  const whole = useRef<RegionIds>(undefined);

  // TalentCode is offered only after referrer has loaded, and a note takes its place when there is
  // a referrer. An empty nickname drops the colon as well, leaving just the sentence.
  return (
    <>
      <StepHead title="选择达人和区域" hint="请输入达人推荐码（选填），并选择开店所在的城市/区域" />
      <OpenRegionField
        label="开店区域"
        note="仅支持已开通的城市/区域"
        regions={regions}
        city={values.shopCity}
        district={values.shopDistrict}
        onChoose={({ city, district, cityId, districtId }) => {
          // Has to come before change, since known still holds the ids of the region being left.
          // If only a city was chosen there, the ref keeps the whole region from before.
          if (known.cityId && known.districtId) whole.current = known;
          const isWhole = cityId && districtId;
          // Say the ref holds 10/101. City 20 alone has no district, so the agent's code stays;
          // 20/201 then clears it, whereas a return to 10/101 keeps it. With nothing stored yet,
          // the ids differ from undefined, so the first whole choice clears it too.
          const isOther = cityId !== whole.current?.cityId || districtId !== whole.current?.districtId;
          // Conditions that fail add no fields. Moving to another district of the same city thus
          // keeps shopProvince but still applies pointAfterMoving; choosing the same region again
          // does neither.
          change((present) => ({
            shopCity: city,
            shopDistrict: district,
            shopCityId: cityId,
            shopDistrictId: districtId,
            ...(city !== present.shopCity && { shopProvince: '' }),
            ...((city !== present.shopCity || district !== present.shopDistrict) && pointAfterMoving(present)),
            ...(isWhole && isOther && NO_AGENT_CODE),
          }));
        }}
        {...form.mark('shopCity')}
      />
      <View style={styles.materials}>
        <AppText strong>
          <AppText strong color="danger">
            {'* '}
          </AppText>
          店铺入驻所需材料如下，请您提前准备
        </AppText>
        <BulletList lines={MATERIALS} />
      </View>
      <FieldFrame
        required
        label="收款码牌类型"
        hint="请选择您计划使用的码牌类型，审核通过后后台将按此类型自动绑定收款码。"
        {...form.mark('staticPlateType')}
      >
        <View style={styles.chips}>
          {STATIC_PLATE_TYPE_OPTIONS.map(({ key, label }) => (
            <Chip
              key={key}
              label={label}
              selected={values.staticPlateType === key}
              onPress={() => change({ staticPlateType: key })}
            />
          ))}
        </View>
      </FieldFrame>
      <LoadedContent
        isPart
        screenData={referrer}
        skeleton={<FormSkeleton fields={1} label="正在获取您的推荐人信息..." />}
      >
        {({ hasReferrer, nickname }) =>
          hasReferrer ? (
            <Confirmed text={`您已有推荐人${nickname && `：${nickname}`}，无需填写达人推荐码`} />
          ) : (
            <TalentCode apply={apply} />
          )
        }
      </LoadedContent>
      {known.centre?.certified && (
        <PaperField
          apply={apply}
          name="certifiedPromoterDeclarationUrl"
          label="认证达人入驻店铺申明截图"
          note="选填"
          placeholder="上传申明截图"
          endContent={<DeclarationTemplate />}
        />
      )}
      <AgentCode apply={apply} />
    </>
  );
}

/**
 * The note below the field depends on businessName, which each edit empties together with
 * recommenderUuid. After any change to the text the user therefore has to run the check again to
 * get a confirmation.
 */
function TalentCode({ apply: { form, known } }: { apply: MerchantApply }) {
  const { employeeId, businessName } = form.values;
  const { busy, run } = useOneAtATime();

  const handleQueryBusiness = () =>
    run(async (dialogOrigin) => {
      const code = employeeId.trim();
      if (!code) return presentAlert('提示', '请输入达人推荐码');
      // Users can't name themselves as referrer, whatever the case of the letters. While
      // known.centre is absent, the right side is undefined, so the code passes this test and the
      // server decides.
      if (code.toLowerCase() === known.centre?.inviteCode.toLowerCase())
        return presentAlert('提示', '不能填写自己的推荐码');
      const origin = { ...dialogOrigin, actionName: `达人推荐码 ${code}` };
      const { success, message, data } = await apiService.validateReferralCode(code);
      // Another code stands there by now: this answer says nothing about it.
      if (form.present().employeeId.trim() !== code) return undefined;
      if (!success) return showAlert(origin, '查询失败', message || '请稍后重试');
      // The call can succeed for a code that is not usable. Unless both the flag and the uuid are
      // there, nothing is written to the form, and the user sees the server's message or a general
      // one.
      if (!readFlag(data?.valid) || !data?.recommender_uuid)
        return showAlert(origin, '提示', data?.message || '达人推荐码无效');
      form.change({ businessName: `推荐码 ${code}（已确认）`, recommenderUuid: data.recommender_uuid });
      return showAlert(origin, '查询成功', '已确认该达人推荐码有效');
    });

  return (
    <View style={styles.field}>
      <CheckedField
        label="达人推荐码"
        note="选填"
        placeholder="请输入达人推荐码进行查询"
        action="查询"
        busy={busy}
        {...form.field('employeeId')}
        onChangeText={(text) =>
          form.change({ employeeId: extractInviteCode(text), businessName: '', recommenderUuid: '' })
        }
        onCheck={() => void handleQueryBusiness()}
      />
      {businessName !== '' && <Confirmed text={`已选择：${businessName}`} />}
    </View>
  );
}

/** Where no agent looks after the district, an applicant may name one. */
function AgentCode({ apply: { form, known } }: { apply: MerchantApply }) {
  const { agentInviteCode, agentCodeNote } = form.values;
  // Called before the returns below, since the number and order of hooks must not depend on the
  // status.
  const { busy, run } = useOneAtATime();
  const { regionAgentStatus, answers } = known;

  const handleValidateAgentCode = () =>
    run(async (dialogOrigin) => {
      const code = agentInviteCode.trim();
      if (!code) return presentAlert('提示', '请输入代理商识别码');
      const origin = { ...dialogOrigin, actionName: `代理商识别码 ${code}` };
      // The region is noted before the await and read afresh after it; values from this render
      // would not show a change made in between.
      const { shopCityId, shopDistrictId } = form.present();
      const { success, message, data } = await apiService.validateMerchantApplyAgentCode(code);
      const now = form.present();
      const isSame = now.shopCityId === shopCityId && now.shopDistrictId === shopDistrictId;
      // Code and region must both be unchanged: the same code with district 102 instead of 101 is
      // dropped too, and no dialog appears.
      if (now.agentInviteCode.trim() !== code || !isSame) return undefined;
      if (!success) return showAlert(origin, '校验失败', message || '请稍后重试');
      if (!data?.agent_uuid) return showAlert(origin, '提示', '未返回代理商信息，请重试');
      // A missing label and a blank one both end up falsy, which avoids a text with nothing after
      // its colon.
      const label = data.label?.trim();
      form.change({ boundAgentUuid: data.agent_uuid, agentCodeNote: label ? `已确认：${label}` : '识别码已确认' });
      return showAlert(origin, '校验成功', label ? `已绑定代理商：${label}` : '识别码有效');
    });

  // Hiding the field leaves the agent values in the form as they are. The input appears for any
  // status that none of these four branches handles.
  if (regionAgentStatus === 'idle') return null;
  if (regionAgentStatus === 'loading') return <FormSkeleton fields={1} label="正在查询该区域代理覆盖情况..." />;
  if (regionAgentStatus === 'error') {
    return <ErrorCard message={answers.regionAgent.failure} onRetry={() => void answers.regionAgent.reload()} />;
  }
  if (regionAgentStatus === 'yes') return <Confirmed text="该区域已有平台代理商，无需填写代理商识别码" />;
  return (
    <View style={styles.field}>
      <CheckedField
        label="代理商识别码"
        note="选填"
        hint="当前区域暂无平台代理商。可以绑定您的代理商，如LMRAG-xxx"
        placeholder="请输入代理商识别码"
        autoCapitalize="characters"
        action="验证"
        busy={busy}
        {...form.field('agentInviteCode')}
        onChangeText={(text) => form.change({ ...NO_AGENT_CODE, agentInviteCode: extractInviteCode(text) })}
        onCheck={() => void handleValidateAgentCode()}
      />
      {agentCodeNote !== '' && <Confirmed text={agentCodeNote} />}
    </View>
  );
}

/**
 * label, note and hint are taken out for display above the field. The other TextField props are
 * passed on after autoCorrect, so a caller can override it.
 */
interface CheckedProps extends React.ComponentProps<typeof TextField> {
  action: string;
  busy: boolean;
  onCheck: () => void;
}

/** A code that the platform has to know. */
const CheckedField = ({ label = '', note, hint, action, busy, onCheck, ...input }: CheckedProps) => (
  <>
    <FieldLabel label={label} note={note} />
    {hint && (
      <AppText kind="small" color="textSoft">
        {hint}
      </AppText>
    )}
    <View style={styles.row}>
      <View style={styles.code}>
        <TextField accessibilityLabel={label} autoCorrect={false} {...input} />
      </View>
      <Button kind="outline" size="medium" label={action} busy={busy} style={styles.check} onPress={onCheck} />
    </View>
  </>
);

const Confirmed = ({ text }: { text: string }) => (
  <View style={styles.confirmed}>
    <Icon name="check" size={18} color="success" strokeWidth={2.5} />
    <AppText color="success" style={styles.fill}>
      {text}
    </AppText>
  </View>
);

/**
 * The text field takes the free width of its row from a base of 150, and the button moves to the
 * next line if it no longer fits.
 */
const styles = StyleSheet.create({
  field: { gap: space.s },
  materials: { gap: space.xs, padding: space.l, borderRadius: radius.m, backgroundColor: colors.background },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: space.s },
  fill: { flex: 1 },
  code: { flexGrow: 1, flexBasis: 150 },
  // As high as the field beside it.
  check: { minHeight: 52 },
  confirmed: {
    flexDirection: 'row',
    gap: space.s,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.successSoft,
  },
});
