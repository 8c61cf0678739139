/*
 * Draws an icon beside a short text in a tinted, rounded box. It holds no state, and the wording
 * comes entirely from the caller.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';

/** Yellow box with information that the user needs before filling in a form. */
export const FormTip = ({ text }: { text: string }) => (
  <View style={styles.tip}>
    <Icon name="xguanyu" size={20} color="warning" />
    <AppText kind="small" color="warning" style={styles.words}>
      {text}
    </AppText>
  </View>
);

/**
 * The text takes the width that the icon leaves, so long tips wrap beside it.
 */
const styles = StyleSheet.create({
  tip: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.warningSoft,
  },
  words: { flex: 1 },
});
