import { DocumentField } from '../../../../components/controls/DocumentField';
import type { Mark } from '../../../../hooks/useMarks';
import type { Uploads, WantedPhoto } from '../../../../hooks/useUploads';
import { showToast } from '../../../../services/toast';
import type { Reading } from './readBusinessLicense';

type Fields = Record<string, unknown>;

/** What the papers need of either application. */
export interface Papers {
  form: {
    values: object;
    change(changes: Fields): void;
    field(name: string): { value: string; onChangeText: (text: string) => void } & Mark;
    mark(name: string): Mark;
    isRead(name: string): boolean;
    readPhoto(
      name: string,
      address: string,
      read: () => Promise<Reading<Fields>>,
    ): Promise<Reading<Fields> | undefined>;
  };
  uploads: Uploads;
}

type Looks = Pick<
  React.ComponentProps<typeof DocumentField>,
  'label' | 'required' | 'note' | 'end' | 'hint' | 'placeholder' | 'isPrivate'
>;

interface Props extends Looks {
  apply: Papers;
  /** The field that takes its address. */
  name: string;
  photo: WantedPhoto;
  /** What it tells, while its place still turns. */
  read?: (address: string) => Promise<Reading<Fields>>;
  /** Said when it was read. */
  done?: string;
  /** What goes with it when it is taken away. */
  whenRemoved?: Fields;
}

/** A photographed document of an application, which may fill in other fields. */
export function PaperField({ apply: { form, uploads }, name, photo, read, done = '', whenRemoved, ...looks }: Props) {
  const upload = () =>
    uploads.upload(name, photo, async (address) => {
      if (!read) return form.change({ [name]: address });
      const reading = await form.readPhoto(name, address, () => read(address));
      if (reading) showToast(reading.problem ?? done, reading.problem ? 'failed' : 'done');
    });
  return (
    <DocumentField
      uri={(form.values as Record<string, string>)[name] ?? ''}
      working={uploads.isBusy(name)}
      onPress={() => void upload()}
      onRemove={() => form.change({ ...whenRemoved, [name]: '' })}
      {...form.mark(name)}
      {...looks}
    />
  );
}
