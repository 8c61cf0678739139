/*
 * Opens a tall sheet in which a bank is searched for by keyword and picked from a paged list. What
 * is typed stays apart from the keyword that was last submitted, and only the submitted one goes
 * into the request. Pressing a row hands the whole bank to the caller and then closes the sheet.
 * Visibility belongs to the caller, so `onClose` has to set `visible` to false.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { LianlianBank } from '../../api/account/bankCards';
import { apiService } from '../../api/ApiService';
import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { SearchButton } from '../../components/controls/SearchField';
import { TextField } from '../../components/controls/TextField';
import { Sheet } from '../../components/layers/Sheet';
import { PagedListView } from '../../components/lists/PagedListView';
import { EmptyState } from '../../components/page/PageState';
import { colors, space } from '../../components/tokens';
import { usePagedList } from '../../hooks/usePagedList';
import { dismissKeyboard } from '../../platform/view/enterKey';

interface Props {
  visible: boolean;
  onClose: () => void;
  /**
   * Callers needn't close the picker themselves, since `onClose` follows directly after this.
   */
  onSelect: (bank: LianlianBank) => void;
  title?: string;
}

/**
 * Lets the user search for a bank in the payment provider's list. If a bottom sheet opens this picker, render the
 * picker inside that sheet.
 */
export const LianlianBankPickerModal = ({ visible, onClose, onSelect, title = '选择开户银行' }: Props) => (
  <Sheet tall visible={visible} title={title} onClose={onClose}>
    <Banks
      onSelect={(bank) => {
        // The choice is reported before closing, so the caller has the bank by the time `onClose`
        // runs.
        onSelect(bank);
        onClose();
      }}
    />
  </Sheet>
);

const PAGE_SIZE = 50;
/**
 * Code and name together make the key, so two entries that share a code but differ in name remain
 * separate rows.
 */
const keyOf = ({ bank_code, bank_name }: LianlianBank) => `${bank_code} ${bank_name}`;

/** Mounted each time the picker opens, so that the search starts empty. */
function Banks({ onSelect }: { onSelect: (bank: LianlianBank) => void }) {
  // Changes with each keystroke, without touching the list.
  const [text, setText] = useState('');
  // Changes only in `search`; it is empty at first, so the first request carries no keyword.
  const [keyword, setKeyword] = useState('');
  // The same page size goes to the request and to the list's options. Change it through the
  // constant, so that both stay equal.
  const banks = usePagedList(
    { keyword },
    (wanted, page) => apiService.searchLianlianBanks({ ...wanted, page, pageSize: PAGE_SIZE }),
    { pageSize: PAGE_SIZE, keyOf, whenRefused: 'none' },
  );
  // Runs from the keyboard's search key and from the button alike. Blanks at the ends are cut: "
  // 工商 " is searched as "工商". Submitting an unchanged keyword leaves the state as it was.
  const search = () => {
    dismissKeyboard();
    setKeyword(text.trim());
  };

  return (
    <>
      <View style={styles.head}>
        <AppText kind="small" color="textSoft">
          支持银行名称或编码关键字；未找到可关闭后手动填写
        </AppText>
        <View style={styles.search}>
          <View style={styles.field}>
            <TextField
              form={undefined}
              icon="xsousuo"
              placeholder="输入关键字，如：工商、0102"
              returnKeyType="search"
              value={text}
              onChangeText={setText}
              onSubmitEditing={search}
            />
          </View>
          <SearchButton onPress={search} />
        </View>
      </View>
      <PagedListView
        gap="line"
        list={banks}
        keyOf={keyOf}
        renderItem={({ item }) => (
          <Touchable pressEffect="background" style={styles.bank} onPress={() => onSelect(item)}>
            <AppText kind="lead" numberOfLines={2}>
              {item.bank_name}
            </AppText>
            <AppText kind="small" color="textSoft" style={styles.code}>
              {item.bank_code}
            </AppText>
          </Touchable>
        )}
        contentContainerStyle={styles.list}
        empty={<EmptyState drawingWidth={160} title="暂无匹配银行" hint="请换关键词或手动填写" />}
      />
    </>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.m, paddingHorizontal: space.xl, paddingBottom: space.s },
  search: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  field: { flex: 1 },
  list: { paddingHorizontal: space.xl, paddingTop: 0 },
  bank: { minHeight: 64, justifyContent: 'center', paddingVertical: space.s, backgroundColor: colors.card },
  code: { fontVariant: ['tabular-nums'] },
});
