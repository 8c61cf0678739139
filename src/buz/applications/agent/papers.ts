import type { PhotoRequest } from '../../../hooks/usePhotoUploads';
import type { AgentApplyForm } from './agentForm';

const MEGABYTE = 1024 * 1024;

/** A photograph that the form asks for: where it is stored, and the question where it comes from. */
const paper = (scope: string, title: string, text = '', megabytes = 2): PhotoRequest => ({
  scope: `agent-apply-${scope}`,
  title,
  text: `${text && `${text}\n\n`}请选择图片来源：`,
  maxSizeBytes: megabytes * MEGABYTE,
});

export const PAPERS = {
  businessLicenseUrl: paper('business-license', '上传营业执照', '', 5),
  agentCertificateUrl: paper('agent-certificate', '上传代理商证书'),
  authorizationLetterUrl: paper('authorization-letter', '上传授权书'),
  legalIdFrontUrl: paper('legal-id-front', '上传法人身份证正面', '用于资质审核，请上传证件人像面清晰照片。'),
  legalIdBackUrl: paper('legal-id-back', '上传法人身份证反面', '请上传证件国徽面清晰照片。'),
} satisfies Partial<Record<keyof AgentApplyForm, PhotoRequest>>;
