/*
 * Connects the merchant form's photo fields to the shared photo controls. The field's name is
 * enough to find its upload settings in `PAPERS` or `PHOTO_LISTS`, so callers can't combine a
 * field with the wrong settings.
 */
import { PhotosField } from '../../../components/controls/PhotosField';
import { PaperField as Paper } from '../common/papers/PaperField';
import type { MerchantApplyFormData } from './merchantForm';
import { PAPERS, PHOTO_LISTS } from './papers';
import type { MerchantApply } from './useMerchantApply';

/**
 * `photo` is left out because it is derived from `name`.
 */
type PaperProps = Omit<React.ComponentProps<typeof Paper<MerchantApplyFormData>>, 'name' | 'photo'> & {
  name: keyof typeof PAPERS;
};

/** A photographed document of the form. */
export const PaperField = (props: PaperProps) => <Paper isPrivate photo={PAPERS[props.name]} {...props} />;

interface PhotosProps extends Pick<React.ComponentProps<typeof PhotosField>, 'label' | 'required' | 'note'> {
  apply: MerchantApply;
  name: keyof typeof PHOTO_LISTS;
}

const MOST_PHOTOS = 3;

/** Up to three photographs of the shop. */
export function ShopPhotos({ apply: { form, uploads }, name, ...looks }: PhotosProps) {
  // Appends to the list as it is when the upload ends, not as it was when it began. Otherwise, a
  // photo removed in the meantime would come back.
  const upload = () =>
    uploads.upload(name, PHOTO_LISTS[name], (address) =>
      form.change((present) => ({ [name]: [...present[name], address] })),
    );
  return (
    <PhotosField
      isPrivate
      uris={form.values[name]}
      maxPhotos={MOST_PHOTOS}
      labelSuffix={looks.label}
      isUploading={uploads.isBusy(name)}
      onAdd={() => void upload()}
      onRemove={(index) => form.change((present) => ({ [name]: present[name].toSpliced(index, 1) }))}
      {...form.mark(name)}
      {...looks}
    />
  );
}
