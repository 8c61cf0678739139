import { StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, shadow, space } from '../../components/tokens';

/** Appears when a new message arrives while the user is reading older ones. A press scrolls to the new message. */
export const NewMessagesButton = ({ onPress }: { onPress: () => void }) => (
  <Touchable accessibilityLabel="有新消息" visibleSize={HEIGHT} style={styles.button} onPress={onPress}>
    <Icon name="down" size={18} color="accentText" />
    <AppText kind="small" strong color="accentText">
      有新消息
    </AppText>
  </Touchable>
);

const HEIGHT = 36;

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    right: space.l,
    bottom: space.m,
    height: HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.card,
    ...shadow.float,
  },
});
