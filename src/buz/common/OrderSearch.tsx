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
  /** What the list is searched for now; empty for nothing. */
  applied: string;
  onApply: (keyword: string) => void;
  /** The same word once more asks for what has come meanwhile. */
  onAgain: () => void;
}

/** Finds orders by their number. What is typed counts once it is sent off, and until the next time. */
export function OrderSearch({ placeholder, applied, onApply, onAgain }: Props) {
  const [text, setText] = useState(applied);
  const { isVeryNarrow } = useScreenSize();
  const apply = () => {
    dismissKeyboard();
    const keyword = toSearchText(text) ?? '';
    if (keyword === applied) onAgain();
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
          clearable={text !== '' || applied !== ''}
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
