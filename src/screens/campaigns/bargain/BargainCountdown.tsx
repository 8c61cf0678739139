import { StyleSheet, View } from 'react-native';

import { Countdown } from '../../../components/figures/Countdown';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, shadow, space } from '../../../components/tokens';

/** How long friends can still help. */
export const BargainCountdown = ({ end }: { end: number }) => (
  <View style={styles.plate}>
    <Icon name="xrili" />
    <Countdown large end={end} over="00:00:00" />
  </View>
);

const styles = StyleSheet.create({
  plate: {
    height: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.card,
    ...shadow.float,
  },
});
