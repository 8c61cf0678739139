import { DocumentField } from '../../../../components/controls/DocumentField';
import type { useUploads, WantedPhoto } from '../../../../hooks/useUploads';
import { showToast } from '../../../../services/toast';
import type { ApplicationForm, ApplicationValues } from '../useApplicationForm';
import type { Reading } from './readBusinessLicense';

type Looks = Pick<
  React.ComponentProps<typeof DocumentField>,
  'label' | 'required' | 'note' | 'end' | 'hint' | 'placeholder' | 'isPrivate'
>;

interface Props<Values extends ApplicationValues> extends Looks {
  apply: { form: ApplicationForm<Values>; uploads: ReturnType<typeof useUploads> };
  /** The field that takes its address. */
  name: { [Name in keyof Values]: Values[Name] extends string ? Name : never }[keyof Values] & string;
  photo: WantedPhoto;
  /** What it tells, while its place still turns. */
  read?: (address: string) => Promise<Reading<Partial<Values>>>;
  /** Said when it was read. */
  done?: string;
  /** What goes with it when it is taken away. */
  whenRemoved?: Partial<Values>;
}

/** A photographed document of an application, which may fill in other fields. */
export function PaperField<Values extends ApplicationValues>({
  apply: { form, uploads },
  name,
  photo,
  read,
  done = '',
  whenRemoved,
  ...looks
}: Props<Values>) {
  const upload = () =>
    uploads.upload(name, photo, async (address) => {
      if (!read) return form.change({ [name]: address } as Partial<Values>);
      const reading = await form.readPhoto(name, address, () => read(address));
      if (reading) showToast(reading.problem ?? done, reading.problem ? 'failed' : 'done');
    });
  return (
    <DocumentField
      uri={form.values[name] as string}
      working={uploads.running === name}
      onPress={() => void upload()}
      onRemove={() => form.change({ ...whenRemoved, [name]: '' } as Partial<Values>)}
      {...looks}
    />
  );
}
