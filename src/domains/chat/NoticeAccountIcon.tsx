/*
 * Draws the icon of a notice account on a round background, scaled to the requested size.
 */
import { StyleSheet, View } from 'react-native';

import { Icon } from '../../components/icons/Icon';
import { colors, radius } from '../../components/tokens';
import type { NoticeAccount } from './noticeAccounts';

/**
 * The icon takes 56% of the circle: about 20 for a size of 36. Below 40 the stroke width is set to
 * 2; from 40 on, `Icon` decides.
 */
export const NoticeAccountIcon = ({
  account: { icon, background },
  size,
}: {
  account: NoticeAccount;
  size: number;
}) => (
  <View style={[styles.sign, { width: size, height: size, backgroundColor: colors[background] }]}>
    <Icon name={icon} size={size * 0.56} color="onAccent" strokeWidth={size < 40 ? 2 : undefined} />
  </View>
);

const styles = StyleSheet.create({
  sign: { alignItems: 'center', justifyContent: 'center', borderRadius: radius.full },
});
