import { HelpButton } from '../../components/figures/HelpButton';
import type { DividendPool } from './useDividendPools';

export const DividendRightHelpButton = () => (
  <HelpButton title="分红权说明" text="分红权不代表完全能全额返还，具体分红金额与地区的分红池及GDP相关。" />
);

export const DividendWeightHelpButton = () => (
  <HelpButton
    title="分红权重说明"
    text="分红权重由AI自动计算，基于真实消费数据以及分红池贡献等数值，权重计算方式实时变动不固定。"
  />
);

/** Explains to a user with a share of the pool why they get no dividends. Otherwise, renders nothing. */
export const ZeroDividendHelpButton = ({ pool }: { pool: DividendPool }) =>
  pool.weight > 0 &&
  pool.expectedDividend < 0.005 && (
    <HelpButton title="为什么分红金额是0？" text="您的订单分期时间可能从下一期开始分红。" />
  );
