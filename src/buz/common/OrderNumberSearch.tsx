import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { toSearchText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { SearchButton, SearchField } from '../../components/controls/SearchField';
import { space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { dismissKeyboard } from '../../platform/view/enterKey';

interface Props {
  placeholder: string;
  /** The keyword of the current search, or an empty string. */
  appliedKeyword: string;
  onApply: (keyword: string) => void;
  /** Called when the user searches for the same keyword again, to load new orders. */
  onReload: () => void;
}

/**
 * A search field for order numbers. It searches when the user presses the button or the enter key, not while they type.
 */
export function OrderNumberSearch({ placeholder, appliedKeyword, onApply, onReload }: Props) {
  const [text, setText] = useState(appliedKeyword);
  const { isVeryNarrow } = useScreenSize();
  const apply = () => {
    dismissKeyboard();
    const keyword = toSearchText(text) ?? '';
    if (keyword === appliedKeyword) onReload();
    else onApply(keyword);
  };
  return (
    <View style={styles.field}>
      <AppText kind="small" color="textSoft">
        订单号
      </AppText>
      <View style={[styles.line, isVeryNarrow && styles.wraps]}>
        <SearchField
          hidesIcon
          placeholder={placeholder}
          value={text}
          clearable={text !== '' || appliedKeyword !== ''}
          onChangeText={setText}
          onSubmit={apply}
          onClear={() => onApply('')}
        />
        <SearchButton onPress={apply} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.xs },
  wraps: { flexWrap: 'wrap', justifyContent: 'flex-end' },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
