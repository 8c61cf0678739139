/*
 * Draws a single line with a label and the ratio as a percentage, or the text of `pointsText` if
 * the ratio is null or undefined. A ratio of 0 is a number, so it is shown as an amount and not as
 * missing.
 */
import { StyleSheet, Text } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Amount } from '../../components/figures/Amount';
import { formatProfitRatioPct } from '../../services/shops/format';
import { pointsText } from './pointsText';

/** What part of a payment comes back as points. */
export const Points = ({ ratio }: { ratio: number | null | undefined }) => (
  <AppText kind="small" color="textSoft" numberOfLines={1} style={styles.line}>
    积分比{' '}
    {typeof ratio === 'number' ? (
      <Amount value={formatProfitRatioPct(ratio)} unit="%" size="m" color="accentText" decimals="shortest" />
    ) : (
      <Text style={styles.missing}>{pointsText(ratio)}</Text>
    )}
  </AppText>
);

const styles = StyleSheet.create({ line: { lineHeight: 32 }, missing: { fontWeight: '600' } });
