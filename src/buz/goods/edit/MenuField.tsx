/*
 * Lets the user tie an article to an entry of the shop's menu, which it loads itself. The chosen
 * id comes from the parent and is compared with the entries as text. Once a match is found, an
 * effect reports the id back in the form the menu uses, so the parent's value can change without a
 * tap. Until the menu has loaded, or when no entry matches, the parent's id stays untouched.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../../api/ApiService';
import { readRows, readText, type Id } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { FieldLabel } from '../../../components/controls/FieldLabel';
import { PickBox } from '../../../components/controls/PickField';
import { TextLink } from '../../../components/controls/TextLink';
import { ChoiceSheet } from '../../../components/layers/ChoiceSheet';
import { FailedCard } from '../../../components/page/PageState';
import { space } from '../../../components/tokens';
import { useScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { RefreshLink } from './RefreshLink';

/**
 * Used for the visible label and for the picker box, so both carry the same words.
 */
const LABEL = '选择自定义菜单（选填）';

interface Props {
  /** Empty for none. */
  chosen: Id;
  /**
   * Called with an empty string when the user picks no entry, and also by the effect that adjusts
   * the form of the id.
   */
  onChange: (id: Id) => void;
}

/** The entry of the shop's own menu under which visitors find the article. */
export function MenuField({ chosen, onChange }: Props) {
  const { navigate } = useAppNavigation();
  const [isOpen, setOpen] = useState(false);
  const menu = useScreenData(() => apiService.getShopCustomMenu());
  // Empty while the menu is loading or after it failed, so the search below simply finds nothing.
  const entries = readRows(menu.data?.list);
  // The platform writes the same id as a number here and as text there.
  const entry = entries.find(({ id }) => readText(id) === readText(chosen));
  // Keeps the menu's own type, number or text. Undefined means there is nothing to adjust.
  const listed = entry?.id;

  // Shops find their goods under an entry only by the id as the menu writes it.
  const takeAsListed = useEffectEvent((id: Id) => id !== chosen && onChange(id));
  // Runs when the matching id changes, for instance once the menu arrives. The check for undefined
  // protects a stored choice from being overwritten when its entry is missing.
  useEffect(() => {
    if (listed !== undefined) takeAsListed(listed);
  }, [listed]);

  // Entries are tested first, so a failed reload doesn't hide a list that is still there. A chosen
  // id without an entry is shown as text, which tells the user that something is still selected.
  return (
    <View style={styles.field}>
      <FieldLabel
        label={LABEL}
        end={
          <View style={styles.links}>
            <RefreshLink onPress={menu.reload} />
            <TextLink label="去设置" onPress={() => navigate('ShopSettings', { initialTab: 'decoration' })} />
          </View>
        }
      />
      <AppText kind="small" color="textSoft">
        绑定后将在店铺详情页按该菜单展示；需先在店铺设置中配置自定义菜单。
      </AppText>
      {entries.length > 0 ? (
        <PickBox
          label={LABEL}
          value={entry?.name ?? readText(chosen)}
          placeholder="请选择自定义菜单（可不选）"
          onPress={() => setOpen(true)}
        />
      ) : menu.failure ? (
        <FailedCard message={menu.failure} onRetry={() => void menu.reload()} />
      ) : (
        menu.data && <AppText color="textSoft">暂无自定义菜单，请先在店铺设置中配置</AppText>
      )}
      <ChoiceSheet
        visible={isOpen}
        title="选择自定义菜单"
        choices={[
          { label: '不绑定', onPress: () => onChange('') },
          ...entries.map(({ id, name }) => ({ label: name, onPress: () => onChange(id) })),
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
