import { StyleSheet, View } from 'react-native';

import { Icon } from '../../components/icons/Icon';

/** The mark of a rating, always five; the number beside it tells the score. */
export const Stars = () => (
  <View aria-hidden style={styles.line}>
    <Icon name="stars" size={WIDTH} color="star" filled strokeWidth={1} />
  </View>
);

const WIDTH = 69;

const styles = StyleSheet.create({ line: { width: WIDTH, height: 13, overflow: 'hidden' } });
