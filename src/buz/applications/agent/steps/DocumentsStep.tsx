/*
 * Renders the second step from the shared `apply` object, in the order licence, legal
 * representative, authorization letter, certificate and bank account. The licence fields, the ID
 * card fields and the text field between them all work on the same form value, `legalPersonName`.
 * The values live in the form and not here, so that removing a photo or resetting the form takes
 * effect in all the fields at once.
 */
import { TextField } from '../../../../components/controls/TextField';
import { StepHeading } from '../../common/ApplicationFormScreen';
import { DocumentPhotoField } from '../../common/documents/DocumentPhotoField';
import { IdCardFields } from '../../common/documents/IdCardFields';
import { LicenceFields } from '../../common/documents/LicenceFields';
import type { AgentApplyForm } from '../agentForm';
import { AuthorizationLetterTemplateLink } from '../AuthorizationLetterTemplateLink';
import { authorizationLetterRequired } from '../checks';
import { PHOTO_REQUESTS } from '../photoRequests';
import type { AgentApply } from '../useAgentApply';
import { SettlementFields } from './SettlementFields';

interface Props {
  apply: AgentApply;
}

/**
 * Step 2: the company's documents, its legal representative and its bank account. Text recognition fills in most fields
 * from the photos.
 */
export function DocumentsStep({ apply }: Props) {
  // Both are needed to decide whether the authorization letter is required. The decision is made
  // again on each render, so the field can appear or disappear while the user edits the legal
  // representative's data.
  const { form, applicant } = apply;
  // The `key` on `SettlementFields` makes React mount it anew when `resetCount` changes. Without
  // it, local state of the bank fields could outlive a reset of the form. `getNameField` ignores
  // its argument, because this form has one name for the legal representative.
  return (
    <>
      <StepHeading title="资质证明" />
      <LicenceFields
        apply={apply}
        numberField="businessLicenseNo"
        representativeFields={['legalPersonName']}
        photoRequest={PHOTO_REQUESTS.businessLicenseUrl}
        texts={LICENCE_TEXTS}
        whenRemoved={EMPTY_LICENCE_FIELDS}
      />
      <TextField
        required
        label="法人姓名"
        note="与执照一致"
        placeholder="上传营业执照或身份证正面后可识别"
        isFromPhoto={form.isFilledFromPhoto('legalPersonName')}
        {...form.field('legalPersonName')}
      />
      <IdCardFields
        apply={apply}
        numberField="legalPersonIdCard"
        getNameField={() => 'legalPersonName'}
        photoRequests={PHOTO_REQUESTS}
        texts={ID_CARD_TEXTS}
      />
      {authorizationLetterRequired(form.values, applicant.data) && (
        <DocumentPhotoField
          required
          apply={apply}
          name="authorizationLetterUrl"
          photoRequest={PHOTO_REQUESTS.authorizationLetterUrl}
          label="授权书"
          hint="法人与申请人信息不一致时必填"
          endContent={<AuthorizationLetterTemplateLink />}
          placeholder="点击上传授权书"
        />
      )}
      <DocumentPhotoField
        apply={apply}
        name="agentCertificateUrl"
        photoRequest={PHOTO_REQUESTS.agentCertificateUrl}
        label="代理商证书"
        note="选填"
      />
      <TextField
        label="代理商证书编号"
        note="选填"
        placeholder="请输入代理商证书编号"
        {...form.field('agentCertificateNo')}
      />
      <SettlementFields key={form.resetCount} apply={apply} />
    </>
  );
}

/** Removing the photo of the licence also clears the fields that were filled in from it. */
const EMPTY_LICENCE_FIELDS = {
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
 * Declared below the component, which works because `DocumentsStep` reads it while rendering,
 * after the module has been evaluated. Reading it at the top level above this point would throw.
 */
const LICENCE_TEXTS = {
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
 * The texts tell the user which side of the card fills in which fields: the front gives the name
 * and number, the back gives the validity period.
 */
const ID_CARD_TEXTS = {
  number: '18 位，上传身份证正面可识别',
  front: '人像面，上传后自动识别姓名与身份证号',
  back: '国徽面，上传后自动识别有效期',
  forever: '结束日期选「长期」',
};
