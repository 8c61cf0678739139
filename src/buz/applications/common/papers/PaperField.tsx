import { DocumentField } from '../../../../components/controls/DocumentField';
import type { FormFieldProps, TextFieldName } from '../../../../hooks/useForm';
import type { PhotoRequest, PhotoUploads } from '../../../../hooks/usePhotoUploads';
import { showToast } from '../../../../services/toast';
import type { Reading } from './readBusinessLicense';

/** What the papers need of an application whose form holds these values. */
export interface Papers<Values> {
  form: {
    values: Values;
    change(changes: Partial<Values>): void;
    field(name: keyof Values): { value: string; onChangeText: (text: string) => void } & FormFieldProps;
    mark(name: keyof Values): FormFieldProps;
    isRead(name: keyof Values): boolean;
    readPhoto(
      name: keyof Values,
      address: string,
      read: () => Promise<Reading<Partial<Values>>>,
      /** As it was filled in when the photograph was chosen. */
      before: NoInfer<Values>,
    ): Promise<Reading<Partial<Values>> | undefined>;
  };
  uploads: PhotoUploads;
}

type Looks = Pick<
  React.ComponentProps<typeof DocumentField>,
  'label' | 'required' | 'note' | 'endContent' | 'hint' | 'placeholder' | 'isPrivate'
>;

interface Props<Values> extends Looks {
  apply: Papers<Values>;
  /** The field that takes its address. */
  name: TextFieldName<Values>;
  photo: PhotoRequest;
  /** What it tells, while its place still turns. */
  read?: (address: string) => Promise<Reading<Partial<Values>>>;
  /** Said when it was read. */
  done?: string;
  /** What goes with it when it is taken away. */
  whenRemoved?: Partial<Values>;
}

/** A photographed document of an application, which may fill in other fields. */
export function PaperField<Values>({
  apply: { form, uploads },
  name,
  photo,
  read,
  done = '',
  whenRemoved,
  ...looks
}: Props<Values>) {
  const put = (address: string, more?: Partial<Values>) => form.change({ ...more, [name]: address } as Partial<Values>);
  const upload = () =>
    uploads.upload(String(name), photo, async (address) => {
      if (!read) return put(address);
      const reading = await form.readPhoto(name, address, () => read(address), form.values);
      if (reading) showToast(reading.problem ?? done, reading.problem ? 'failed' : 'done');
    });
  return (
    <DocumentField
      uri={form.values[name] as string}
      isUploading={uploads.isBusy(String(name))}
      onPress={() => void upload()}
      onRemove={() => put('', whenRemoved)}
      {...form.mark(name)}
      {...looks}
    />
  );
}
