import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useResultAnnouncement } from '../../hooks/useResultAnnouncement';
import { Button } from '../controls/Button';
import { SearchField } from '../controls/SearchField';
import { Sheet } from '../layers/Sheet';
import { ErrorState, Loading } from '../page/PageState';
import { colors, space } from '../tokens';
import { PickerHead } from './PickerHead';
import { RegionColumnList } from './RegionColumnList';
import {
  columnsOf,
  matching,
  NO_REGION,
  tapRegion,
  type Level,
  type NameTable,
  type RegionMode,
} from './regionColumns';

interface Props {
  visible: boolean;
  onClose: () => void;
  /** Names, each empty where none was chosen; without provinces the first always is. */
  onConfirm: (province: string, city: string, district: string) => void;
  initProvince?: string;
  initCity?: string;
  initDistrict?: string;
  /** What to choose from; all of China when left out. */
  data?: NameTable;
  mode?: RegionMode;
}

/** A region by its names, column by column, in a sheet from below. */
export function RegionPicker({ visible, onClose, mode = 'province-city-district', ...props }: Props) {
  const { initProvince = '', initCity = '', initDistrict = '' } = props;
  return (
    <Sheet tall label="选择省市区" visible={visible} onClose={onClose}>
      {/* Starts anew each time it opens, and when it is told to start elsewhere. */}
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
  const [keywords, setKeywords] = useState(NO_REGION);
  const [searched, setSearched] = useState<Level>();
  const hasProvinces = mode === 'province-city-district';
  const isComplete = Boolean(region.city && (region.province || !hasProvinces));
  const columns = table ? columnsOf(mode, table, region) : [];
  const field = columns.find(({ level }) => level === searched);
  useResultAnnouncement(keywords, field && matching(field.names, keywords[field.level]).length);

  const tap = (level: Level, name: string) => {
    const isNew = region[level] !== name;
    setRegion(tapRegion(region, level, name));
    if (isNew && level === 'province') setKeywords({ ...keywords, city: '' });
    if (isNew && level === 'city') setKeywords({ ...keywords, district: '' });
  };
  const confirm = () => {
    onConfirm(hasProvinces ? region.province : '', region.city, region.district);
    onClose();
  };

  return (
    <View style={styles.picker}>
      <PickerHead
        title={hasProvinces ? '选择省市区' : '选择城市和区域'}
        isComplete={isComplete}
        onCancel={onClose}
        onConfirm={confirm}
      />
      {field && (
        <View style={styles.search}>
          <SearchField
            autoFocus
            key={field.level}
            placeholder={field.placeholder}
            value={keywords[field.level]}
            onChangeText={(text) => setKeywords({ ...keywords, [field.level]: text })}
          />
          <Button label="收起" kind="quiet" size="medium" onPress={() => setSearched(undefined)} />
        </View>
      )}
      <View style={styles.columns}>
        {failed && <ErrorState onRetry={retry} />}
        {!table && !failed && <Loading />}
        {columns.map(({ level, title, names, placeholder, empty }) => (
          <RegionColumnList
            key={level}
            title={title}
            rows={matching(names, keywords[level]).map((name) => ({ key: name, name }))}
            empty={empty?.[keywords[level].trim() ? 1 : 0]}
            selected={region[level]}
            search={{ label: placeholder, isOpen: searched === level, onPress: () => setSearched(level) }}
            onTap={({ name }) => tap(level, name)}
          />
        ))}
      </View>
    </View>
  );
}

/** The table of China is big, and only loaded when nobody brought another. */
function useRegionTable(data: NameTable | undefined) {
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
  // The first column's own line lies beyond the edge.
  columns: { flex: 1, flexDirection: 'row', marginLeft: -1, borderTopWidth: 1, borderTopColor: colors.line },
});
