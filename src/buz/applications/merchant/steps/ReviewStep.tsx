import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../../components/base/AppText';
import { LitIcon } from '../../../../components/icons/LitIcon';
import { space } from '../../../../components/tokens';
import { isCnapsPairComplete } from '../../../../services/wallet/branchCodes';
import { ApplicationSections, type Fact, type Section } from '../../common/Facts';
import { Notice } from '../../common/Notice';
import { subjectTypeName } from '../../common/papers/subjectTypes';
import { qualificationPhoto } from '../applicationBody';
import { getCategoryById } from '../categoryChoice';
import { isIndividual } from '../checks';
import { getStaticPlateTypeLabel, needsCorporateTransferStep, type MerchantApplyFormData } from '../merchantForm';
import type { KnownFacts } from '../useKnown';
import type { MerchantApply } from '../useMerchantApply';

/** Everything once more, before it is sent. */
export const ReviewStep = ({ apply: { form, known } }: { apply: MerchantApply }) => (
  <>
    <View style={styles.head}>
      <LitIcon name="xrili" size={32} light="butter" />
      <View style={styles.fill}>
        <AppText kind="heading" accessibilityRole="header">
          申请信息确认
        </AppText>
        <AppText kind="small" color="textSoft">
          请逐项确认以下资料无误后再提交，如需修改请点击「上一步」返回。
        </AppText>
      </View>
    </View>
    <ApplicationSections sections={sectionsOf(form.values, known)} />
    {needsCorporateTransferStep(form.values) && (
      <Notice
        title="下一步：对公验证说明"
        lines={[
          '您选了公司对公收款，还要再多一步「转一小笔钱确认」。请先看看上面填的结算信息对不对，点「下一步」看说明，到最后一页再点「提交申请」。提交成功后，页面会告诉您转给谁、转多少钱、备注写什么。',
        ]}
      />
    )}
  </>
);

const UPLOADED = { note: '已上传', isUploaded: true };

const photos = (label: string, uris: string[]): Fact => ({
  label,
  photos: uris.map((uri) => ({ uri })),
  note: `已上传 ${uris.length} 张`,
  isUploaded: uris.length > 0,
});

/** A document that may be missing; `isOptional` ones are only named when they are there. */
const document = (label: string, uri: string, isOptional = false): Fact | undefined =>
  uri ? { documents: [{ label, uri }], ...UPLOADED } : isOptional ? undefined : { label, value: '' };

const branch = (name: string, code: string) => (isCnapsPairComplete(code, name) ? `${name}（${code}）` : '');

const categoryNames = ({ shopCategories: { primaryId, ids }, shopType }: MerchantApplyFormData, known: KnownFacts) =>
  ids
    .map((id) => {
      const name = getCategoryById(known.answers.categories.data, id)?.cate_name ?? id;
      return id === primaryId ? `${name}（主营）` : name;
    })
    .join('、') ||
  shopType ||
  '未选择';

function sectionsOf(form: MerchantApplyFormData, known: KnownFacts): Section[] {
  const { holder, isCatering, qualifications = [] } = known;
  const isCorporate = form.settlementMethod === 'corporate';
  const licenses = qualifications
    .map((each) => ({ label: each.license_name, uri: qualificationPhoto(form, each) }))
    .filter(({ uri }) => uri);
  return [
    {
      title: '一、选择达人',
      facts: [
        { label: '达人：', value: known.hasReferrer ? '' : form.businessName },
        { label: '码牌类型：', value: getStaticPlateTypeLabel(form.staticPlateType) },
        document('认证达人申明：', form.certifiedPromoterDeclarationUrl, true),
      ],
    },
    {
      title: '二、店铺信息',
      facts: [
        { label: '店铺名称：', value: form.shopName, isName: true },
        { label: '店铺分类：', value: categoryNames(form, known) },
        { label: '店铺地址：', value: form.shopAddress },
        { label: '开店区域：', value: [form.shopCity, form.shopDistrict].filter(Boolean).join(' / ') || '未选择' },
        photos('门头照：', form.storefrontPhotos),
        photos('收银台照：', form.cashierPhotos),
        photos('店内照：', form.interiorPhotos),
        document('法人代表与门店合照：', form.legalRepresentativeStorePhoto, true),
        isCatering && document('食品经营许可证：', form.foodLicense, true),
        qualifications.length > 0 &&
          (licenses.length > 0
            ? { label: '特殊行业资质：', photos: licenses }
            : { label: '特殊行业资质：', value: '' }),
      ],
    },
    {
      title: '三、证照资料',
      facts: [
        { label: '主体名称：', value: form.subjectName },
        { label: '主体类型：', value: subjectTypeName(form.subjectType) },
        { label: '营业执照号：', value: form.businessLicense },
        document('营业执照：', form.businessLicenseUrl),
        { label: '注册日期：', value: form.businessLicenseValidFrom },
        { label: '到期日期：', value: form.businessLicenseValidTo },
        { label: '注册地址：', value: form.businessLicenseRegisteredAddress },
        { label: '营业范围：', value: form.businessLicenseBusinessScope, lines: 3 },
        { label: '法人代表：', value: form.businessLicenseLegalRepresentative },
        { label: '法人身份证号：', value: form.legalRepresentativeIdCard },
        {
          documents: [
            { label: '法人身份证人像面：', uri: form.legalIdFrontUrl },
            { label: '法人身份证国徽面：', uri: form.legalIdBackUrl },
          ],
        },
        {
          label: '证件有效期：',
          value: form.legalIdValidFrom && form.legalIdValidTo && `${form.legalIdValidFrom} 至 ${form.legalIdValidTo}`,
        },
        document('手持身份证照：', form.legalIdHandheldUrl),
        { label: '当前账号姓名：', value: holder?.realName },
        { label: '当前账号身份证号：', value: holder?.idCard },
        document('授权书：', form.authorizationLetterUrl, true),
        { label: '管理员姓名：', value: form.adminName },
        { label: '管理员手机号：', value: form.adminPhone },
        { label: '管理员邮箱：', value: form.contactEmail },
      ],
    },
    {
      title: '四、结算信息',
      facts: [
        { label: '结算方式：', value: isCorporate ? '对公账户结算' : '法人代表个人银行卡结算' },
        { label: '公账名称：', value: form.subjectName },
        { label: '法人代表姓名：', value: form.businessLicenseLegalRepresentative },
        ...(isCorporate
          ? [
              { label: '对公银行卡号：', value: form.bankCard },
              { label: '对公开户银行（总行）：', value: form.corporateSettlementBankName },
              { label: '对公支行（联行号）：', value: branch(form.corporateCnapsName, form.corporateCnapsCode) },
              document('开户许可证：', form.corporateOpenPermitUrl, true),
            ]
          : [
              { label: '法人代表银行卡号：', value: form.legalRepresentativeBankCard },
              { label: '法人银行卡支行（联行号）：', value: branch(form.cnapsName, form.cnapsCode) },
              {
                documents: [
                  { label: '结算银行卡正面：', uri: form.settlementBankCardFrontUrl },
                  { label: '结算银行卡反面：', uri: form.settlementBankCardBackUrl },
                ],
              },
            ]),
        {
          label: '注册资本（万元）：',
          value: form.registeredCapital.trim() || (isIndividual(form) ? '0（个体户默认）' : ''),
        },
        form.realPayCapital !== '' && { label: '实缴资本（万元）：', value: form.realPayCapital },
      ],
    },
  ];
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: space.l, paddingHorizontal: space.xs, paddingBottom: space.s },
  fill: { flex: 1 },
});
