import { StyleSheet, View } from 'react-native';

import { LanternHead } from '../drawings/Lantern';
import { space } from '../tokens';

interface Props {
  taken: number;
  /** Up to six; larger groups show a `ProgressBar`. */
  total: number;
}

/** The places of a group: each who has joined lights a lantern. */
export const Seats = ({ taken, total }: Props) => (
  <View accessible accessibilityRole="image" accessibilityLabel={`共${total}人，已加入${taken}人`} style={styles.row}>
    {Array.from({ length: total }, (_, index) => (
      <LanternHead key={index} size={48} lit={index < taken} mood={index < taken ? 'smile' : 'sleep'} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-around', rowGap: space.s },
});
