/*
 * Connects a form field to a region picker that offers the places in `regions`. Until the data is
 * there, the field shows a loading hint, or an error card with a retry button if loading failed. A
 * confirmed choice goes through `findRegionIds` and then to `onSelect`; the parent passes the
 * names back as props, which updates the field.
 */
import { useState } from 'react';

import { PickerField } from '../../../components/controls/PickerField';
import { ErrorCard } from '../../../components/page/PageState';
import { RegionPicker } from '../../../components/region/RegionPicker';
import type { FieldErrorProps } from '../../../hooks/useFieldErrors';
import type { ScreenData } from '../../../hooks/useScreenData';
import { findRegionIds, type RegionIds, type ServiceRegions } from './serviceRegions';

/**
 * Empty names are left out of the field's text: a city without a district is shown without a
 * slash, and with both empty the placeholder appears.
 */
interface Names {
  city: string;
  district: string;
}

interface Props extends Names, Partial<FieldErrorProps> {
  label: string;
  /** Shown next to the label. */
  note: string;
  regions: ScreenData<ServiceRegions>;
  onSelect: (region: Names & RegionIds) => void;
}

/**
 * Lets the user select a city and district in which the service is available. `onSelect` receives both the names and
 * the ids.
 */
export function ServiceRegionField({ label, note, regions, city, district, onSelect, ...errorProps }: Props) {
  // Becomes true only if the data is loaded at the time of the press, because the picker isn't
  // rendered without it.
  const [isPickerOpen, setPickerOpen] = useState(false);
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
        onPress={() => setPickerOpen(data !== undefined)}
        {...errorProps}
      />
      {failure && <ErrorCard message={failure} onRetry={() => void reload()} />}
      {data && (
        <RegionPicker
          mode="city-district"
          visible={isPickerOpen}
          data={data.table}
          initCity={city}
          initDistrict={district}
          onConfirm={(_province, city, district) =>
            onSelect({ city, district, ...findRegionIds(data, city, district) })
          }
          onClose={() => setPickerOpen(false)}
        />
      )}
    </>
  );
}
