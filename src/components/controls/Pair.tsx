import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { space } from '../tokens';

interface Props {
  /** Two days, which need less room than what is typed. */
  days?: boolean;
  /** Between the two, such as "至", where there is room for it. */
  between?: string;
  children: [React.ReactNode, React.ReactNode];
}

/** Two short fields in one line, where there is room. */
export function Pair({ days, between, children }: Props) {
  const { growth, isTight } = useScreenSize();
  const half = [styles.half, { flexBasis: days ? DAY_WIDTH * growth + AROUND_DAY : FIELD_WIDTH * growth }];
  return (
    <View style={[styles.pair, days && styles.days]}>
      <View style={half}>{children[0]}</View>
      {between && !isTight && (
        <AppText color="textSoft" style={styles.between}>
          {between}
        </AppText>
      )}
      <View style={half}>{children[1]}</View>
    </View>
  );
}

const FIELD_WIDTH = 140;
/** "2026-12-21", as wide as it is on the phone with the widest digits. */
const DAY_WIDTH = 102;
/** What its box needs around it. */
const AROUND_DAY = space.xl;

const styles = StyleSheet.create({
  pair: { width: '100%', flexDirection: 'row', flexWrap: 'wrap', columnGap: space.s, rowGap: space.l },
  days: { rowGap: space.s },
  half: { flexGrow: 1 },
  between: { alignSelf: 'center' },
});
