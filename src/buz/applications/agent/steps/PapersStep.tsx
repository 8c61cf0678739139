/*
 * Lays out the licence, the ID card, an authorization letter if one is required, the agent
 * certificate and the settlement account as one step. It keeps no state: child components receive
 * `apply` and work on the shared form. The name of the legal representative is one form value that
 * the licence, the ID card and a text field have in common, so a change from one of them shows in
 * the others.
 */
import { TextField } from '../../../../components/controls/TextField';
import { StepHead } from '../../common/ApplicationFrame';
import { IdCardFields } from '../../common/papers/IdCardFields';
import { LicenceFields } from '../../common/papers/LicenceFields';
import { PaperField } from '../../common/papers/PaperField';
import type { AgentApplyForm } from '../agentForm';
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
  // `applicant` serves only to decide about the authorization letter. Its data may be undefined
  // while it loads, so `authorizationLetterRequired` has to accept that.
  const { form, applicant } = apply;
  // `resetCount` as the `key` of `Settlement` discards that component's state after a reset, which
  // new form values alone wouldn't do. The certificate and its number are marked 选填 and don't
  // carry `required`, unlike the letter.
  return (
    <>
      <StepHead title="资质证明" />
      <LicenceFields
        apply={apply}
        numberName="businessLicenseNo"
        representativeNames={['legalPersonName']}
        photo={PAPERS.businessLicenseUrl}
        words={LICENCE}
        whenRemoved={WITHOUT_LICENCE}
      />
      <TextField
        required
        label="法人姓名"
        note="与执照一致"
        placeholder="上传营业执照或身份证正面后可识别"
        isFromPhoto={form.isRead('legalPersonName')}
        {...form.field('legalPersonName')}
      />
      <IdCardFields
        apply={apply}
        numberName="legalPersonIdCard"
        personName={() => 'legalPersonName'}
        photos={PAPERS}
        words={ID_CARD}
      />
      {authorizationLetterRequired(form.values, applicant.data) && (
        <PaperField
          required
          apply={apply}
          name="authorizationLetterUrl"
          photo={PAPERS.authorizationLetterUrl}
          label="授权书"
          hint="法人与申请人信息不一致时必填"
          endContent={<AuthorizationLetterSample />}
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
      <Settlement key={form.resetCount} apply={apply} />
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
} satisfies Partial<AgentApplyForm>;

/**
 * These are only texts for `LicenceFields`. The values that are emptied together with the licence
 * photo are in `WITHOUT_LICENCE`, so a new field that the photo fills in belongs there too.
 */
const LICENCE = {
  subjectName: '营业执照上的单位名称',
  subjectType: '请根据营业执照上的类型选择',
  number: '上传后自动识别或手动填写',
  photo: 'OCR 自动填信息',
  lastDay: '无到期日或长期有效请选择「长期」',
  address: '营业执照上的地址',
  scope: '营业执照上的经营范围',
  representative: '上传执照可自动识别',
};

/**
 * Its `forever` text refers to the option「长期」by name, so the two wordings have to agree.
 */
const ID_CARD = {
  number: '18 位，上传身份证正面可识别',
  front: '人像面，上传后自动识别姓名与身份证号',
  back: '国徽面，上传后自动识别有效期',
  forever: '结束日期选「长期」',
};
