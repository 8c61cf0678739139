import type { PhotoRequest } from '../../../hooks/usePhotoUploads';
import type { AgentApplyForm } from './agentForm';

const MEGABYTE = 1024 * 1024;

/** Describes a photo for `uploads.upload`: its folder on the server, and the dialog that asks for camera or album. */
const photoRequest = (scope: string, title: string, text = '', megabytes = 2): PhotoRequest => ({
  scope: `agent-apply-${scope}`,
  title,
  text: `${text && `${text}\n\n`}请选择图片来源：`,
  maxSizeBytes: megabytes * MEGABYTE,
});

export const PHOTO_REQUESTS = {
  businessLicenseUrl: photoRequest('business-license', '上传营业执照', '', 5),
  agentCertificateUrl: photoRequest('agent-certificate', '上传代理商证书'),
  authorizationLetterUrl: photoRequest('authorization-letter', '上传授权书'),
  legalIdFrontUrl: photoRequest('legal-id-front', '上传法人身份证正面', '用于资质审核，请上传证件人像面清晰照片。'),
  legalIdBackUrl: photoRequest('legal-id-back', '上传法人身份证反面', '请上传证件国徽面清晰照片。'),
} satisfies Partial<Record<keyof AgentApplyForm, PhotoRequest>>;
