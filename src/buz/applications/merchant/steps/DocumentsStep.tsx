/*
 * Renders the documents step of the merchant form: category, licence, ID card, account holder,
 * contacts and required qualifications. The parts share one apply object, so a photo, a typed text
 * or a contact change in one of them is visible to the others on the next render. Holder and
 * qualification data come from queries under loaded, and their two parts each handle loading,
 * failure and retry on their own, so a failed query doesn't hide the rest of the step. The
 * holder's details also decide whether an authorization letter is asked for.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import { readFlag } from '../../../../api/core/fields';
import type { CategoryQualification } from '../../../../api/mall/categories';
import { Tag } from '../../../../components/controls/Badge';
import { DocumentField } from '../../../../components/controls/DocumentField';
import { FieldMessage } from '../../../../components/controls/FieldMessage';
import { FormHeading } from '../../../../components/controls/FormHeading';
import { ReadOnlyField, TextField } from '../../../../components/controls/TextField';
import { TextLink } from '../../../../components/controls/TextLink';
import { ErrorCard } from '../../../../components/page/PageState';
import { FormSkeleton } from '../../../../components/page/Skeleton';
import { space } from '../../../../components/tokens';
import { presentAlert } from '../../../../platform/alerts/alert';
import { openRoute } from '../../../../services/navigation/openRoute';
import { StepHeading } from '../../common/ApplicationFormScreen';
import { IdCardFields } from '../../common/documents/IdCardFields';
import { LicenceFields } from '../../common/documents/LicenceFields';
import { VerifiedContactField } from '../../common/VerifiedContactField';
import { getQualificationPhotoUrl } from '../applicationBody';
import { BusinessCategoryFields } from '../BusinessCategoryFields';
import { findMissingQualification, needsAuthorizationLetter } from '../checks';
import { MerchantDocumentField } from '../photoFields';
import { createQualificationPhotoRequest, PHOTO_REQUESTS } from '../photoRequests';
import { AuthorizationLetterTemplateLink, QualificationTemplateLink } from '../templateLinks';
import { NAME_TAKEN, type MerchantApply } from '../useMerchantApply';

interface Props {
  apply: MerchantApply;
}

/**
 * Step 3: the business licence, the legal representative's ID card, and a contact person. Text recognition fills in
 * most fields from the photos.
 */
export function DocumentsStep({ apply }: Props) {
  // The subject name check and the two contact verifications live in apply rather than here; this
  // step only displays their state and triggers the check.
  const { form, loaded, subjectNameCheck, phoneCode, emailCode } = apply;
  // Editing a contact has to clear its verified flag, which the two onChanged handlers below do.
  // Otherwise a code confirmed for one phone number or address would go on counting for another.
  const { values, field } = form;
  return (
    <>
      <StepHeading
        title="填写证照资料（营业执照上传可自动识别）"
        hint="提供您的店铺相关营业执照、法人信息、特殊行业的特许经营许可证等"
      />
      <BusinessCategoryFields apply={apply} />
      <LicenceFields
        apply={apply}
        numberField="businessLicense"
        photoRequest={PHOTO_REQUESTS.businessLicenseUrl}
        texts={LICENCE_TEXTS}
        subjectNameProps={{
          error: subjectNameCheck.isTaken ? NAME_TAKEN : undefined,
          hint: subjectNameCheck.isRunning ? '正在校验该主体是否已申请…' : undefined,
          // Checked when the user leaves the field, not on each keystroke. The promise is dropped
          // because the outcome comes back through isRunning, which sets the hint, and isTaken,
          // which sets the error.
          onBlur: () => void subjectNameCheck.check(),
        }}
      />
      <IdCardFields
        apply={apply}
        numberField="legalRepresentativeIdCard"
        // The name on the business licence takes priority over the name on the ID card.
        getNameField={() =>
          form.getLatestValues().businessLicenseLegalRepresentative.trim()
            ? undefined
            : 'businessLicenseLegalRepresentative'
        }
        photoRequests={PHOTO_REQUESTS}
        texts={ID_CARD_TEXTS}
      />
      <MerchantDocumentField
        required
        apply={apply}
        name="legalIdHandheldUrl"
        label="手持身份证照"
        hint="法人手持身份证正面照片，需清晰展示人脸与证件信息"
      />
      <Applicant apply={apply} />
      {needsAuthorizationLetter(values, loaded.holder) && (
        <MerchantDocumentField
          apply={apply}
          name="authorizationLetterUrl"
          label="授权书（必填）"
          hint="营业执照法人代表与当前账号姓名不一致，请上传法人代表授权书截图"
          endContent={<AuthorizationLetterTemplateLink subjectName={values.subjectName} holder={loaded.holder} />}
        />
      )}
      <TextField required label="管理员姓名" placeholder="请输入管理员姓名" maxLength={30} {...field('adminName')} />
      <VerifiedContactField
        kind="phone"
        label="管理员手机号"
        placeholder="请输入管理员手机号"
        contactField={field('adminPhone')}
        codeField={field('adminPhoneCode')}
        isVerified={values.adminPhoneVerified}
        onChanged={() => form.change({ adminPhoneVerified: false })}
        verification={phoneCode}
      />
      <VerifiedContactField
        kind="email"
        label="管理员邮箱"
        hint="用于接收开户邮件及日常业务通知，请填写真实有效的邮箱"
        placeholder="请输入管理员邮箱"
        contactField={field('contactEmail')}
        codeField={field('contactEmailCode')}
        isVerified={values.contactEmailVerified}
        onChanged={() => form.change({ contactEmailVerified: false })}
        verification={emailCode}
      />
      <QualificationFields apply={apply} />
    </>
  );
}

/**
 * Wording passed into the shared licence fields, which keeps the merchant form's own texts out of
 * that component. It sits outside the component, so the same object is passed on each render.
 */
const LICENCE_TEXTS = {
  subjectName: '请输入营业执照上的主体名称',
  subjectType: '请根据营业执照上的主体类型选择',
  subjectTypes:
    '个体户：个体户、个体工商户；企业：有限公司、有限责任公司；党政机关：政府机构、事业单位；其他组织：社会团体、民办非企业、基金会（需组织机构代码证）；个人：个人主体',
  number: '请输入营业执照号',
  lastDay: '无到期日或长期有效的请选择「长期」',
  address: '请输入营业执照上的注册地址',
  scope: '请输入营业执照上的经营范围',
  representative: '营业执照上的法人代表姓名，上传营业执照可自动识别',
};

/**
 * Works like LICENCE_TEXTS, for the shared ID card fields. The texts promise that recognition
 * fills in certain fields, so they need changing together with what recognition returns.
 */
const ID_CARD_TEXTS = {
  number: '18 位身份证号，末位可为 X；上传身份证正面后可自动识别',
  front: '用于连连进件审核，请上传证件人像面清晰照片，上传后自动识别姓名和身份证号',
  back: '用于连连进件审核，请上传证件国徽面清晰照片，上传后自动识别有效期',
  days: '请填写起止日期（上传反面可自动识别）；身份证长期有效的请点「长期」',
};

/**
 * Used by both the alert and the link below, so that the two lead to the same place.
 */
const openRealNameAuth = () => openRoute('RealNameAuth');

/** Shows the verified name and ID number of the account. The user can't change them here. */
function Applicant({ apply: { loaded } }: Props) {
  // Takes the whole query rather than loaded.holder, because the waiting and failed states are
  // needed here as well.
  const { data, failure, reload } = loaded.queries.holder;
  // Undefined data means the answer isn't in yet and doesn't count as unverified. Once it is in, a
  // name without an ID number, or the reverse, is enough to count.
  const isUnverified = data !== undefined && !(data.realName && data.idCard);

  // An effect event keeps the alert out of the effect's dependencies, so the effect can depend on
  // isUnverified alone.
  const showRealNameAlert = useEffectEvent(() =>
    presentAlert('需要实名认证', '商家入驻需要先完成实名认证，请先完成实名认证后再申请入驻。', [
      { text: '确定', onPress: openRealNameAuth },
    ]),
  );
  // Runs after the first render and whenever the flag changes. A reload that leaves the account
  // unverified raises no second alert; the inline message and link stay for whoever dismissed the
  // first.
  useEffect(() => {
    if (isUnverified) showRealNameAlert();
  }, [isUnverified]);

  // Data is looked at before failure, so a failure takes over this part only when there is nothing
  // to show. Past this point data is defined, and the fields can read it directly.
  if (!data) {
    return failure ? (
      <ErrorCard message={failure} onRetry={() => void reload()} />
    ) : (
      <FormSkeleton fields={2} label="正在获取实名认证信息..." />
    );
  }
  if (isUnverified) {
    return (
      <View style={styles.missing}>
        <FieldMessage error="需要实名认证" />
        <TextLink hasArrow label="去实名认证" onPress={openRealNameAuth} />
      </View>
    );
  }
  return (
    <>
      <ReadOnlyField required label="当前账号姓名" value={data.realName} />
      <ReadOnlyField required label="当前账号身份证号" value={data.idCard} />
    </>
  );
}

/** The licences that the shop's categories require, such as a fire safety certificate. */
function QualificationFields({ apply }: Props) {
  const { form, uploads, loaded } = apply;
  const { data, failure, reload } = loaded.queries.qualifications;
  // Waiting must look different from an empty list: without data there is a skeleton or an error
  // card with retry, while a list that has arrived empty renders nothing.
  if (!data) {
    return failure ? (
      <ErrorCard message={failure} onRetry={() => void reload()} />
    ) : (
      <FormSkeleton fields={1} label="加载资质要求中…" />
    );
  }
  if (data.length === 0) return null;

  // A single form field, qualificationUploads, stands for all the photos, so there is one error
  // and one ref to share out. The error shows at each required entry that has no photo, and the
  // ref goes to one entry only.
  const { formError, ref } = form.errorProps('qualificationUploads');
  // The entry that receives the ref. If none is missing this is undefined, and no entry gets it.
  const firstMissing = findMissingQualification(form.values, loaded);
  // Serves both upload and removal, where removal stores ''. The updater form merges into the
  // values held when the upload finishes, so changes made meanwhile survive. Photos are keyed by
  // id but sentLicenses by licence name; blanking the latter keeps an earlier address from
  // standing beside the new choice.
  const setPhoto = ({ id, license_name }: CategoryQualification, photoUrl: string) =>
    form.change(({ qualificationUploads, sentLicenses }) => ({
      qualificationUploads: { ...qualificationUploads, [id]: photoUrl },
      sentLicenses: { ...sentLicenses, [license_name]: '' },
    }));

  return (
    <>
      <FormHeading title="特殊行业资质证明" hint="根据您选择的店铺分类，需要提供以下资质证明：" />
      {data.map((each) => {
        const { id, license_name, is_required, license_type, template, template_image } = each;
        // Names this entry's upload: id 7 gives "qualification_7". The busy check and the upload
        // have to use the same string, or the progress would not show on the entry that was
        // pressed.
        const slot = `qualification_${id}`;
        // The flag is read once, so the label, placeholder, tag and error below agree on whether
        // the photo is required.
        const isRequired = readFlag(is_required);
        return (
          <View key={id} style={styles.field}>
            <DocumentField
              isPrivate
              label={license_name}
              required={isRequired}
              endContent={template_image ? <QualificationTemplateLink {...each} /> : undefined}
              placeholder={`点击上传${isRequired ? '（必填）' : '（选填）'}`}
              uri={getQualificationPhotoUrl(form.values, each)}
              isUploading={uploads.isBusy(slot)}
              onPress={() =>
                void uploads.upload(slot, createQualificationPhotoRequest(id, license_name, template), (photoUrl) =>
                  setPhoto(each, photoUrl),
                )
              }
              onRemove={() => setPhoto(each, '')}
              formError={
                formError && isRequired && !getQualificationPhotoUrl(form.values, each)
                  ? `请上传${license_name}`
                  : undefined
              }
              ref={firstMissing?.id === id ? ref : undefined}
            />
            <View style={styles.tags}>
              <Tag label={isRequired ? '必须' : '选填'} tone={isRequired ? 'danger' : 'neutral'} />
              <Tag
                label={license_type === 'image' ? '图片' : '文档'}
                tone={license_type === 'image' ? 'info' : 'success'}
              />
            </View>
          </View>
        );
      })}
    </>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.s },
  missing: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  tags: { flexDirection: 'row', gap: space.s },
});
