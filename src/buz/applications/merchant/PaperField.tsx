import { DocumentField } from '../../../components/controls/DocumentField';
import { PhotosField } from '../../../components/controls/PhotosField';
import type { Reading } from '../common/papers/readBusinessLicense';
import type { MerchantApplyFormData } from './merchantForm';
import { PAPERS, PHOTO_LISTS } from './papers';
import type { MerchantApply } from './useMerchantApply';

interface Props extends Pick<
  React.ComponentProps<typeof DocumentField>,
  'label' | 'required' | 'note' | 'end' | 'hint'
> {
  apply: MerchantApply;
}

interface PaperProps extends Props {
  name: keyof typeof PAPERS;
  placeholder?: string;
  /** What is done with it once it is in the form, while its place still turns. */
  read?: (address: string) => Promise<Reading<Partial<MerchantApplyFormData>>>;
  onRead?: (reading: Reading<Partial<MerchantApplyFormData>>) => void;
}

/** A photographed document of the form. */
export function PaperField({ apply: { form, uploads }, name, read, onRead, ...looks }: PaperProps) {
  const upload = () =>
    uploads.upload(name, PAPERS[name], async (address) => {
      if (!read) return form.change({ [name]: address });
      const reading = await form.readPhoto(name, address, () => read(address));
      if (reading) onRead?.(reading);
    });
  return (
    <DocumentField
      isPrivate
      uri={form.values[name]}
      working={uploads.running === name}
      onPress={() => void upload()}
      onRemove={() => form.change({ [name]: '' })}
      {...looks}
    />
  );
}

const MOST_PHOTOS = 3;

/** Up to three photographs of the shop. */
export function ShopPhotos({ apply: { form, uploads }, name, ...looks }: Props & { name: keyof typeof PHOTO_LISTS }) {
  const upload = () =>
    uploads.upload(name, PHOTO_LISTS[name], (address) =>
      form.change((present) => ({ [name]: [...present[name], address] })),
    );
  return (
    <PhotosField
      isPrivate
      uris={form.values[name]}
      most={MOST_PHOTOS}
      working={uploads.running === name}
      onAdd={() => void upload()}
      onRemove={(index) => form.change((present) => ({ [name]: present[name].toSpliced(index, 1) }))}
      {...looks}
    />
  );
}
