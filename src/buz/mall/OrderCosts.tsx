import { Amount } from '../../components/figures/Amount';
import { DetailRow } from '../../components/lists/DetailRow';
import { Section } from '../../components/lists/ListRow';

/** Shipping is always free. */
export const OrderCosts = ({ total }: { total: number }) => (
  <Section title="费用明细">
    <DetailRow label="商品总额" value={<Amount value={total} />} />
    <DetailRow label="运费" value={<Amount value={0} />} />
    <DetailRow label="实付金额" value={<Amount size="m" value={total} />} />
  </Section>
);
