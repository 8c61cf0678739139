import { DocumentField } from '../../../../components/controls/DocumentField';
import type { FormFieldProps, TextFieldName } from '../../../../hooks/useForm';
import type { PhotoRequest, PhotoUploads } from '../../../../hooks/usePhotoUploads';
import { showToast } from '../../../../services/toast';
import type { RecognitionResult } from './recognizeBusinessLicense';

/** The parts of a form that document fields use: its values, the functions to change them, and the photo uploads. */
export interface ApplyContext<Values> {
  form: {
    values: Values;
    change(changes: Partial<Values>): void;
    field(name: keyof Values): { value: string; onChangeText: (text: string) => void } & FormFieldProps;
    errorProps(name: keyof Values): FormFieldProps;
    isFilledFromPhoto(name: keyof Values): boolean;
    fillFromPhoto(
      name: keyof Values,
      photoUrl: string,
      recognize: () => Promise<RecognitionResult<Partial<Values>>>,
      /**
       * The values at the time when the user chose the photo. Fields that were changed since then aren't overwritten.
       */
      valuesBefore: NoInfer<Values>,
    ): Promise<RecognitionResult<Partial<Values>> | undefined>;
  };
  uploads: PhotoUploads;
}

type FieldProps = Pick<
  React.ComponentProps<typeof DocumentField>,
  'label' | 'required' | 'note' | 'endContent' | 'hint' | 'placeholder' | 'isPrivate'
>;

interface Props<Values> extends FieldProps {
  apply: ApplyContext<Values>;
  /** The form field that stores the URL of the photo. */
  name: TextFieldName<Values>;
  photoRequest: PhotoRequest;
  /** Recognizes the text in the photo, to fill in other fields. The upload spinner stays visible meanwhile. */
  recognize?: (photoUrl: string) => Promise<RecognitionResult<Partial<Values>>>;
  /** Shown after the text in the photo was recognized. */
  successMessage?: string;
  /** Other values to change when the user removes the photo. */
  whenRemoved?: Partial<Values>;
}

/** A form field for the photo of a document. It can also fill in other fields with the text from the photo. */
export function DocumentPhotoField<Values>({
  apply: { form, uploads },
  name,
  photoRequest,
  recognize,
  successMessage = '',
  whenRemoved,
  ...fieldProps
}: Props<Values>) {
  const setPhoto = (photoUrl: string, otherChanges?: Partial<Values>) =>
    form.change({ ...otherChanges, [name]: photoUrl } as Partial<Values>);
  const upload = () =>
    uploads.upload(String(name), photoRequest, async (photoUrl) => {
      if (!recognize) return setPhoto(photoUrl);
      const result = await form.fillFromPhoto(name, photoUrl, () => recognize(photoUrl), form.values);
      if (result) showToast(result.problem ?? successMessage, result.problem ? 'failed' : 'done');
    });
  return (
    <DocumentField
      uri={form.values[name] as string}
      isUploading={uploads.isBusy(String(name))}
      onPress={() => void upload()}
      onRemove={() => setPhoto('', whenRemoved)}
      {...form.errorProps(name)}
      {...fieldProps}
    />
  );
}
