/*
 * Collects the account that the shop's income is paid to, plus the registered and paid-in capital.
 * settlementMethod selects one of two sets of fields, and each set gets one account object from
 * useMerchantSettlementFields, which its card, bank and branch fields share. Switching the method
 * applies the changes for both methods to the form. It also mounts the other set afresh, so no
 * component state is carried over from one account to the other.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../../components/base/AppText';
import { FieldPair } from '../../../../components/controls/FieldPair';
import { FormHeading } from '../../../../components/controls/FormHeading';
import { TextField } from '../../../../components/controls/TextField';
import { colors, radius, space } from '../../../../components/tokens';
import { BankBranchFields } from '../../../../domains/money/bankAccount/BankBranchFields';
import { BankField } from '../../../../domains/money/bankAccount/BankField';
import { CardNumberField } from '../../../../domains/money/bankAccount/CardNumberField';
import { StepHeading } from '../../common/ApplicationFormScreen';
import { Notice } from '../../common/Notice';
import { SettlementMethodPicker, type SettlementMethod } from '../../common/SettlementMethodPicker';
import { isIndividualBusiness } from '../checks';
import { getSettlementMethodChanges } from '../merchantForm';
import { MerchantDocumentField } from '../photoFields';
import type { MerchantApply } from '../useMerchantApply';
import { useMerchantSettlementFields } from '../useMerchantSettlementFields';

interface Props {
  apply: MerchantApply;
}

/**
 * The keys are what settlementMethod is compared with, and the step tests for 'corporate' alone:
 * any other value, one not yet set included, shows the personal card fields.
 */
const SETTLEMENT_METHODS: SettlementMethod[] = [
  {
    key: 'legal_person',
    icon: 'bankCard',
    title: '法人代表个人银行卡结算',
    text: '收款至法人名下储蓄卡；与对公账户二选一，切换方式会清空对公已填内容',
  },
  {
    key: 'corporate',
    icon: 'building',
    title: '对公账户结算',
    text: '收款至对公账户；与法人个人卡二选一，切换方式会清空法人卡已填内容',
  },
];

/** Step 4: the bank account that receives the shop's income. */
export function SettlementStep({ apply }: Props) {
  // resetCount is part of the key of both field sets. When it goes from 2 to 3, 'legal 2' becomes
  // 'legal 3', so React discards the old component with the state of its hooks and mounts a new
  // one.
  const { values, change, field, resetCount } = apply.form;
  // Affects only the texts and the required mark here. A capital left empty stays empty in the
  // form; this step doesn't put a 0 in it.
  const isCapitalOptional = isIndividualBusiness(values);
  return (
    <>
      <StepHeading
        title="绑定结算信息"
        hint="请先选择结算方式：选「法人代表个人银行卡结算」须填法人卡号并做三要素验证；选「对公账户结算」须填对公卡号及对公联行号，法人个人卡选填（填写则同样需支行联行号与三要素）。"
      />
      <View style={styles.field}>
        <ReadOnlyFact label="公账名称（公司名称）" value={values.subjectName} />
        <ReadOnlyFact label="法人代表姓名" value={values.businessLicenseLegalRepresentative} />
      </View>
      <SettlementMethodPicker
        label="店铺结算方式"
        hint="法人对私卡与对公账户只能二选一；切换选项会清空另一侧已填内容，请与财务确认"
        methods={SETTLEMENT_METHODS}
        selectedKey={values.settlementMethod}
        // Clear the fields of both options: a photo of the old option may have finished uploading after an earlier
        // switch.
        onSelect={(method) =>
          change((currentValues) => ({
            ...getSettlementMethodChanges(currentValues.settlementMethod),
            ...getSettlementMethodChanges(method),
          }))
        }
      />
      {values.settlementMethod === 'corporate' ? (
        <CompanyAccountFields key={`corporate ${resetCount}`} apply={apply} />
      ) : (
        <PersonalCardFields key={`legal ${resetCount}`} apply={apply} />
      )}
      <FormHeading
        title="注册资本信息"
        hint={
          isCapitalOptional
            ? '个体户/个体工商户执照上常无注册资本或记为「—」；可不填，将按 0 万元提交连连。若执照有明确金额请填写（单位：万元）。'
            : '注册资本单位为万元，请与营业执照上记载一致（连连进件必填）'
        }
      />
      <FieldPair>
        <TextField
          label="注册资本（万元）"
          required={!isCapitalOptional}
          inputMode="decimal"
          placeholder={isCapitalOptional ? '选填；不填则按 0 万元' : '必填，单位：万元'}
          {...field('registeredCapital')}
        />
        <TextField label="实缴资本（万元）" inputMode="decimal" placeholder="单位：万元" {...field('realPayCapital')} />
      </FieldPair>
    </>
  );
}

/**
 * An empty value shows as a dash. The user can't correct these names here, since the step only
 * reads them from the form.
 */
const ReadOnlyFact = ({ label, value }: { label: string; value: string }) => (
  <View style={styles.fact}>
    <AppText kind="small" color="textSoft">
      {label}
    </AppText>
    <AppText strong>{value || '—'}</AppText>
  </View>
);

/**
 * The error keys have to fit the method: this set uses legalRepresentativeBankCard,
 * settlementBankName and cnapsCode, whereas the plain bankCard belongs to the company account.
 */
function PersonalCardFields({ apply }: Props) {
  // Called here rather than in the step, so that the hook's state goes when the key changes. The
  // three bank fields need the same object to work on one account.
  const account = useMerchantSettlementFields(apply.form, 'legal_person');
  return (
    <>
      <CardNumberField
        required
        large
        bankAccount={account}
        label="法人代表银行卡号"
        {...apply.form.errorProps('legalRepresentativeBankCard')}
        hint="三要素验证（姓名、身份证号、银行卡号需一致），该卡为进件结算卡"
        placeholder="请输入法人代表银行卡号（16-19位）"
      />
      <BankField
        required
        bankAccount={account}
        label="法人银行卡开户银行（总行）"
        {...apply.form.errorProps('settlementBankName')}
        placeholder="可手动填写银行名称，或点右侧搜索"
        pickerTitle="选择开户银行"
      />
      <BankBranchFields
        required
        hasBorder
        bankAccount={account}
        label="法人银行卡开户支行（联行号）"
        {...apply.form.errorProps('cnapsCode')}
        missingBankMessage="请先填写或搜索选择法人银行卡开户银行（总行）"
      />
      <MerchantDocumentField
        required
        apply={apply}
        name="settlementBankCardFrontUrl"
        label="结算银行卡正面"
        hint="私账结算时连连要求上传进件结算卡正面（卡号面），与上方填写的法人银行卡一致；提交后平台会代为上传连连并换取 doc_id"
      />
      <MerchantDocumentField
        required
        apply={apply}
        name="settlementBankCardBackUrl"
        label="结算银行卡反面"
        hint="请上传同一结算卡的背面（通常为磁条/签名区一侧）"
      />
    </>
  );
}

/**
 * Needs one document, the opening permit, where the personal card needs photos of both sides. The
 * notice at the top only explains the later transfer; nothing is transferred or checked here.
 */
function CompanyAccountFields({ apply }: Props) {
  // The second argument has to name the same method as the branch that renders this component, or
  // the fields would work on the other account.
  const account = useMerchantSettlementFields(apply.form, 'corporate');
  return (
    <>
      <Notice title="对公打款验证（说明）" lines={[TRANSFER_EXPLANATION]} />
      <CardNumberField
        required
        large
        bankAccount={account}
        label="对公银行卡号"
        {...apply.form.errorProps('bankCard')}
        placeholder="对公结算时必填"
      />
      <BankField
        required
        bankAccount={account}
        label="对公开户银行（总行）"
        {...apply.form.errorProps('corporateSettlementBankName')}
        placeholder="对公账户开户总行，可点右侧搜索"
        pickerTitle="选择开户银行"
      />
      <BankBranchFields
        required
        hasBorder
        bankAccount={account}
        label="对公账户开户支行（联行号）"
        {...apply.form.errorProps('corporateCnapsCode')}
        missingBankMessage="请先填写或搜索选择对公开户银行（总行）"
      />
      <MerchantDocumentField
        required
        apply={apply}
        name="corporateOpenPermitUrl"
        label="开户许可证 / 基本存款账户信息"
        hint="对公账户结算时连连要求上传开户许可证，或银行盖章的基本存款账户信息材料（照片清晰可辨）"
      />
    </>
  );
}

/**
 * This constant can stand below the component that uses it because it is read at render, after the
 * module has run. Notice takes a list of lines, so the text is wrapped in an array of one.
 */
const TRANSFER_EXPLANATION =
  '选对公结算后，提交成功需要您用本页填写的公司账户转一笔很少的钱（具体数字提交后告诉您），用来确认是您在操作。网银备注写「打款验证」即可，金额须按页面显示。转完记得点「我已打款」。不要用个人卡、支付宝、微信或别的公司账户来转。这一步没做完前，店铺还开不了。转多少、收款账户在提交成功后的弹窗或「审核进度 → 详情」里能看到。';

const styles = StyleSheet.create({
  field: { gap: space.s },
  fact: {
    gap: 2,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.sunken,
  },
});
