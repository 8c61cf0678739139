import { Money } from '../../components/figures/Money';
import { DetailRow } from '../../components/lists/DetailRow';
import { Section } from '../../components/lists/Row';

/** What an order costs. The platform sends it for nothing. */
export const Costs = ({ total }: { total: number }) => (
  <Section title="费用明细">
    <DetailRow label="商品总额" value={<Money value={total} />} />
    <DetailRow label="运费" value={<Money value={0} />} />
    <DetailRow label="实付金额" value={<Money size="m" value={total} />} />
  </Section>
);
