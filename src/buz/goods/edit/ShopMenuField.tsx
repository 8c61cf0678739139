/*
 * Shows which menu entry a product belongs to and opens a sheet to choose another one or none. The
 * menu comes from the parent with its loading state, so this field can reload it but holds just
 * the open state of the sheet. findMenuEntry links the chosen id to an entry for display; a choice
 * is reported with the id exactly as the entry contains it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ShopMenuItem } from '../../../api/account/shopSettings';
import type { Rows } from '../../../api/core/ApiResult';
import { readRows, readText, type Id } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { FieldLabel } from '../../../components/controls/FieldLabel';
import { PickerBox } from '../../../components/controls/PickerField';
import { TextLink } from '../../../components/controls/TextLink';
import { ActionSheet } from '../../../components/layers/ActionSheet';
import { ErrorCard } from '../../../components/page/PageState';
import { space } from '../../../components/tokens';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { findMenuEntry } from './findMenuEntry';
import { RefreshLink } from './RefreshLink';

/**
 * Appears as the heading and the picker's label, and also completes the labels of the two links,
 * which on their own wouldn't name the field.
 */
const LABEL = '选择自定义菜单（选填）';

interface Props {
  /**
   * The whole load state, not just the rows: failure selects the error card, data tells an empty
   * menu from one that is still loading, and reload serves both the link and the retry button.
   */
  menu: ScreenData<Rows<ShopMenuItem>>;
  /** Id of the chosen entry, or an empty string for none. */
  chosen: Id;
  onChange: (id: Id) => void;
}

/** Lets the merchant choose an entry of the shop's own menu, under which customers then find the product. */
export function ShopMenuField({ menu, chosen, onChange }: Props) {
  const { navigate } = useAppNavigation();
  const [isOpen, setOpen] = useState(false);
  // While there is no data this is an empty list, so it can't tell loading from an empty menu. The
  // conditions below therefore also look at menu.failure and menu.data.
  const entries = readRows(menu.data?.list);

  // The error card needs both a failure and an empty list, so entries that are already loaded stay
  // usable when a reload fails. The hint about an empty menu requires loaded data. What remains is
  // the picker, which also appears during loading: it then shows the chosen id as text, and a tap
  // does nothing until there are entries. The same text appears when the chosen entry is no longer
  // in the menu. The first action in the sheet reports an empty string to clear the choice.
  return (
    <View style={styles.field}>
      <FieldLabel
        label={LABEL}
        endContent={
          <View style={styles.links}>
            <RefreshLink fieldLabel={LABEL} onPress={menu.reload} />
            <TextLink
              label="去设置"
              labelSuffix={LABEL}
              onPress={() => navigate('ShopSettings', { initialTab: 'decoration' })}
            />
          </View>
        }
      />
      <AppText kind="small" color="textSoft">
        绑定后将在店铺详情页按该菜单展示；需先在店铺设置中配置自定义菜单。
      </AppText>
      {menu.failure && entries.length === 0 ? (
        <ErrorCard message={menu.failure} onRetry={() => void menu.reload()} />
      ) : menu.data && entries.length === 0 ? (
        <AppText color="textSoft">暂无自定义菜单，请先在店铺设置中配置</AppText>
      ) : (
        <PickerBox
          label={LABEL}
          value={findMenuEntry(menu.data, chosen)?.name ?? readText(chosen)}
          placeholder="请选择自定义菜单（可不选）"
          onPress={() => entries.length > 0 && setOpen(true)}
        />
      )}
      <ActionSheet
        visible={isOpen}
        title="选择自定义菜单"
        actions={[
          { label: '不绑定', onPress: () => onChange('') },
          ...entries.map(({ id, name: label }) => ({ label, onPress: () => onChange(id) })),
        ]}
        onClose={() => setOpen(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.s },
  links: { flexDirection: 'row', alignItems: 'center', gap: space.l },
});
