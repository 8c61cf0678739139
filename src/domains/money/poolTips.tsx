import { HelpButton } from '../../components/figures/HelpButton';
import type { Pool } from './usePools';

/** What people ask about the figures of a region's pool. */

export const DividendRightTip = () => (
  <HelpButton title="分红权说明" text="分红权不代表完全能全额返还，具体分红金额与地区的分红池及GDP相关。" />
);

export const WeightTip = () => (
  <HelpButton
    title="分红权重说明"
    text="分红权重由AI自动计算，基于真实消费数据以及分红池贡献等数值，权重计算方式实时变动不固定。"
  />
);

/** Only where somebody with a share of the pool is to get nothing. */
export const NothingExpectedTip = ({ pool }: { pool: Pool }) =>
  pool.weight > 0 &&
  pool.expected < 0.005 && <HelpButton title="为什么分红金额是0？" text="您的订单分期时间可能从下一期开始分红。" />;
