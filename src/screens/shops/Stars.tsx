import { StyleSheet, View } from 'react-native';

import { Icon } from '../../components/icons/Icon';

/** The mark of a rating, always five; the number beside it tells the score. */
export function Stars({ size = 13 }: { size?: number }) {
  return (
    <View aria-hidden style={styles.stars}>
      {[1, 2, 3, 4, 5].map((star) => (
        <Icon key={star} name="xpingfenshoucang-" size={size} color="star" filled />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ stars: { flexDirection: 'row', gap: 1 } });
