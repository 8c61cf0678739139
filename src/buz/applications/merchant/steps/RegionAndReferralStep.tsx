/*
 * Renders the step in which the user picks the shop's region and plate type and may enter a
 * referral code and an agent code. Typed and confirmed values live in the form of apply, while a
 * ref remembers the last complete region. Both code fields work the same way: typing stores the
 * code and drops an earlier confirmation, and the button asks the server and stores the new
 * confirmation. As the user can go on editing during a request, each check looks at the form again
 * before it writes.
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
import { LoadableContent } from '../../../../components/page/LoadableContent';
import { ErrorCard } from '../../../../components/page/PageState';
import { FormSkeleton } from '../../../../components/page/Skeleton';
import { colors, radius, space } from '../../../../components/tokens';
import { useOneAtATime } from '../../../../hooks/useOneAtATime';
import { presentAlert } from '../../../../platform/alerts/alert';
import { showAlert } from '../../../../platform/alerts/dialogs';
import { extractInviteCodeOrKeepText } from '../../../../services/referral/inviteCode';
import { StepHeading } from '../../common/ApplicationFormScreen';
import { ServiceRegionField } from '../../common/ServiceRegionField';
import type { RegionIds } from '../../common/serviceRegions';
import { STATIC_PLATE_TYPE_OPTIONS } from '../fields';
import { MerchantDocumentField } from '../photoFields';
import { DeclarationTemplateLink } from '../templateLinks';
import type { MerchantApply } from '../useMerchantApply';
import { getCoordinateChangesForNewRegion } from '../useShopLocation';

const MATERIALS = [
  '营业执照/法人身份证/法人银行卡/对公账号收款凭证',
  '店铺门头照(至少1张)/店铺内景照(至少2张)',
  '特殊行业需要提供相关的资质证明文件，如医药行业请提供《药品生产许可证》、《药品经营许可证》、《药品销售备案凭证》等，具体资料根据行业不同需要提供的材料不同',
  '根据平台要求，法人不得以认证达人身份提交进件，若需入驻平台，请在其他附件处上传《Lumora认证达人入驻申明》文件',
];

/**
 * The three values describe one agent and are cleared together, so that a uuid or note can't
 * outlive its code. While the user types, this object is spread first and the new agentInviteCode
 * after it, so the typed text wins and only the other two end up empty.
 */
const NO_AGENT_CODE = { agentInviteCode: '', boundAgentUuid: '', agentCodeNote: '' };

/** Step 1: the shop's region, the referral code and the agent. */
export function RegionAndReferralStep({ apply }: { apply: MerchantApply }) {
  const { form, loaded } = apply;
  const { values, change } = form;
  const { regions, referrer } = loaded.queries;
  /**
   * The last region for which the user has selected a district. The agent's code belongs to this region, and is kept
   * until the user selects another district.
   */
  const lastCompleteRegion = useRef<RegionIds>(undefined);

  // The referral field is mounted only once referrer has loaded and reports none, so a user with a
  // referrer can't enter another here. The declaration upload needs promoterCenter to be present
  // and certified. AgentCodeField is rendered in any case and decides by itself what to show.
  return (
    <>
      <StepHeading title="选择达人和区域" hint="请输入达人推荐码（选填），并选择开店所在的城市/区域" />
      <ServiceRegionField
        label="开店区域"
        note="仅支持已开通的城市/区域"
        regions={regions}
        city={values.shopCity}
        district={values.shopDistrict}
        onSelect={({ city, district, cityId, districtId }) => {
          // Runs before change, while loaded still describes the region being left. A city without
          // a district doesn't overwrite the ref.
          if (loaded.cityId && loaded.districtId) lastCompleteRegion.current = loaded;
          const isComplete = cityId && districtId;
          // Example: with 10/101 stored, choosing city 20 alone is not complete, so the agent's
          // code stays. Going back to 10/101 matches the ref and keeps it, while 20/201 differs
          // and clears it. If no complete region was stored yet, the ref is undefined and the
          // first complete choice counts as another region.
          const isOtherRegion =
            cityId !== lastCompleteRegion.current?.cityId || districtId !== lastCompleteRegion.current?.districtId;
          // A condition that isn't met spreads a falsy value, which adds no fields, so the
          // existing values stay. The province is reset only with the city, whereas the coordinate
          // changes also apply when just the district differs.
          change((currentValues) => ({
            shopCity: city,
            shopDistrict: district,
            shopCityId: cityId,
            shopDistrictId: districtId,
            ...(city !== currentValues.shopCity && { shopProvince: '' }),
            ...((city !== currentValues.shopCity || district !== currentValues.shopDistrict) &&
              getCoordinateChangesForNewRegion(currentValues)),
            ...(isComplete && isOtherRegion && NO_AGENT_CODE),
          }));
        }}
        {...form.errorProps('shopCity')}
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
        {...form.errorProps('staticPlateType')}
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
      <LoadableContent
        isPart
        screenData={referrer}
        skeleton={<FormSkeleton fields={1} label="正在获取您的推荐人信息..." />}
      >
        {({ hasReferrer, nickname }) =>
          hasReferrer ? (
            <ConfirmedNote text={`您已有推荐人${nickname && `：${nickname}`}，无需填写达人推荐码`} />
          ) : (
            <ReferralCodeField apply={apply} />
          )
        }
      </LoadableContent>
      {loaded.promoterCenter?.certified && (
        <MerchantDocumentField
          apply={apply}
          name="certifiedPromoterDeclarationUrl"
          label="认证达人入驻店铺申明截图"
          note="选填"
          placeholder="上传申明截图"
          endContent={<DeclarationTemplateLink />}
        />
      )}
      <AgentCodeField apply={apply} />
    </>
  );
}

/**
 * Each edit empties businessName and recommenderUuid in the same change, so the note under the
 * field can't refer to an earlier code. onChangeText comes after the spread of form.field because
 * the later prop wins.
 */
function ReferralCodeField({ apply: { form, loaded } }: { apply: MerchantApply }) {
  const { employeeId, businessName } = form.values;
  const { busy, run } = useOneAtATime();

  const handleQueryBusiness = () =>
    run(async (dialogOrigin) => {
      // This trimmed copy is what gets sent, named in the dialogs and compared with the form
      // afterwards. Spaces alone trim to nothing and end in a prompt, without a request.
      const code = employeeId.trim();
      if (!code) return presentAlert('提示', '请输入达人推荐码');
      // Ignores case, so abC1 matches ABC1. If promoterCenter is not there, the right side is
      // undefined, the comparison fails and the code goes on to the server.
      if (code.toLowerCase() === loaded.promoterCenter?.inviteCode.toLowerCase())
        return presentAlert('提示', '不能填写自己的推荐码');
      const origin = { ...dialogOrigin, actionName: `达人推荐码 ${code}` };
      const { success, message, data } = await apiService.validateReferralCode(code);
      // The user has changed the code in the meantime, so ignore this result.
      if (form.getLatestValues().employeeId.trim() !== code) return undefined;
      if (!success) return showAlert(origin, '查询失败', message || '请稍后重试');
      // A successful call doesn't yet mean a valid code: the flag and the uuid must both be there,
      // otherwise the form stays unconfirmed.
      if (!readFlag(data?.valid) || !data?.recommender_uuid)
        return showAlert(origin, '提示', data?.message || '达人推荐码无效');
      form.change({ businessName: `推荐码 ${code}（已确认）`, recommenderUuid: data.recommender_uuid });
      return showAlert(origin, '查询成功', '已确认该达人推荐码有效');
    });

  return (
    <View style={styles.field}>
      <CodeFieldWithButton
        label="达人推荐码"
        note="选填"
        placeholder="请输入达人推荐码进行查询"
        buttonLabel="查询"
        isChecking={busy}
        {...form.field('employeeId')}
        onChangeText={(text) =>
          form.change({ employeeId: extractInviteCodeOrKeepText(text), businessName: '', recommenderUuid: '' })
        }
        onCheck={() => void handleQueryBusiness()}
      />
      {businessName !== '' && <ConfirmedNote text={`已选择：${businessName}`} />}
    </View>
  );
}

/** If no agent is responsible for the district, the user may enter the code of an agent. */
function AgentCodeField({ apply: { form, loaded } }: { apply: MerchantApply }) {
  const { agentInviteCode, agentCodeNote } = form.values;
  // React needs the same hooks on each render, so this stands before the early returns on
  // regionAgentStatus.
  const { busy, run } = useOneAtATime();
  const { regionAgentStatus, queries } = loaded;

  const handleValidateAgentCode = () =>
    run(async (dialogOrigin) => {
      const code = agentInviteCode.trim();
      if (!code) return presentAlert('提示', '请输入代理商识别码');
      const origin = { ...dialogOrigin, actionName: `代理商识别码 ${code}` };
      // Remembers the region before the request, because the confirmation holds for one region
      // only.
      const { shopCityId, shopDistrictId } = form.getLatestValues();
      // Only the request gets the upper-case form: lmrag-1 is sent as LMRAG-1, whereas the field
      // and the comparison below keep lmrag-1.
      const { success, message, data } = await apiService.validateMerchantApplyAgentCode(code.toUpperCase());
      const now = form.getLatestValues();
      const isSame = now.shopCityId === shopCityId && now.shopDistrictId === shopDistrictId;
      // Drops the answer without a dialog if the code or either id has changed. Otherwise an agent
      // checked for district 101 could be bound to a shop that has meanwhile moved to 102.
      if (now.agentInviteCode.trim() !== code || !isSame) return undefined;
      if (!success) return showAlert(origin, '校验失败', message || '请稍后重试');
      if (!data?.agent_uuid) return showAlert(origin, '提示', '未返回代理商信息，请重试');
      // A label of spaces trims to nothing and is treated like a missing one, so the note and the
      // dialog use the general text.
      const label = data.label?.trim();
      form.change({ boundAgentUuid: data.agent_uuid, agentCodeNote: label ? `已确认：${label}` : '识别码已确认' });
      return showAlert(origin, '校验成功', label ? `已绑定代理商：${label}` : '识别码有效');
    });

  // These returns change only what is shown; agent values already in the form are not touched. A
  // status other than the four handled here leads to the input field.
  if (regionAgentStatus === 'idle') return null;
  if (regionAgentStatus === 'loading') return <FormSkeleton fields={1} label="正在查询该区域代理覆盖情况..." />;
  if (regionAgentStatus === 'error') {
    return <ErrorCard message={queries.regionAgent.failure} onRetry={() => void queries.regionAgent.reload()} />;
  }
  if (regionAgentStatus === 'yes') return <ConfirmedNote text="该区域已有平台代理商，无需填写代理商识别码" />;
  return (
    <View style={styles.field}>
      <CodeFieldWithButton
        label="代理商识别码"
        note="选填"
        hint="当前区域暂无平台代理商。可以绑定您的代理商，如LMRAG-xxx"
        placeholder="请输入代理商识别码"
        autoCapitalize="characters"
        buttonLabel="验证"
        isChecking={busy}
        {...form.field('agentInviteCode')}
        onChangeText={(text) => form.change({ ...NO_AGENT_CODE, agentInviteCode: extractInviteCodeOrKeepText(text) })}
        onCheck={() => void handleValidateAgentCode()}
      />
      {agentCodeNote !== '' && <ConfirmedNote text={agentCodeNote} />}
    </View>
  );
}

interface CodeFieldProps extends React.ComponentProps<typeof TextField> {
  buttonLabel: string;
  /**
   * Reaches the button alone. The text field isn't told of a running check, which is why the
   * handlers compare the code again after the answer.
   */
  isChecking: boolean;
  onCheck: () => void;
}

/** A text field for a code, with a button that checks the code on the server. */
const CodeFieldWithButton = ({
  label = '',
  note,
  hint,
  buttonLabel,
  isChecking,
  onCheck,
  ...input
}: CodeFieldProps) => (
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
      <Button
        kind="outline"
        size="medium"
        label={buttonLabel}
        busy={isChecking}
        style={styles.check}
        onPress={onCheck}
      />
    </View>
  </>
);

const ConfirmedNote = ({ text }: { text: string }) => (
  <View style={styles.confirmed}>
    <Icon name="check" size={18} color="success" strokeWidth={2.5} />
    <AppText color="success" style={styles.fill}>
      {text}
    </AppText>
  </View>
);

/**
 * In row, the text field starts at a width of 150 and grows; if the button doesn't fit beside it,
 * the button wraps onto the next line.
 */
const styles = StyleSheet.create({
  field: { gap: space.s },
  materials: { gap: space.xs, padding: space.l, borderRadius: radius.m, backgroundColor: colors.background },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: space.s },
  fill: { flex: 1 },
  code: { flexGrow: 1, flexBasis: 150 },
  // The button has the same height as the text field next to it.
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
