import { StyleSheet, View } from 'react-native';

import { Icon } from '../../components/icons/Icon';

/** Five stars beside a rating. They are always the same: only the number shows the rating. */
export const DecorativeStars = () => (
  <View aria-hidden style={styles.line}>
    <Icon name="stars" size={WIDTH} color="star" filled strokeWidth={1} />
  </View>
);

const WIDTH = 69;

const styles = StyleSheet.create({ line: { width: WIDTH, height: 13, overflow: 'hidden' } });
