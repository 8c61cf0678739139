/*
 * Lets the user choose how friend requests to them are verified. The sheet holds no state: the
 * parent passes in the selected option and the one being saved, and learns of a tap through
 * `onSelect`. While a save is running, the fields are locked and the option concerned shows a
 * spinner.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Spinner } from '../../components/base/Spinner';
import { Touchable } from '../../components/base/Touchable';
import { FormFields } from '../../components/controls/FormFields';
import { Icon } from '../../components/icons/Icon';
import { Sheet } from '../../components/layers/Sheet';
import { colors, radius, space } from '../../components/tokens';
import { FRIEND_ADD_OPTIONS, type FriendAddOption } from './friendAddOptions';

interface Props {
  visible: boolean;
  /**
   * Must be the very object from `FRIEND_ADD_OPTIONS`. A copy with the same `value` wouldn't be
   * marked as selected.
   */
  selectedOption: FriendAddOption;
  /** The option that is being saved. Meanwhile, the user can't select another one. */
  savingOption?: FriendAddOption;
  /**
   * Also called when the user taps the option that is already selected; the sheet doesn't filter
   * this out.
   */
  onSelect: (option: FriendAddOption) => void;
  onClose: () => void;
}

export function FriendAddOptionSheet({ visible, selectedOption, savingOption, onSelect, onClose }: Props) {
  // Any defined `savingOption` locks the whole list, not just its own row. In a row, the spinner
  // takes precedence over the check mark, so an option that is both selected and being saved shows
  // only the spinner.
  return (
    <Sheet visible={visible} title="添加好友验证方式" onClose={onClose}>
      <FormFields locked={savingOption !== undefined} gap={space.m}>
        {FRIEND_ADD_OPTIONS.map((option) => {
          // Compares object identity, not `value`.
          const isSelected = option === selectedOption;
          return (
            <Touchable
              key={option.value}
              accessibilityRole="radio"
              accessibilityLabel={option.label}
              aria-checked={isSelected}
              style={[styles.option, isSelected && styles.chosen]}
              onPress={() => onSelect(option)}
            >
              <View style={styles.words}>
                <AppText strong>{option.label}</AppText>
                <AppText kind="small" color="textSoft">
                  {option.description}
                </AppText>
              </View>
              {option === savingOption ? <Spinner /> : isSelected && <Icon name="check" size={20} strokeWidth={2.5} />}
            </Touchable>
          );
        })}
      </FormFields>
    </Sheet>
  );
}

/**
 * `chosen` must come after `option` in the style array, because both set the background and the
 * later one wins.
 */
const styles = StyleSheet.create({
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.background,
  },
  chosen: { backgroundColor: colors.lit },
  words: { flex: 1, gap: space.xxs },
});
