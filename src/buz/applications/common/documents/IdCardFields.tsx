import { TextField } from '../../../../components/controls/TextField';
import type { TextFieldName } from '../../../../hooks/useForm';
import type { PhotoRequest } from '../../../../hooks/usePhotoUploads';
import type { CompanyDocuments } from './companyDocuments';
import { DocumentPhotoField, type ApplyContext } from './DocumentPhotoField';
import { sanitizeEditedIdNumber } from './idNumbers';
import { recognizeIdCardBack, recognizeIdCardFront } from './recognizeIdCard';
import { IdCardValidityFields } from './ValidityFields';

interface Props<Values extends CompanyDocuments> {
  apply: ApplyContext<Values>;
  /** Name of the form field for the ID number. The agent's and the merchant's form use different names. */
  numberField: TextFieldName<Values>;
  /** Returns the field to fill in with the name from the ID card, or undefined if the name isn't needed. */
  getNameField: () => TextFieldName<Values> | undefined;
  photoRequests: Record<'legalIdFrontUrl' | 'legalIdBackUrl', PhotoRequest>;
  texts: { number: string; front: string; back: string; days?: string; forever?: string };
}

/** The fields for the legal representative's ID card. Photos of its two sides fill in the number, name and dates. */
export function IdCardFields<Values extends CompanyDocuments>({
  apply,
  numberField,
  getNameField,
  photoRequests,
  texts,
}: Props<Values>) {
  const context: ApplyContext<CompanyDocuments> = apply;
  const { field, isFilledFromPhoto } = apply.form;
  const numberProps = field(numberField);
  const recognizeFront = async (photoUrl: string) => {
    const result = await recognizeIdCardFront(photoUrl);
    if (!result.fields) return result;
    const nameField = getNameField();
    return { fields: { [numberField]: result.fields.idCard, ...(nameField && { [nameField]: result.fields.name }) } };
  };
  return (
    <>
      <TextField
        required
        label="法人身份证号"
        placeholder={texts.number}
        autoCapitalize="characters"
        autoCorrect={false}
        isFromPhoto={isFilledFromPhoto(numberField)}
        {...numberProps}
        onChangeText={(text) => numberProps.onChangeText(sanitizeEditedIdNumber(numberProps.value, text))}
      />
      <DocumentPhotoField
        required
        isPrivate
        apply={context}
        name="legalIdFrontUrl"
        photoRequest={photoRequests.legalIdFrontUrl}
        label="法人身份证正面"
        hint={texts.front}
        recognize={recognizeFront}
        successMessage="身份证正面识别成功，已自动填写姓名和身份证号"
      />
      <DocumentPhotoField
        required
        isPrivate
        apply={context}
        name="legalIdBackUrl"
        photoRequest={photoRequests.legalIdBackUrl}
        label="法人身份证反面"
        hint={texts.back}
        recognize={recognizeIdCardBack}
        successMessage="身份证反面识别成功，已自动填写有效期"
      />
      <IdCardValidityFields form={context.form} hint={texts.days} noExpiryLabel={texts.forever} />
    </>
  );
}
