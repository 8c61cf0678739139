/*
 * A full-width row with a dashed border that invites the user to add another address; what a press
 * does is up to the caller.
 */
import { StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';

export const AddAddressButton = ({ onPress }: { onPress: () => void }) => (
  <Touchable accessibilityLabel="添加新地址" pressEffect="accentSoft" style={styles.button} onPress={onPress}>
    <Icon name="plus" size={20} color="accentText" strokeWidth={2} />
    <AppText strong color="accentText">
      添加新地址
    </AppText>
  </Touchable>
);

/**
 * The border alone outlines the button, as it sets no background here. The fixed height leaves
 * room for one line of text.
 */
const styles = StyleSheet.create({
  button: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    borderRadius: radius.l,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: colors.lit,
  },
});
