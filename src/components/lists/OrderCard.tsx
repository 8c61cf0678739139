import { StyleSheet, View } from 'react-native';

import type { Numeric } from '../../api/core/fields';
import { AppText } from '../base/AppText';
import { Card } from '../base/Card';
import { Amount } from '../figures/Amount';
import { Icon } from '../icons/Icon';
import { space } from '../tokens';
import { ProductRow, type OrderedProduct } from './ProductRow';
import { TicketDivider } from './TicketDivider';

interface Props {
  shop: string;
  status: string;
  goods: OrderedProduct[];
  /** Total number of products in the order. */
  count: number;
  time: string;
  total: Numeric | null | undefined;
  /** Buttons of size `medium` for what the user can do next. Put the most likely one last. */
  children?: React.ReactNode;
}

/** Further products are only counted, as in "+2". */
const MAX_SHOWN_PRODUCTS = 3;

/** An order in a list, drawn as a ticket: its products, the total, and buttons for the next step. */
export const OrderCard = ({ shop, status, goods, count, time, total, children }: Props) => (
  <Card unpadded style={styles.card}>
    <View style={styles.order}>
      <View style={styles.header}>
        <Icon name="xdianpu" size={20} />
        <AppText kind="title" numberOfLines={2} style={styles.fill}>
          {shop}
        </AppText>
        <AppText kind="small" strong color="accentText">
          {status}
        </AppText>
      </View>
      {goods.slice(0, MAX_SHOWN_PRODUCTS).map((each, index) => (
        <ProductRow key={index} {...each} />
      ))}
      {goods.length > MAX_SHOWN_PRODUCTS && (
        <AppText kind="small" color="textSoft">
          +{goods.length - MAX_SHOWN_PRODUCTS}
        </AppText>
      )}
    </View>
    <TicketDivider />
    <View style={styles.footer}>
      <View style={styles.sum}>
        <AppText kind="small" color="textFaint" style={styles.time}>
          {time}
        </AppText>
        <View style={styles.total}>
          <AppText kind="small" color="textSoft">
            共{count}件
          </AppText>
          <Amount size="m" value={total} />
        </View>
      </View>
      {children && <View style={styles.actions}>{children}</View>}
    </View>
  </Card>
);

const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  order: { gap: space.m, paddingTop: space.m, paddingHorizontal: space.l, paddingBottom: space.s },
  header: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: space.s },
  fill: { flex: 1 },
  footer: { gap: space.m, paddingTop: space.xs, paddingHorizontal: space.l, paddingBottom: space.l },
  // On a narrow screen, the total moves to a line of its own.
  sum: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s },
  time: { flexGrow: 1, fontVariant: ['tabular-nums'] },
  total: { flexGrow: 1, flexDirection: 'row', alignItems: 'baseline', justifyContent: 'flex-end', gap: space.s },
  actions: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space.s },
});
