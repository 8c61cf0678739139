/*
 * Shows the ways to receive money as a group of radio cards under a required label and a hint. The
 * selection belongs to the parent: a press only reports the key through `onSelect`, and the mark
 * moves when the new `selectedKey` comes back.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { ChoiceCard } from '../../../components/controls/ChoiceCard';
import { FieldLabel } from '../../../components/controls/FieldLabel';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import type { AccountHolder } from './fields';

export interface SettlementMethod {
  /**
   * Identifies the choice and is also the React key, so each method in the list needs a different
   * one.
   */
  key: AccountHolder;
  icon: IconName;
  title: string;
  text: string;
}

interface Props {
  label: string;
  hint: string;
  methods: readonly SettlementMethod[];
  /**
   * Compared with the key of each method. If none matches, no card is marked as selected.
   */
  selectedKey: AccountHolder;
  onSelect: (key: AccountHolder) => void;
}

/** Lets the user choose who receives the money: the legal representative or the company. */
export function SettlementMethodPicker({ label, hint, methods, selectedKey, onSelect }: Props) {
  // On very narrow screens the icons are left out, which leaves their width to the title and text.
  const { isVeryNarrow } = useScreenSize();
  return (
    <View accessibilityRole="radiogroup" aria-label={label} style={styles.choices}>
      <FieldLabel required label={label} />
      <AppText kind="small" color="textSoft">
        {hint}
      </AppText>
      {methods.map(({ key, icon, title, text }) => (
        <ChoiceCard key={key} label={title} selected={key === selectedKey} onPress={() => onSelect(key)}>
          {!isVeryNarrow && <Icon name={icon} size={24} />}
          <View style={styles.fill}>
            <AppText kind="title">{title}</AppText>
            <AppText kind="small" color="textSoft">
              {text}
            </AppText>
          </View>
        </ChoiceCard>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ choices: { gap: space.s }, fill: { flex: 1 } });
