import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useResultCountAnnouncement } from '../../hooks/useResultCountAnnouncement';
import { Button } from '../controls/Button';
import { SearchField } from '../controls/SearchField';
import { Sheet } from '../layers/Sheet';
import { ErrorState, LoadingState } from '../page/PageState';
import { colors, space } from '../tokens';
import { PickerColumn } from './PickerColumn';
import { PickerHeader } from './PickerHeader';
import {
  EMPTY_REGION,
  filterByKeyword,
  getRegionColumns,
  toggleRegion,
  type Level,
  type RegionMode,
  type RegionNameTable,
} from './regionColumns';

interface Props {
  visible: boolean;
  onClose: () => void;
  /**
   * Called with the selected names. A name is empty if none was selected. In the mode `city-district`, the province is
   * always empty.
   */
  onConfirm: (province: string, city: string, district: string) => void;
  initProvince?: string;
  initCity?: string;
  initDistrict?: string;
  /** The regions to choose from. By default all regions of China. */
  data?: RegionNameTable;
  mode?: RegionMode;
}

/** A bottom sheet in which the user selects a province, a city and a district. */
export function RegionPicker({ visible, onClose, mode = 'province-city-district', ...props }: Props) {
  const { initProvince = '', initCity = '', initDistrict = '' } = props;
  return (
    <Sheet tall label="选择省市区" visible={visible} onClose={onClose}>
      {/* The key resets the selection when the initial region changes. The sheet also resets it each time it opens. */}
      <Picker key={[initProvince, initCity, initDistrict].join()} mode={mode} onClose={onClose} {...props} />
    </Sheet>
  );
}

function Picker({
  mode,
  data,
  initProvince = '',
  initCity = '',
  initDistrict = '',
  onConfirm,
  onClose,
}: Omit<Props, 'visible' | 'mode'> & { mode: RegionMode }) {
  const { table, failed, retry } = useRegionTable(data);
  const [region, setRegion] = useState({ province: initProvince, city: initCity, district: initDistrict });
  const [keywords, setKeywords] = useState(EMPTY_REGION);
  const [searchedLevel, setSearchedLevel] = useState<Level>();
  const hasProvinces = mode === 'province-city-district';
  const isComplete = Boolean(region.city && (region.province || !hasProvinces));
  const columns = table ? getRegionColumns(mode, table, region) : [];
  const searchedColumn = columns.find(({ level }) => level === searchedLevel);
  useResultCountAnnouncement(
    keywords,
    searchedColumn && filterByKeyword(searchedColumn.names, keywords[searchedColumn.level]).length,
  );

  const selectName = (level: Level, name: string) => {
    const isNew = region[level] !== name;
    setRegion(toggleRegion(region, level, name));
    if (isNew && level === 'province') setKeywords({ ...keywords, city: '' });
    if (isNew && level === 'city') setKeywords({ ...keywords, district: '' });
  };
  const confirm = () => {
    onConfirm(hasProvinces ? region.province : '', region.city, region.district);
    onClose();
  };

  return (
    <View style={styles.picker}>
      <PickerHeader
        title={hasProvinces ? '选择省市区' : '选择城市和区域'}
        isComplete={isComplete}
        onCancel={onClose}
        onConfirm={confirm}
      />
      {searchedColumn && (
        <View style={styles.search}>
          <SearchField
            autoFocus
            key={searchedColumn.level}
            placeholder={searchedColumn.placeholder}
            value={keywords[searchedColumn.level]}
            onChangeText={(text) => setKeywords({ ...keywords, [searchedColumn.level]: text })}
          />
          <Button label="收起" kind="quiet" size="medium" onPress={() => setSearchedLevel(undefined)} />
        </View>
      )}
      <View style={styles.columns}>
        {failed && <ErrorState onRetry={retry} />}
        {!table && !failed && <LoadingState />}
        {columns.map(({ level, title, names, placeholder, empty }) => (
          <PickerColumn
            key={level}
            title={title}
            rows={filterByKeyword(names, keywords[level]).map((name) => ({ key: name, name }))}
            empty={empty?.[keywords[level].trim() ? 1 : 0]}
            selected={region[level]}
            search={{ label: placeholder, isOpen: searchedLevel === level, onPress: () => setSearchedLevel(level) }}
            onTap={({ name }) => selectName(level, name)}
          />
        ))}
      </View>
    </View>
  );
}

/** Loads the large table with all regions of China, unless the caller provides its own. */
function useRegionTable(data: RegionNameTable | undefined) {
  const [table, setTable] = useState(data);
  const [failed, setFailed] = useState(false);
  useEffect(() => {
    if (data || failed) return;
    import('../../services/location/chinaRegionData').then(
      (module) => setTable(module.chinaRegionData),
      () => setFailed(true),
    );
  }, [data, failed]);
  return { table: data ?? table, failed, retry: () => setFailed(false) };
}

const styles = StyleSheet.create({
  picker: { flex: 1 },
  search: { flexDirection: 'row', paddingLeft: space.l, paddingBottom: space.s },
  // The negative margin moves the left border of the first column out of the screen.
  columns: { flex: 1, flexDirection: 'row', marginLeft: -1, borderTopWidth: 1, borderTopColor: colors.line },
});
