/*
 * Shows a required field for a city and district, and a picker to fill it. The parent loads the
 * regions and keeps the chosen names; the only state here is whether the picker is open. On
 * confirming, `regionIds` looks up the names in the same data that the picker displayed, and
 * `onChoose` receives names and ids in one object.
 */
import { useState } from 'react';

import { PickerField } from '../../../components/controls/PickerField';
import { ErrorCard } from '../../../components/page/PageState';
import { RegionPicker } from '../../../components/region/RegionPicker';
import type { FieldErrorProps } from '../../../hooks/useFieldErrors';
import type { ScreenData } from '../../../hooks/useScreenData';
import { regionIds, type OpenRegions, type RegionIds } from './openRegions';

interface Names {
  city: string;
  district: string;
}

interface Props extends Names, Partial<FieldErrorProps> {
  label: string;
  /** Behind the label. */
  note: string;
  regions: ScreenData<OpenRegions>;
  onChoose: (region: Names & RegionIds) => void;
}

/** A region among those where the platform is open. Its names and ids always come together. */
export function OpenRegionField({ label, note, regions, city, district, onChoose, ...errorProps }: Props) {
  // A press before the data has arrived sets this to false, so the picker doesn't suddenly open
  // when loading ends.
  const [isChoosing, setChoosing] = useState(false);
  // `data` and `failure` are tested separately. If both are set, the error card appears and the
  // picker can still be used.
  const { data, failure, reload } = regions;
  return (
    <>
      <PickerField
        required
        label={label}
        note={note}
        value={[city, district].filter(Boolean).join(' / ')}
        placeholder="请选择城市（仅支持已开通城市）"
        hint={data || failure ? undefined : '正在加载开通城市...'}
        onPress={() => setChoosing(data !== undefined)}
        {...errorProps}
      />
      {failure && <ErrorCard message={failure} onRetry={() => void reload()} />}
      {data && (
        <RegionPicker
          mode="city-district"
          visible={isChoosing}
          data={data.table}
          initCity={city}
          initDistrict={district}
          onConfirm={(_province, city, district) => onChoose({ city, district, ...regionIds(data, city, district) })}
          onClose={() => setChoosing(false)}
        />
      )}
    </>
  );
}
