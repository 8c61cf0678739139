import { StyleSheet, View } from 'react-native';

import type { Numeric } from '../../api/core/fields';
import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Picture } from '../base/Picture';
import { Money } from '../figures/Money';
import { radius, space, TOUCH_SIZE } from '../tokens';

export interface OrderedGoods {
  name: string;
  picture?: string | null;
  /** What was chosen of it: size, taste. */
  spec?: string;
  price?: Numeric | null;
  count?: number;
}

interface Props extends OrderedGoods {
  /** "¥44.00", where prices are added up. */
  cents?: boolean;
  /** At the right of the price: a stepper, the line's total, a commission. The count then stands beside the price, also for null. */
  end?: React.ReactNode;
  /** Beside the name: the button that takes the line away. */
  corner?: React.ReactNode;
}

/** One thing that somebody buys: what it is, which one, what it costs and how many of it. */
export function GoodsLine({ name, picture, spec, price, count, cents, end, corner }: Props) {
  const { isTight } = useScreenSize();
  return (
    <View style={styles.goods}>
      <Picture goods uri={picture} style={[styles.picture, isTight && styles.small]} />
      <View style={styles.words}>
        <View style={[styles.head, Boolean(corner) && styles.besideButton]}>
          <View style={styles.words}>
            <AppText strong numberOfLines={2}>
              {name}
            </AppText>
            {spec && (
              <AppText kind="small" color="textSoft" numberOfLines={1}>
                {spec}
              </AppText>
            )}
          </View>
          {corner}
        </View>
        <View style={styles.foot}>
          <View style={[styles.price, end === undefined && styles.apart]}>
            {price !== undefined && <Money value={price} decimals={cents ? 2 : 'shortest'} />}
            {count !== undefined && (
              <AppText kind="small" color="textSoft">
                ×{count}
              </AppText>
            )}
          </View>
          {end}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  goods: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  picture: { width: 72, height: 72, borderRadius: radius.m },
  small: { width: 44, height: 44 },
  words: { flex: 1 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s },
  besideButton: { minHeight: TOUCH_SIZE },
  // On a narrow screen what stands at the right takes a line of its own.
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    columnGap: space.s,
  },
  price: { flexGrow: 1, flexDirection: 'row', alignItems: 'baseline', gap: space.s },
  apart: { alignItems: 'center', justifyContent: 'space-between' },
});
