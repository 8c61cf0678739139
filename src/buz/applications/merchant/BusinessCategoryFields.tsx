/*
 * Links the choice of a business category to the photos that it may call for. The category tree is
 * loaded for the picker, and the confirmed category is stored in the form. Its
 * special_qualification decides whether the photo field appears and what its hint says. Photos
 * belong to that requirement: they are cleared when a new category has a different one, and an
 * upload that finishes too late is dropped.
 */
import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { PhotosField } from '../../../components/controls/PhotosField';
import { PickerField } from '../../../components/controls/PickerField';
import { useScreenData } from '../../../hooks/useScreenData';
import { MccPicker } from './MccPicker';
import { createMccPhotoRequest } from './photoRequests';
import type { MerchantApply } from './useMerchantApply';

const MAX_PROOF_PHOTOS = 6;
/**
 * Names the form value, the upload and the error display alike, so it must stay a key of the form
 * values.
 */
const PROOF_FIELD = 'mccQualificationUploads';

/** Lets the user select the payment provider's business category. Some categories also require photos of a licence. */
export function BusinessCategoryFields({ apply: { form, uploads } }: { apply: MerchantApply }) {
  const [isPickerOpen, setPickerOpen] = useState(false);
  const mccTree = useScreenData(
    async () => {
      // Lifts the tree out of the data and keeps the rest of the response as it is. Without data,
      // the tree is undefined.
      const { data, ...response } = await apiService.getLianlianMccTree();
      return { ...response, data: data?.tree };
    },
    { loadWhenSignedOut: true, whenEmpty: {} },
  );
  const { mcc, mccQualificationUploads } = form.values;
  // Missing, null and empty all mean that no proof is needed. The comparison in onConfirm treats
  // them as equal too, so switching between such categories clears nothing.
  const requirement = mcc?.special_qualification;

  const upload = (requirement: string) => {
    // With four photos present, 6 - 4 leaves room for two more.
    const remainingCount = MAX_PROOF_PHOTOS - mccQualificationUploads.length;
    // Each photo is appended to the values current at that moment, so one that arrives after
    // another doesn't overwrite it. If the requirement has changed since the upload began, the
    // empty change discards the photo.
    return uploads.upload(
      PROOF_FIELD,
      { ...createMccPhotoRequest(requirement, remainingCount), count: remainingCount },
      (photoUrl) =>
        form.change((currentValues) =>
          currentValues.mcc?.special_qualification === requirement
            ? { [PROOF_FIELD]: [...currentValues[PROOF_FIELD], photoUrl] }
            : {},
        ),
    );
  };

  return (
    <>
      <PickerField
        required
        label="经营类目"
        hint="连连支付进件需选择经营类目，请根据实际经营业务选择"
        placeholder="请选择经营类目（一级、二级、三级）"
        value={mcc ? [mcc.level1, mcc.level2, mcc.level3].join(' / ') : ''}
        onPress={() => setPickerOpen(true)}
        {...form.errorProps('mcc')}
      />
      {requirement && (
        <PhotosField
          required
          isPrivate
          label="资质证明"
          note="必填"
          hint={`资质要求：${requirement}`}
          placeholder={mccQualificationUploads.length > 0 ? '继续添加' : '点击上传（可多张）'}
          uris={mccQualificationUploads}
          maxPhotos={MAX_PROOF_PHOTOS}
          isUploading={uploads.isBusy(PROOF_FIELD)}
          onAdd={() => void upload(requirement)}
          {...form.errorProps(PROOF_FIELD)}
          onRemove={(index) =>
            form.change((currentValues) => ({ [PROOF_FIELD]: currentValues[PROOF_FIELD].toSpliced(index, 1) }))
          }
        />
      )}
      <MccPicker
        visible={isPickerOpen}
        tree={mccTree}
        selected={mcc}
        onClose={() => setPickerOpen(false)}
        onConfirm={(selected) =>
          // Remove the photos if the new category requires another licence.
          form.change({
            mcc: selected,
            ...((selected.special_qualification || null) !== (requirement || null) && { [PROOF_FIELD]: [] }),
          })
        }
      />
    </>
  );
}
