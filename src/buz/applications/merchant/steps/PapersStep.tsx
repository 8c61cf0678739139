/*
 * Renders the papers step of the merchant form, from licence and ID card to contacts and category
 * qualifications. The parts work on one shared apply object: a photo goes through PaperField,
 * whose read callback turns its address into form fields, and the text inputs show those fields
 * for correction. The licence and the ID card can both supply the legal representative's name, so
 * their callbacks have to agree on which one counts. Account details and qualification rules are
 * loaded separately, each with its own waiting and retry display.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import type { CategoryQualification } from '../../../../api/mall/categories';
import { Tag } from '../../../../components/controls/Badge';
import { DocumentField } from '../../../../components/controls/DocumentField';
import { FieldNote } from '../../../../components/controls/FieldNote';
import { TextField } from '../../../../components/controls/TextField';
import { TextLink } from '../../../../components/controls/TextLink';
import { FailedCard, Loading } from '../../../../components/page/PageState';
import { space } from '../../../../components/tokens';
import { showAlert } from '../../../../platform/alerts/alert';
import { openRoute } from '../../../../services/navigation/openRoute';
import { StepHeading } from '../../common/ApplicationFrame';
import { ContactField } from '../../common/ContactField';
import { IdCardDays, LicenceDays } from '../../common/papers/DocumentDays';
import { sanitizeMainlandIdCardKeyboardInput } from '../../common/papers/idNumbers';
import { readBusinessLicense } from '../../common/papers/readBusinessLicense';
import { readIdCardBack, readIdCardFront } from '../../common/papers/readIdCard';
import { SubjectTypeField } from '../../common/papers/SubjectTypeField';
import { qualificationPhoto } from '../applicationBody';
import { needsAuthorizationLetter } from '../checks';
import { MccField } from '../MccField';
import { PaperField } from '../PaperField';
import { qualificationPaper } from '../papers';
import { AuthorizationLetterTemplate, QualificationTemplate } from '../templates';
import type { MerchantApply } from '../useMerchantApply';

interface Props {
  /**
   * The same object goes to all five components here, which is how a value recognised in one shows
   * up in another.
   */
  apply: MerchantApply;
}

/** Licence, ID card and whoever the platform can turn to. Photographs fill most of it in. */
export function PapersStep({ apply }: Props) {
  // known.holder is used twice for the authorization letter: to decide whether it is needed, and
  // to fill its template together with the subject name.
  const { form, known, phoneCode, emailCode } = apply;
  // The contact handlers below write the new text and verified: false in one change, so there is
  // no moment when an edited number or address still counts as verified. Typing the code changes
  // only the code.
  const { values, change, field } = form;
  return (
    <>
      <StepHeading
        title="填写证照资料（营业执照上传可自动识别）"
        hint="提供您的店铺相关营业执照、法人信息、特殊行业的特许经营许可证等"
      />
      <MccField apply={apply} />
      <Licence apply={apply} />
      <IdCard apply={apply} />
      <Applicant apply={apply} />
      {needsAuthorizationLetter(values, known.holder) && (
        <PaperField
          apply={apply}
          name="authorizationLetterUrl"
          label="授权书（必填）"
          hint="营业执照法人代表与当前账号姓名不一致，请上传法人代表授权书截图"
          end={<AuthorizationLetterTemplate subjectName={values.subjectName} holder={known.holder} />}
        />
      )}
      <TextField required label="管理员姓名" placeholder="请输入管理员姓名" maxLength={30} {...field('adminName')} />
      <ContactField
        kind="phone"
        label="管理员手机号"
        placeholder="请输入管理员手机号"
        value={values.adminPhone}
        onChange={(adminPhone) => change({ adminPhone, adminPhoneVerified: false })}
        code={values.adminPhoneCode}
        onCodeChange={(adminPhoneCode) => change({ adminPhoneCode })}
        verified={values.adminPhoneVerified}
        sending={phoneCode}
      />
      <ContactField
        kind="email"
        label="管理员邮箱"
        hint="用于接收开户邮件及日常业务通知，请填写真实有效的邮箱"
        placeholder="请输入管理员邮箱"
        value={values.contactEmail}
        onChange={(contactEmail) => change({ contactEmail, contactEmailVerified: false })}
        code={values.contactEmailCode}
        onCodeChange={(contactEmailCode) => change({ contactEmailCode })}
        verified={values.contactEmailVerified}
        sending={emailCode}
      />
      <Qualifications apply={apply} />
    </>
  );
}

/**
 * Fields taken from the business licence. They can be typed or filled in by recognition, and
 * isRead passes each input its mark. The props from field() are spread last, so they would win
 * over a prop of the same name set before them.
 */
function Licence({ apply }: Props) {
  // The check starts when the user leaves the name field. Its promise is dropped there, and the
  // outcome arrives through isRunning and isTaken as a hint or an error.
  const { form, subjectName } = apply;
  const { values, change, field, isRead } = form;
  return (
    <>
      <View style={styles.field}>
        <TextField
          required
          label="主体名称"
          placeholder="请输入营业执照上的主体名称"
          isRead={isRead('subjectName')}
          error={subjectName.isTaken ? '该营业执照主体名称已被使用，请勿重复提交' : undefined}
          hint={subjectName.isRunning ? '正在校验该主体是否已申请…' : undefined}
          onBlur={() => void subjectName.check()}
          {...field('subjectName')}
        />
      </View>
      <SubjectTypeField
        value={values.subjectType}
        onChange={(subjectType) => change({ subjectType })}
        hint="请根据营业执照上的主体类型选择"
        note="个体户：个体户、个体工商户；企业：有限公司、有限责任公司；党政机关：政府机构、事业单位；其他组织：社会团体、民办非企业、基金会（需组织机构代码证）；个人：个人主体"
      />
      <TextField
        required
        label="营业执照号"
        placeholder="请输入营业执照号"
        autoCapitalize="characters"
        isRead={isRead('businessLicense')}
        {...field('businessLicense')}
      />
      <PaperField
        required
        apply={apply}
        name="businessLicenseUrl"
        label="上传营业执照"
        read={async (address) => {
          // Runs on the photo's address and returns what PaperField should put into the form; this
          // callback itself changes nothing.
          const reading = await readBusinessLicense(address);
          // Without fields there is nothing to rename, so the reading goes back as it is, along
          // with whatever else it carries.
          if (!reading.fields) return reading;
          // The reader calls the number licenseNumber while the form calls it businessLicense.
          // Taking it out of the rest keeps the reader's name from reaching the form as an extra
          // field.
          const { licenseNumber, ...others } = reading.fields;
          // The recognised name is stored twice: in businessLicenseLegalRepresentative, which the
          // user can edit, and in ocrLegalPersonName, which has no input here. After a correction
          // the two differ, and the second still holds what was read from the photo.
          const ocrLegalPersonName = others.businessLicenseLegalRepresentative;
          return { fields: { ...others, businessLicense: licenseNumber, ocrLegalPersonName } };
        }}
        done="营业执照识别成功，已为您自动填写关键信息"
      />
      <LicenceDays form={form} />
      <TextField
        required
        multiline
        label="营业执照注册地址"
        placeholder="请输入营业执照上的注册地址"
        isRead={isRead('businessLicenseRegisteredAddress')}
        {...field('businessLicenseRegisteredAddress')}
      />
      <TextField
        required
        multiline
        label="营业范围"
        placeholder="请输入营业执照上的经营范围"
        isRead={isRead('businessLicenseBusinessScope')}
        {...field('businessLicenseBusinessScope')}
      />
      <TextField
        required
        label="营业执照法人代表"
        placeholder="营业执照上的法人代表姓名，上传营业执照可自动识别"
        isRead={isRead('businessLicenseLegalRepresentative')}
        {...field('businessLicenseLegalRepresentative')}
      />
    </>
  );
}

/**
 * Fields for the legal representative's ID card. The typed number is cleaned on each change before
 * it is stored, so the input shows the cleaned text, whereas the number read from the photo is
 * stored as the reader returned it.
 */
function IdCard({ apply }: Props) {
  // Kept whole because the front photo's callback needs form.present() after its wait. The values
  // of this render could by then lack a name entered while recognition was running.
  const { form } = apply;
  return (
    <>
      <TextField
        required
        label="法人身份证号"
        placeholder="18 位身份证号，末位可为 X"
        autoCapitalize="characters"
        autoCorrect={false}
        isRead={form.isRead('legalRepresentativeIdCard')}
        value={form.values.legalRepresentativeIdCard}
        onChangeText={(text) => form.change({ legalRepresentativeIdCard: sanitizeMainlandIdCardKeyboardInput(text) })}
      />
      <PaperField
        required
        apply={apply}
        name="legalIdFrontUrl"
        label="法人身份证正面"
        hint="用于连连进件审核，请上传证件人像面清晰照片，上传后自动识别姓名和身份证号"
        read={async (address) => {
          // The front side yields the number and the name. The back goes straight to
          // readIdCardBack, since its fields need no renaming or choice.
          const reading = await readIdCardFront(address);
          if (!reading.fields) return reading;
          // These are the reader's own names; both are mapped to form fields below.
          const { idCard, name } = reading.fields;
          // The licence says who represents the subject; its own word counts first.
          const isNamed = form.present().businessLicenseLegalRepresentative.trim() !== '';
          // The number is included each time, so a new photo replaces a typed one. The name is
          // added only if the form's is blank, and spaces alone count as blank. Spreading false
          // adds no key, so an existing name is left out of the change rather than overwritten
          // with undefined.
          return {
            fields: {
              legalRepresentativeIdCard: idCard,
              ...(!isNamed && { businessLicenseLegalRepresentative: name }),
            },
          };
        }}
        done="身份证正面识别成功，已自动填写姓名和身份证号"
      />
      <PaperField
        required
        apply={apply}
        name="legalIdBackUrl"
        label="法人身份证反面"
        hint="用于连连进件审核，请上传证件国徽面清晰照片，上传后自动识别有效期"
        read={readIdCardBack}
        done="身份证反面识别成功，已自动填写有效期"
      />
      <IdCardDays form={form} />
      <PaperField
        required
        apply={apply}
        name="legalIdHandheldUrl"
        label="手持身份证照"
        hint="法人手持身份证正面照片，需清晰展示人脸与证件信息"
      />
    </>
  );
}

/**
 * Shared by the alert's button and the inline link.
 */
const toRealName = () => openRoute('RealNameAuth');

/** Who applies: the account's own name and number, which nobody can change here. */
function Applicant({ apply: { known } }: Props) {
  // The full answer is taken here, not just known.holder, to tell waiting from failure and to
  // offer a retry.
  const { data, failure, reload } = known.answers.holder;
  // Stays false until data has arrived, so nobody is sent off to verify while the request is still
  // running. After that, both name and number must be filled: one without the other still counts
  // as missing.
  const isMissing = data !== undefined && !(data.realName && data.idCard);

  // As an effect event it can be called from the effect without being listed as a dependency.
  const askForRealName = useEffectEvent(() =>
    showAlert('需要实名认证', '商家入驻需要先完成实名认证，请先完成实名认证后再申请入驻。', [
      { text: '确定', onPress: toRealName },
    ]),
  );
  // Depends on the flag alone, so ordinary re-renders don't bring the alert back. It can return if
  // the flag goes false and then true again, or when the step is mounted anew.
  useEffect(() => {
    if (isMissing) askForRealName();
  }, [isMissing]);

  // A failure replaces the fields only when there is no data at all. This return also guarantees
  // that data is defined for the code after it.
  if (!data) {
    return failure ? (
      <FailedCard message={failure} onRetry={() => void reload()} />
    ) : (
      <Loading label="正在获取实名认证信息..." />
    );
  }
  // Stays in place after the alert is closed, so the way to verification isn't lost with it.
  if (isMissing) {
    return (
      <View style={styles.missing}>
        <FieldNote error="需要实名认证" />
        <TextLink arrow label="去实名认证" onPress={toRealName} />
      </View>
    );
  }
  // The inputs are disabled and their change handlers do nothing, so the account's name and number
  // are never written to the form from here.
  return (
    <>
      <TextField disabled required label="当前账号姓名" value={data.realName} onChangeText={() => {}} />
      <TextField disabled required label="当前账号身份证号" value={data.idCard} onChangeText={() => {}} />
    </>
  );
}

/** What the chosen categories ask for besides. */
function Qualifications({ apply }: Props) {
  const { form, uploads, known } = apply;
  // Missing data and an empty list mean different things: the first shows loading or a retry, the
  // second, handled just below, means that the categories ask for nothing and the section is left
  // out.
  const { data, failure, reload } = known.answers.qualifications;
  if (!data) {
    return failure ? (
      <FailedCard message={failure} onRetry={() => void reload()} />
    ) : (
      <Loading label="加载资质要求中…" />
    );
  }
  if (data.length === 0) return null;

  // Stores an uploaded address, or '' on removal. It works from the current form values, not those
  // of the render that started the upload, so two uploads finishing one after the other keep both
  // photos. The two maps have different keys, the id in qualificationUploads and the licence name
  // in sentLicenses, and the entries for one licence must change together.
  const put = ({ id, license_name }: CategoryQualification, address: string) =>
    form.change(({ qualificationUploads, sentLicenses }) => ({
      qualificationUploads: { ...qualificationUploads, [id]: address },
      sentLicenses: { ...sentLicenses, [license_name]: '' },
    }));

  return (
    <>
      <StepHeading title="特殊行业资质证明" hint="根据您选择的店铺分类，需要提供以下资质证明：" />
      {data.map((each) => {
        const { id, license_name, is_required, license_type, template, template_image } = each;
        // Identifies the upload: id 12 gives "qualification_12". The same string is passed to
        // upload and compared with uploads.running, which is how the progress lands on the right
        // field.
        const place = `qualification_${id}`;
        // Just the number 1 makes a photo required; any other value is shown as optional. The
        // field's mark, the placeholder and the tag all follow from this one result.
        const isRequired = is_required === 1;
        return (
          <View key={id} style={styles.field}>
            <DocumentField
              isPrivate
              label={license_name}
              required={isRequired}
              end={template_image ? <QualificationTemplate {...each} /> : undefined}
              placeholder={`点击上传${isRequired ? '（必填）' : '（选填）'}`}
              uri={qualificationPhoto(form.values, each)}
              working={uploads.running === place}
              onPress={() =>
                void uploads.upload(place, qualificationPaper(id, license_name, template), (address) =>
                  put(each, address),
                )
              }
              onRemove={() => put(each, '')}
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
