import { apiService } from '../../api/ApiService';
import { DividendRightPage } from '../../domains/money/DividendRightPage';

/** The payments at the counter that bring the merchant dividends. */
export const BuzDividendRight = () => (
  <DividendRightPage role="merchant" load={apiService.getBuzDividendRightDetail} searchPlaceholder="搜索订单号" />
);
