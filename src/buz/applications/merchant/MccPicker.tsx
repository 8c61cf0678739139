/*
 * Keeps a draft of the user's choice inside the sheet and reports it only on confirmation. A tap
 * in one column decides what the next one shows, and a new choice on an upper level clears the
 * levels below it. Only a tap in the last column produces a complete `MccSelection`, so a path
 * that stops at the second level can't be confirmed as a category.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { MccTree } from '../../../api/base/cities';
import { readRows } from '../../../api/core/fields';
import { Sheet } from '../../../components/layers/Sheet';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState, LoadingState } from '../../../components/page/PageState';
import { PickerColumn } from '../../../components/region/PickerColumn';
import { PickerHeader } from '../../../components/region/PickerHeader';
import { colors } from '../../../components/tokens';
import type { ScreenData } from '../../../hooks/useScreenData';
import type { MccSelection } from './fields';

interface Props {
  visible: boolean;
  tree: ScreenData<MccTree>;
  selected: MccSelection | null;
  onClose: () => void;
  onConfirm: (mcc: MccSelection) => void;
}

/** Lets the user select the payment provider's business category, in three columns from general to specific. */
export const MccPicker = ({ visible, onClose, ...props }: Props) => (
  <Sheet tall label="选择经营类目" visible={visible} onClose={onClose}>
    <Picker onClose={onClose} {...props} />
  </Sheet>
);

/**
 * The names come from the keys of one object, so they are unique within a column and can serve as
 * row keys.
 */
const toRows = (names: string[]) => names.map((name) => ({ key: name, name }));

function Picker({ tree, selected, onClose, onConfirm }: Omit<Props, 'visible'>) {
  // `useState` reads `selected` only on mount: a later change of the prop doesn't overwrite a
  // choice in progress.
  const [level1, setLevel1] = useState(selected?.level1 ?? '');
  const [level2, setLevel2] = useState(selected?.level2 ?? '');
  const [mcc, setMcc] = useState(selected);

  // Without a complete choice, this only closes the sheet and the caller keeps its earlier value.
  const confirm = () => {
    if (mcc) onConfirm(mcc);
    onClose();
  };
  // Clears `mcc` too, because it holds the names of both upper levels and would otherwise
  // contradict the columns.
  const chooseLevel2 = (name: string) => {
    setLevel2(name);
    setMcc(null);
  };
  // Goes through `chooseLevel2`, so that one call resets all lower levels.
  const chooseLevel1 = (name: string) => {
    setLevel1(name);
    chooseLevel2('');
  };

  return (
    <View style={styles.picker}>
      <PickerHeader title="选择经营类目" isComplete={mcc !== null} onCancel={onClose} onConfirm={confirm} />
      <LoadableContent screenData={tree} skeleton={<LoadingState label="加载经营类目..." />}>
        {(levels) => {
          const names = Object.keys(levels);
          if (names.length === 0) return <EmptyState title="暂无经营类目数据" />;
          // The optional chaining covers a first level that the tree doesn't contain, for example
          // one from an earlier selection.
          const items = readRows(levels[level1]?.[level2]);
          return (
            <View style={styles.columns}>
              <PickerColumn
                title="一级"
                rows={toRows(names)}
                selected={level1}
                onTap={({ name }) => chooseLevel1(name === level1 ? '' : name)}
              />
              {level1 !== '' && (
                <PickerColumn
                  title="二级"
                  rows={toRows(Object.keys(levels[level1] ?? {}))}
                  selected={level2}
                  onTap={({ name }) => chooseLevel2(name === level2 ? '' : name)}
                />
              )}
              {items.length > 0 && (
                <PickerColumn
                  title="三级"
                  rows={items.map(({ id, level3 }) => ({ key: String(id), name: level3 }))}
                  selected={String(mcc?.id ?? '')}
                  onTap={({ key }) => {
                    // Row keys are text but IDs are not, so compare them as text. The rows were
                    // built from these same `items`, which is why the lookup can't fail.
                    const item = items.find(({ id }) => String(id) === key);
                    const { id, mcc_code, level3, special_qualification = null } = item!;
                    // A second tap on the selected row clears it. The upper names come from the
                    // state, which still matches the tapped row because any change there resets
                    // `mcc`.
                    setMcc(id === mcc?.id ? null : { id, mcc_code, level1, level2, level3, special_qualification });
                  }}
                />
              )}
            </View>
          );
        }}
      </LoadableContent>
    </View>
  );
}

const styles = StyleSheet.create({
  picker: { flex: 1 },
  // Moves the left border of the first column out of view.
  columns: { flex: 1, flexDirection: 'row', marginLeft: -1, borderTopWidth: 1, borderTopColor: colors.line },
});
