/*
 * Lets the user enter the ID card's number, photos of both sides and days of validity. The front
 * fills in the number and, where wanted, a person's name; the back is read by a function that
 * needs no renaming of its fields. The values live in the form that the caller passes in, so typed
 * and recognized ones end up in the same place.
 */
import { TextField } from '../../../../components/controls/TextField';
import type { TextFieldName } from '../../../../hooks/useForm';
import type { PhotoRequest } from '../../../../hooks/usePhotoUploads';
import type { CompanyPapers } from './companyPapers';
import { IdCardDays } from './DocumentDays';
import { retypedIdNumber } from './idNumbers';
import { PaperField, type Papers } from './PaperField';
import { readIdCardBack, readIdCardFront } from './readIdCard';

interface Props<Values extends CompanyPapers> {
  apply: Papers<Values>;
  /** The field of the card's number, which each application names in its own way. */
  numberName: TextFieldName<Values>;
  /** The field that takes the name on the card, where it is wanted. */
  personName: () => TextFieldName<Values> | undefined;
  photos: Record<'legalIdFrontUrl' | 'legalIdBackUrl', PhotoRequest>;
  words: { number: string; front: string; back: string; days?: string; forever?: string };
}

/** The ID card of whoever represents the company: both sides fill in the rest. */
export function IdCardFields<Values extends CompanyPapers>({
  apply,
  numberName,
  personName,
  photos,
  words,
}: Props<Values>) {
  // The same object under a narrower type: the photo fields and days have fixed names, unlike the
  // number.
  const card: Papers<CompanyPapers> = apply;
  const { field, isRead } = apply.form;
  const number = field(numberName);
  const readFront = async (address: string) => {
    const reading = await readIdCardFront(address);
    if (!reading.fields) return reading;
    // Asked only once the recognition has succeeded. If it returns undefined, the spread adds
    // nothing, so the recognized name is dropped and only the number is filled in.
    const person = personName();
    return { fields: { [numberName]: reading.fields.idCard, ...(person && { [person]: reading.fields.name }) } };
  };
  // In the number field, onChangeText must stay after the spread of number, which brings a handler
  // of its own. Otherwise typed text would skip retypedIdNumber, which needs the previous value as
  // well as the new text.
  return (
    <>
      <TextField
        required
        label="法人身份证号"
        placeholder={words.number}
        autoCapitalize="characters"
        autoCorrect={false}
        isFromPhoto={isRead(numberName)}
        {...number}
        onChangeText={(text) => number.onChangeText(retypedIdNumber(number.value, text))}
      />
      <PaperField
        required
        isPrivate
        apply={card}
        name="legalIdFrontUrl"
        photo={photos.legalIdFrontUrl}
        label="法人身份证正面"
        hint={words.front}
        read={readFront}
        done="身份证正面识别成功，已自动填写姓名和身份证号"
      />
      <PaperField
        required
        isPrivate
        apply={card}
        name="legalIdBackUrl"
        photo={photos.legalIdBackUrl}
        label="法人身份证反面"
        hint={words.back}
        read={readIdCardBack}
        done="身份证反面识别成功，已自动填写有效期"
      />
      <IdCardDays form={card.form} hint={words.days} forever={words.forever} />
    </>
  );
}
