/*
 * Lets people pick a category from a loaded tree and, where that category has a special
 * requirement, add photos as proof. Category and photos both live in the form; the component
 * itself holds just whether the picker is open. A confirmed choice and the photos that go with it
 * are updated in a single form change, so no render shows the new category with proof meant for
 * another requirement.
 */
import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { PhotosField } from '../../../components/controls/PhotosField';
import { PickerField } from '../../../components/controls/PickerField';
import { useScreenData } from '../../../hooks/useScreenData';
import { MccPicker } from './MccPicker';
import { mccPaper } from './papers';
import type { MerchantApply } from './useMerchantApply';

const MOST_PROOFS = 6;
/**
 * Used as a computed key in form changes and also to ask whether this upload is busy, so both must
 * keep the same name.
 */
const PLACE = 'mccQualificationUploads';

/** The payment provider's category of the business, and the proof that some of them need. */
export function MccField({ apply: { form, uploads } }: { apply: MerchantApply }) {
  const [isChoosing, setChoosing] = useState(false);
  const tree = useScreenData(
    async () => {
      // The picker wants the bare tree, while the other parts of the answer are passed on for the
      // loading hook.
      const { data, ...answer } = await apiService.getLianlianMccTree();
      return { ...answer, data: data?.tree };
    },
    { loadWhenSignedOut: true, whenEmpty: {} },
  );
  const { mcc, mccQualificationUploads } = form.values;
  // Undefined until a category is chosen, which keeps the photo field hidden.
  const requirement = mcc?.special_qualification;

  // The parameter holds the requirement as it was when the upload started, for comparison once a
  // photo arrives.
  const upload = (requirement: string) => {
    // Counted afresh for each upload: with five photos there is room for one more.
    const room = MOST_PROOFS - mccQualificationUploads.length;
    // Reads the present values, not those of the render that began the upload, so photos added or
    // removed meanwhile are respected. A photo for a requirement that no longer applies changes
    // nothing.
    return uploads.upload(PLACE, { ...mccPaper(requirement, room), count: room }, (address) =>
      form.change((present) =>
        present.mcc?.special_qualification === requirement ? { [PLACE]: [...present[PLACE], address] } : {},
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
        onPress={() => setChoosing(true)}
        {...form.mark('mcc')}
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
          maxPhotos={MOST_PROOFS}
          isUploading={uploads.isBusy(PLACE)}
          onAdd={() => void upload(requirement)}
          {...form.mark(PLACE)}
          onRemove={(index) => form.change((present) => ({ [PLACE]: present[PLACE].toSpliced(index, 1) }))}
        />
      )}
      <MccPicker
        visible={isChoosing}
        tree={tree}
        chosen={mcc}
        onClose={() => setChoosing(false)}
        onConfirm={(chosen) =>
          // The proof of one kind of business says nothing of another.
          form.change({
            mcc: chosen,
            ...((chosen.special_qualification || null) !== (requirement || null) && { [PLACE]: [] }),
          })
        }
      />
    </>
  );
}
