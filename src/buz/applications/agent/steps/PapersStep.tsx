import { TextField } from '../../../../components/controls/TextField';
import { StepHeading } from '../../common/ApplicationFrame';
import { IdCardDays, LicenceDays } from '../../common/papers/DocumentDays';
import { sanitizeMainlandIdCardKeyboardInput } from '../../common/papers/idNumbers';
import { PaperField } from '../../common/papers/PaperField';
import { readBusinessLicense } from '../../common/papers/readBusinessLicense';
import { readIdCardBack, readIdCardFront } from '../../common/papers/readIdCard';
import { SubjectTypeField } from '../../common/papers/SubjectTypeField';
import { AuthorizationLetterSample } from '../AuthorizationLetterSample';
import { authorizationLetterRequired } from '../checks';
import { PAPERS } from '../papers';
import type { AgentApply } from '../useAgentApply';
import { Settlement } from './Settlement';

interface Props {
  apply: AgentApply;
}

/** The company, whoever represents it, and where its money goes. Photographs fill most of it in. */
export function PapersStep({ apply }: Props) {
  const { form, applicant } = apply;
  return (
    <>
      <StepHeading title="资质证明" />
      <Licence apply={apply} />
      <LegalPerson apply={apply} />
      {authorizationLetterRequired(form.values, applicant.data) && (
        <PaperField
          required
          apply={apply}
          name="authorizationLetterUrl"
          photo={PAPERS.authorizationLetterUrl}
          label="授权书"
          hint="法人与申请人信息不一致时必填"
          end={<AuthorizationLetterSample />}
          placeholder="点击上传授权书"
        />
      )}
      <PaperField
        apply={apply}
        name="agentCertificateUrl"
        photo={PAPERS.agentCertificateUrl}
        label="代理商证书"
        note="选填"
      />
      <TextField
        label="代理商证书编号"
        note="选填"
        placeholder="请输入代理商证书编号"
        {...form.field('agentCertificateNo')}
      />
      <Settlement key={form.formId} apply={apply} />
    </>
  );
}

/** What a licence tells goes with it. */
const WITHOUT_LICENCE = {
  businessLicenseNo: '',
  subjectName: '',
  subjectType: '',
  businessLicenseValidFrom: '',
  businessLicenseValidTo: '',
  businessLicenseRegisteredAddress: '',
  businessLicenseBusinessScope: '',
  businessLicenseLegalRepresentative: '',
  legalPersonName: '',
  legalPersonIdCard: '',
  ocrLegalPersonName: '',
};

async function readLicence(address: string) {
  const reading = await readBusinessLicense(address);
  if (!reading.fields) return reading;
  const { licenseNumber, ...others } = reading.fields;
  const representative = others.businessLicenseLegalRepresentative;
  return {
    fields: {
      ...others,
      businessLicenseNo: licenseNumber,
      legalPersonName: representative,
      ocrLegalPersonName: representative,
    },
  };
}

function Licence({ apply }: Props) {
  const { values, change, field, isRead } = apply.form;
  return (
    <>
      <TextField
        required
        label="主体名称"
        placeholder="营业执照上的单位名称"
        isRead={isRead('subjectName')}
        {...field('subjectName')}
      />
      <SubjectTypeField
        value={values.subjectType}
        hint="请根据营业执照上的类型选择"
        onChange={(subjectType) => change({ subjectType })}
      />
      <TextField
        required
        label="营业执照号"
        placeholder="上传后自动识别或手动填写"
        autoCapitalize="characters"
        isRead={isRead('businessLicenseNo')}
        {...field('businessLicenseNo')}
      />
      <PaperField
        required
        isPrivate
        apply={apply}
        name="businessLicenseUrl"
        photo={PAPERS.businessLicenseUrl}
        label="上传营业执照"
        note="OCR 自动填信息"
        read={readLicence}
        done="营业执照识别成功，已为您自动填写关键信息"
        whenRemoved={WITHOUT_LICENCE}
      />
      <LicenceDays form={apply.form} />
      <TextField
        required
        multiline
        label="营业执照注册地址"
        placeholder="营业执照上的地址"
        isRead={isRead('businessLicenseRegisteredAddress')}
        {...field('businessLicenseRegisteredAddress')}
      />
      <TextField
        required
        multiline
        label="营业范围"
        placeholder="营业执照上的经营范围"
        isRead={isRead('businessLicenseBusinessScope')}
        {...field('businessLicenseBusinessScope')}
      />
      <TextField
        required
        label="营业执照法人代表"
        placeholder="上传执照可自动识别"
        isRead={isRead('businessLicenseLegalRepresentative')}
        {...field('businessLicenseLegalRepresentative')}
      />
    </>
  );
}

async function readFront(address: string) {
  const reading = await readIdCardFront(address);
  if (!reading.fields) return reading;
  const { name, idCard } = reading.fields;
  return { fields: { legalPersonName: name, legalPersonIdCard: idCard } };
}

function LegalPerson({ apply }: Props) {
  const { values, change, field, isRead } = apply.form;
  return (
    <>
      <TextField
        required
        label="法人姓名"
        note="与执照一致"
        placeholder="上传营业执照或身份证正面后可识别"
        isRead={isRead('legalPersonName')}
        {...field('legalPersonName')}
      />
      <TextField
        required
        label="法人身份证号"
        placeholder="18 位，上传身份证正面可识别"
        autoCapitalize="characters"
        autoCorrect={false}
        isRead={isRead('legalPersonIdCard')}
        value={values.legalPersonIdCard}
        onChangeText={(text) => change({ legalPersonIdCard: sanitizeMainlandIdCardKeyboardInput(text) })}
      />
      <PaperField
        required
        isPrivate
        apply={apply}
        name="legalIdFrontUrl"
        photo={PAPERS.legalIdFrontUrl}
        label="法人身份证正面"
        hint="人像面，上传后自动识别姓名与身份证号"
        read={readFront}
        done="身份证正面识别成功，已自动填写姓名和身份证号"
      />
      <PaperField
        required
        isPrivate
        apply={apply}
        name="legalIdBackUrl"
        photo={PAPERS.legalIdBackUrl}
        label="法人身份证反面"
        hint="国徽面，上传后自动识别有效期"
        read={readIdCardBack}
        done="身份证反面识别成功，已自动填写有效期"
      />
      <IdCardDays form={apply.form} />
    </>
  );
}
