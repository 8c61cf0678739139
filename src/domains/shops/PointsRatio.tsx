/*
 * Puts a label before the ratio, which appears as a percentage if it is a number, even 0, and
 * otherwise as the text that `formatPointsRatio` has for a missing one.
 */
import { StyleSheet, Text } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Amount } from '../../components/figures/Amount';
import { formatProfitRatioPct } from '../../services/shops/shopFormats';
import { formatPointsRatio } from './formatPointsRatio';

/** Shows which part of a payment the customer gets back as points. */
export const PointsRatio = ({ ratio }: { ratio: number | null | undefined }) => (
  <AppText kind="small" color="textSoft" numberOfLines={1} style={styles.line}>
    积分比{' '}
    {typeof ratio === 'number' ? (
      <Amount value={formatProfitRatioPct(ratio)} unit="%" size="m" color="accentText" decimals="shortest" />
    ) : (
      <Text style={styles.missing}>{formatPointsRatio(ratio)}</Text>
    )}
  </AppText>
);

/**
 * This line height equals the height of the `last` row in ShopCard, which holds this text. Change
 * both together.
 */
const styles = StyleSheet.create({ line: { lineHeight: 32 }, missing: { fontWeight: '600' } });
