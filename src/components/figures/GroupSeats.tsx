import { StyleSheet, View } from 'react-native';

import { LanternIcon } from '../drawings/Lantern';
import { space } from '../tokens';

interface Props {
  taken: number;
  /** At most 6. Larger groups show a `ProgressBar` instead. */
  total: number;
}

/** Shows the places of a group purchase (拼团) as lanterns. A lantern is lit once a member has taken its place. */
export const GroupSeats = ({ taken, total }: Props) => (
  <View accessible accessibilityRole="image" accessibilityLabel={`共${total}人，已加入${taken}人`} style={styles.row}>
    {Array.from({ length: total }, (_, index) => (
      <LanternIcon key={index} size={48} lit={index < taken} mood={index < taken ? 'smile' : 'sleep'} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-around', rowGap: space.s },
});
