import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';

import { CornerDecoration } from '../../components/base/CornerDecoration';
import { Gradient } from '../../components/base/Gradient';
import { gradients, radius, space } from '../../components/tokens';

interface Props {
  children: React.ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** Card with a cyan background for summaries of dividends. Text on it has the colours `onAccent` or `onDark`. */
export const CyanCard = ({ children, style }: Props) => (
  <Gradient colors={[...gradients.dividend]} style={[styles.card, style]}>
    <CornerDecoration size={208} overflow={{ right: 52, top: 36 }} opacity={0.08} />
    {children}
  </Gradient>
);

const styles = StyleSheet.create({
  card: { overflow: 'hidden', padding: space.xl, borderRadius: radius.l },
});
