import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { space } from '../tokens';

interface Props {
  /** For two dates, which need less width than other fields. */
  forDates?: boolean;
  /** Text between the fields, such as "至" (to). Very narrow screens leave it out. */
  separator?: string;
  children: [React.ReactNode, React.ReactNode];
}

/** Places two short fields side by side, or below each other if the screen is too narrow. */
export function FieldPair({ forDates, separator, children }: Props) {
  const { textScale, isVeryNarrow } = useScreenSize();
  const half = [
    styles.half,
    { flexBasis: forDates ? DAY_WIDTH * textScale + DAY_BOX_PADDING : FIELD_WIDTH * textScale },
  ];
  return (
    <View style={[styles.pair, forDates && styles.days]}>
      <View style={half}>{children[0]}</View>
      {separator && !isVeryNarrow && (
        <AppText color="textSoft" style={styles.between}>
          {separator}
        </AppText>
      )}
      <View style={half}>{children[1]}</View>
    </View>
  );
}

const FIELD_WIDTH = 140;
/** Width of a date such as "2026-12-21" on the phone with the widest digits. */
const DAY_WIDTH = 102;
const DAY_BOX_PADDING = space.xl;

const styles = StyleSheet.create({
  pair: { width: '100%', flexDirection: 'row', flexWrap: 'wrap', columnGap: space.s, rowGap: space.l },
  days: { rowGap: space.s },
  half: { flexGrow: 1 },
  between: { alignSelf: 'center' },
});
