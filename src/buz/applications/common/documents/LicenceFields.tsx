import { TextField, type TextFieldProps } from '../../../../components/controls/TextField';
import type { TextFieldName } from '../../../../hooks/useForm';
import type { PhotoRequest } from '../../../../hooks/usePhotoUploads';
import type { CompanyDocuments } from './companyDocuments';
import { DocumentPhotoField, type ApplyContext } from './DocumentPhotoField';
import { recognizeBusinessLicense } from './recognizeBusinessLicense';
import { SubjectTypeField } from './SubjectTypeField';
import { LicenceValidityFields } from './ValidityFields';

interface Props<Values extends CompanyDocuments> {
  apply: ApplyContext<Values>;
  /** Name of the form field for the licence number. The agent's and the merchant's form use different names. */
  numberField: TextFieldName<Values>;
  /** More fields to fill in with the name of the legal representative. */
  representativeFields?: TextFieldName<Values>[];
  photoRequest: PhotoRequest;
  texts: {
    subjectName: string;
    subjectType: string;
    subjectTypes?: string;
    number: string;
    photo?: string;
    lastDay: string;
    address: string;
    scope: string;
    representative: string;
  };
  /** More props for the company name field, such as the error that this company has already applied. */
  subjectNameProps?: Partial<TextFieldProps>;
  /** Other values to change when the user removes the photo of the licence. */
  whenRemoved?: Partial<Values>;
}

/** The fields for the business licence. Text recognition fills them in from a photo of the licence. */
export function LicenceFields<Values extends CompanyDocuments>({
  apply,
  numberField,
  representativeFields = [],
  photoRequest,
  texts,
  subjectNameProps,
  whenRemoved,
}: Props<Values>) {
  const { field, isFilledFromPhoto } = apply.form;
  const context: ApplyContext<CompanyDocuments> = apply;
  const { errorProps, change, values } = context.form;
  const recognize = async (photoUrl: string) => {
    const result = await recognizeBusinessLicense(photoUrl);
    if (!result.fields) return result;
    const { licenseNumber, ...others } = result.fields;
    const representativeNameFields: (keyof Values)[] = ['ocrLegalPersonName', ...representativeFields];
    const representativeValues = representativeNameFields.map((name) => [
      name,
      others.businessLicenseLegalRepresentative,
    ]);
    return { fields: { ...others, [numberField]: licenseNumber, ...Object.fromEntries(representativeValues) } };
  };
  const getFieldProps = (name: keyof Values) => ({
    required: true,
    isFromPhoto: isFilledFromPhoto(name),
    ...field(name),
  });
  return (
    <>
      <TextField
        label="主体名称"
        placeholder={texts.subjectName}
        {...subjectNameProps}
        {...getFieldProps('subjectName')}
      />
      <SubjectTypeField
        value={values.subjectType}
        hint={texts.subjectType}
        hintBelow={texts.subjectTypes}
        onChange={(subjectType) => change({ subjectType })}
        {...errorProps('subjectType')}
      />
      <TextField
        label="营业执照号"
        placeholder={texts.number}
        autoCapitalize="characters"
        {...getFieldProps(numberField)}
      />
      <DocumentPhotoField
        required
        isPrivate
        apply={context}
        name="businessLicenseUrl"
        photoRequest={photoRequest}
        label="上传营业执照"
        note={texts.photo}
        recognize={recognize}
        successMessage="营业执照识别成功，已为您自动填写关键信息"
        whenRemoved={whenRemoved}
      />
      <LicenceValidityFields form={context.form} hint={texts.lastDay} />
      <TextField
        multiline
        label="营业执照注册地址"
        placeholder={texts.address}
        {...getFieldProps('businessLicenseRegisteredAddress')}
      />
      <TextField
        multiline
        label="营业范围"
        placeholder={texts.scope}
        {...getFieldProps('businessLicenseBusinessScope')}
      />
      <TextField
        label="营业执照法人代表"
        placeholder={texts.representative}
        {...getFieldProps('businessLicenseLegalRepresentative')}
      />
    </>
  );
}
