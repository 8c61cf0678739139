import { apiService } from '../../api/ApiService';
import { DividendRightPage } from '../../domains/money/DividendRightPage';

/** The payments at the shop's counter that pay dividends to the merchant. */
export const BuzDividendRight = () => (
  <DividendRightPage of="merchant" load={apiService.getBuzDividendRightDetail} searchPlaceholder="搜索订单号" />
);
