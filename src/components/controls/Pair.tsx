import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { space } from '../tokens';

interface Props {
  /** Between the two, such as "至", where there is room for it. */
  between?: string;
  children: [React.ReactNode, React.ReactNode];
}

/** Two short fields or days in one line, where there is room. */
export function Pair({ between, children }: Props) {
  const { growth, isTight } = useScreenSize();
  const half = [styles.half, { flexBasis: DAY_WIDTH * growth + AROUND_DAY }];
  return (
    <View style={styles.pair}>
      <View style={half}>{children[0]}</View>
      {between && !isTight && <AppText color="textSoft">{between}</AppText>}
      <View style={half}>{children[1]}</View>
    </View>
  );
}

/** "2026-12-21", as wide as it is on the phone with the widest digits. */
const DAY_WIDTH = 102;
/** What its box needs around it. */
const AROUND_DAY = space.xl;

const styles = StyleSheet.create({
  pair: {
    width: '100%',
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.s,
    rowGap: space.m,
  },
  half: { flexGrow: 1 },
});
