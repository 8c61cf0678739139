import { apiService } from '../../api/ApiService';
import { DividendRightListPage } from '../../domains/money/DividendRightListPage';

/** The payments at the counter that bring the merchant dividends. */
export const BuzDividendRight = () => (
  <DividendRightListPage role="merchant" load={apiService.getBuzDividendRightDetail} searchPlaceholder="搜索订单号" />
);
