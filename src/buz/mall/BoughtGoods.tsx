/*
 * Lists the lines of an order with a thin divider between neighbours, and on request the total of
 * each line. It holds no state: each line is passed on to a `GoodsLine`.
 */
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';

import { Money } from '../../components/figures/Money';
import { GoodsLine } from '../../components/lists/GoodsLine';
import { colors, space } from '../../components/tokens';
import { shownImage } from '../../services/mall/mallImages';

interface Line {
  name: string;
  image?: unknown;
  spec?: string;
  /**
   * A null price gives a null total. Multiplying it would show 0, because null × 3 is 0 in
   * JavaScript, whereas 39 × 3 is 117.
   */
  price: number | null;
  quantity: number;
}

interface Props {
  lines: Line[];
  /** What each line comes to. */
  withTotals?: boolean;
}

/** What is in an order, one below the other. Lies in a card. */
export const BoughtGoods = ({ lines, withTotals }: Props) => (
  <View style={styles.lines}>
    {lines.map(({ name, image, spec, price, quantity }, index) => (
      <Fragment key={index}>
        {index > 0 && <View style={styles.between} />}
        <GoodsLine
          name={name}
          picture={shownImage(image)}
          spec={spec}
          price={price}
          count={quantity}
          end={withTotals ? <Money value={price === null ? null : price * quantity} /> : null}
        />
      </Fragment>
    ))}
  </View>
);

/**
 * The divider is a child of its own, so `gap` applies both above and below it.
 */
const styles = StyleSheet.create({
  lines: { gap: space.m, padding: space.l },
  between: { height: 1, backgroundColor: colors.line },
});
