/*
 * Provides the photo inputs of the merchant form, for single documents and for lists of shop
 * photos. Both find their upload settings by the name of the form field, so a field needs an entry
 * in `photoRequests.ts` before it can be used here.
 */
import { PhotosField } from '../../../components/controls/PhotosField';
import { DocumentPhotoField } from '../common/documents/DocumentPhotoField';
import type { MerchantApplyFormData } from './merchantForm';
import { PHOTO_LIST_REQUESTS, PHOTO_REQUESTS } from './photoRequests';
import type { MerchantApply } from './useMerchantApply';

type DocumentFieldProps = Omit<
  React.ComponentProps<typeof DocumentPhotoField<MerchantApplyFormData>>,
  'name' | 'photoRequest'
> & {
  /**
   * Narrower than the general field's `name`, so a field without a photo request is a type error.
   */
  name: keyof typeof PHOTO_REQUESTS;
};

/** A field for the photo of one document. Looks up its photo dialog and upload folder by `name`. */
export const MerchantDocumentField = (props: DocumentFieldProps) => (
  <DocumentPhotoField isPrivate photoRequest={PHOTO_REQUESTS[props.name]} {...props} />
);

interface PhotosProps extends Pick<React.ComponentProps<typeof PhotosField>, 'label' | 'required' | 'note'> {
  apply: MerchantApply;
  name: keyof typeof PHOTO_LIST_REQUESTS;
}

const MAX_PHOTOS = 3;

/** A field for up to three photos of the shop. */
export function ShopPhotosField({ apply: { form, uploads }, name, ...fieldProps }: PhotosProps) {
  // The new URL is added to the values at the time the upload ends. Using `form.values` here would
  // lose photos added or removed in the meantime.
  const upload = () =>
    uploads.upload(name, PHOTO_LIST_REQUESTS[name], (photoUrl) =>
      form.change((currentValues) => ({ [name]: [...currentValues[name], photoUrl] })),
    );
  // Removal uses `toSpliced`, which returns a new array and leaves the form's current one
  // untouched.
  return (
    <PhotosField
      isPrivate
      uris={form.values[name]}
      maxPhotos={MAX_PHOTOS}
      labelSuffix={fieldProps.label}
      isUploading={uploads.isBusy(name)}
      onAdd={() => void upload()}
      onRemove={(index) => form.change((currentValues) => ({ [name]: currentValues[name].toSpliced(index, 1) }))}
      {...form.errorProps(name)}
      {...fieldProps}
    />
  );
}
