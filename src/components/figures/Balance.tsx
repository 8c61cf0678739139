import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import type { Numeric } from '../../api/core/fields';
import { AppText } from '../base/AppText';
import { colors, radius, space } from '../tokens';
import { HiddenFigures, HideButton } from './HiddenFigures';
import { Money } from './Money';

interface Props {
  label: string;
  value: Numeric | null | undefined;
  /** `l` where the balance is what the screen is about. */
  size?: 'l' | 'm';
  unit?: string;
  /** Further sums, which the eye hides too. */
  children?: React.ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** What somebody owns, on the ground of a coupon, with an eye that hides every sum on it. */
export const Balance = ({ label, value, size = 'm', unit, children, style }: Props) => (
  <HiddenFigures>
    <View style={[styles.card, style]}>
      <View style={styles.head}>
        <AppText kind="small" color="textSoft" style={styles.label}>
          {label}
        </AppText>
        <HideButton />
      </View>
      <Money value={value} size={size} unit={unit} style={styles.sum} />
      {children}
    </View>
  </HiddenFigures>
);

const styles = StyleSheet.create({
  card: {
    paddingTop: space.s,
    paddingRight: space.s,
    paddingBottom: space.l,
    paddingLeft: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.ticket,
  },
  head: { flexDirection: 'row', alignItems: 'center' },
  label: { flex: 1 },
  sum: { marginVertical: space.xxs },
});
