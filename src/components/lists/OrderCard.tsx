import { StyleSheet, View } from 'react-native';

import type { Numeric } from '../../api/core/fields';
import { AppText } from '../base/AppText';
import { Card } from '../base/Card';
import { Money } from '../figures/Money';
import { Icon } from '../icons/Icon';
import { space } from '../tokens';
import { GoodsLine, type OrderedGoods } from './GoodsLine';
import { TearLine } from './TearLine';

interface Props {
  shop: string;
  status: string;
  goods: OrderedGoods[];
  /** How many things were bought. */
  count: number;
  time: string;
  total: Numeric | null | undefined;
  /** Medium buttons: what can be done, the one next step last. */
  children?: React.ReactNode;
}

/** The others are told as a number. */
const SHOWN = 3;

/** An order as a ticket: what was bought, a line to tear at, what it cost and what comes next. */
export const OrderCard = ({ shop, status, goods, count, time, total, children }: Props) => (
  <Card flush style={styles.card}>
    <View style={styles.order}>
      <View style={styles.head}>
        <Icon name="xdianpu" size={20} />
        <AppText kind="title" numberOfLines={2} style={styles.fill}>
          {shop}
        </AppText>
        <AppText kind="small" strong color="accentText">
          {status}
        </AppText>
      </View>
      {goods.slice(0, SHOWN).map((each, index) => (
        <GoodsLine key={index} {...each} />
      ))}
      {goods.length > SHOWN && (
        <AppText kind="small" color="textSoft">
          +{goods.length - SHOWN}
        </AppText>
      )}
    </View>
    <TearLine />
    <View style={styles.foot}>
      <View style={styles.sum}>
        <AppText kind="small" color="textFaint" style={styles.time}>
          {time}
        </AppText>
        <View style={styles.total}>
          <AppText kind="small" color="textSoft">
            共{count}件
          </AppText>
          <Money size="m" value={total} />
        </View>
      </View>
      {children && <View style={styles.actions}>{children}</View>}
    </View>
  </Card>
);

const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  order: { gap: space.m, paddingTop: space.m, paddingHorizontal: space.l, paddingBottom: space.s },
  head: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: space.s },
  fill: { flex: 1 },
  foot: { gap: space.m, paddingTop: space.xs, paddingHorizontal: space.l, paddingBottom: space.l },
  // On a narrow screen the sum takes a line of its own.
  sum: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s },
  time: { flexGrow: 1, fontVariant: ['tabular-nums'] },
  total: { flexGrow: 1, flexDirection: 'row', alignItems: 'baseline', justifyContent: 'flex-end', gap: space.s },
  actions: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space.s },
});
