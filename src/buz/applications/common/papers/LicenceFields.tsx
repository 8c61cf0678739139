/*
 * Lets the user enter the details of a business licence, or fill them in from its photo. A
 * successful reading is renamed to the form's field names before it is handed to the photo field,
 * and a failed one is passed on as it is. The inputs stay editable and show which values came from
 * the photo. Fields with fixed names use the narrower view of the form, while the number goes by
 * the name that the caller chose.
 */
import { TextField, type TextFieldProps } from '../../../../components/controls/TextField';
import type { TextFieldName } from '../../../../hooks/useForm';
import type { PhotoRequest } from '../../../../hooks/usePhotoUploads';
import type { CompanyPapers } from './companyPapers';
import { LicenceDays } from './DocumentDays';
import { PaperField, type Papers } from './PaperField';
import { readBusinessLicense } from './readBusinessLicense';
import { SubjectTypeField } from './SubjectTypeField';

interface Props<Values extends CompanyPapers> {
  apply: Papers<Values>;
  /** The field of the licence's number, which each application names in its own way. */
  numberName: TextFieldName<Values>;
  /** Others that take the name of whoever represents the company, as the licence says it. */
  representativeNames?: TextFieldName<Values>[];
  photo: PhotoRequest;
  words: {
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
  /** Whether somebody has applied for this company already. */
  subject?: Partial<TextFieldProps>;
  /** What goes with the photograph. */
  whenRemoved?: Partial<Values>;
}

/** The business licence: its photograph fills in the rest. */
export function LicenceFields<Values extends CompanyPapers>({
  apply,
  numberName,
  representativeNames = [],
  photo,
  words,
  subject,
  whenRemoved,
}: Props<Values>) {
  const { field, isRead } = apply.form;
  // The same form under a narrower type, so that changes made through either name reach the same
  // values.
  const licence: Papers<CompanyPapers> = apply;
  const { mark, change, values } = licence.form;
  const read = async (address: string) => {
    const reading = await readBusinessLicense(address);
    if (!reading.fields) return reading;
    // The number is taken out because the form may know it by another name. It goes back in under
    // numberName below.
    const { licenseNumber, ...others } = reading.fields;
    // One recognized name fills several fields. With one entry in representativeNames, it lands in
    // three: ocrLegalPersonName, that entry, and businessLicenseLegalRepresentative, which is
    // still among the others. Without entries it lands in two. ocrLegalPersonName has no input of
    // its own here.
    const names: (keyof Values)[] = ['ocrLegalPersonName', ...representativeNames];
    const representative = names.map((name) => [name, others.businessLicenseLegalRepresentative]);
    return { fields: { ...others, [numberName]: licenseNumber, ...Object.fromEntries(representative) } };
  };
  // Gathers what the text inputs share. The props from the form come last, so they win over the
  // two before them. In the subject name, this is spread after the caller's extra props, which
  // therefore can't replace the form's value or make the field optional.
  const typed = (name: keyof Values) => ({ required: true, isFromPhoto: isRead(name), ...field(name) });
  return (
    <>
      <TextField label="主体名称" placeholder={words.subjectName} {...subject} {...typed('subjectName')} />
      <SubjectTypeField
        value={values.subjectType}
        hint={words.subjectType}
        hintBelow={words.subjectTypes}
        onChange={(subjectType) => change({ subjectType })}
        {...mark('subjectType')}
      />
      <TextField label="营业执照号" placeholder={words.number} autoCapitalize="characters" {...typed(numberName)} />
      <PaperField
        required
        isPrivate
        apply={licence}
        name="businessLicenseUrl"
        photo={photo}
        label="上传营业执照"
        note={words.photo}
        read={read}
        done="营业执照识别成功，已为您自动填写关键信息"
        whenRemoved={whenRemoved}
      />
      <LicenceDays form={licence.form} hint={words.lastDay} />
      <TextField
        multiline
        label="营业执照注册地址"
        placeholder={words.address}
        {...typed('businessLicenseRegisteredAddress')}
      />
      <TextField multiline label="营业范围" placeholder={words.scope} {...typed('businessLicenseBusinessScope')} />
      <TextField
        label="营业执照法人代表"
        placeholder={words.representative}
        {...typed('businessLicenseLegalRepresentative')}
      />
    </>
  );
}
