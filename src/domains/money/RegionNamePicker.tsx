/*
 * Shows a sheet with a search field above a list of names, and reports the name that is pressed.
 * The caller supplies all names up front, so filtering happens here on each keystroke, without a
 * request. The sheet's own props are split off, and the rest goes to the inner list, which holds
 * the search text.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { TextField } from '../../components/controls/TextField';
import { Sheet } from '../../components/layers/Sheet';
import { PageScrollView } from '../../components/page/PageScrollView';
import { colors, space } from '../../components/tokens';

interface Props {
  visible: boolean;
  onClose: () => void;
  title: string;
  placeholder: string;
  /** Shown if no name matches the search. */
  emptyText: string;
  /**
   * Each name is also the key of its row, so the list must not contain duplicates.
   */
  names: string[];
  /**
   * Picking doesn't close the sheet: the caller has to set `visible` to false itself.
   */
  onPick: (name: string) => void;
}

/** Lets the user choose one of the server's provinces or cities. */
export const RegionNamePicker = ({ visible, onClose, title, ...list }: Props) => (
  <Sheet tall visible={visible} title={title} onClose={onClose}>
    <Names {...list} />
  </Sheet>
);

function Names({ placeholder, emptyText, names, onPick }: Omit<Props, 'visible' | 'onClose' | 'title'>) {
  const [text, setText] = useState('');
  // An empty or blank search matches every name, because each string includes the empty one. With
  // 广东省 and 湖南省, typing " 广 " leaves 广东省. The given order is kept.
  const found = names.filter((name) => name.includes(text.trim()));
  return (
    <>
      <View style={styles.search}>
        <TextField form={undefined} icon="xsousuo" placeholder={placeholder} value={text} onChangeText={setText} />
      </View>
      <PageScrollView keyboardShouldPersistTaps="handled" style={styles.fill} contentContainerStyle={styles.list}>
        {found.map((name) => (
          <Touchable key={name} pressEffect="background" style={styles.row} onPress={() => onPick(name)}>
            <AppText kind="lead">{name}</AppText>
          </Touchable>
        ))}
        {found.length === 0 && (
          <AppText color="textSoft" center style={styles.none}>
            {emptyText}
          </AppText>
        )}
      </PageScrollView>
    </>
  );
}

const styles = StyleSheet.create({
  search: { paddingHorizontal: space.xl, paddingBottom: space.s },
  fill: { flex: 1 },
  list: { paddingHorizontal: space.xl, paddingBottom: space.l },
  row: { minHeight: 52, justifyContent: 'center', borderBottomWidth: 1, borderBottomColor: colors.line },
  none: { paddingVertical: space.xxl },
});
