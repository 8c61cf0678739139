import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { apiService } from '../../../api/ApiService';
import { meansEmptyList, omitInvalidData, type Rows } from '../../../api/core/ApiResult';
import { useScreenData } from '../../../hooks/useScreenData';

/**
 * Loads all payments at shops' counters. The server can't return a single order, so the list and the order's own page
 * share this data.
 */
export const useOfflineOrders = () =>
  useScreenData<Rows<OfflineOrder>>(async () => omitInvalidData(await apiService.getMyOfflineOrders()), {
    sharedKey: 'offline orders',
    whenEmpty: 'failed',
    whenRefused: { list: [] },
    isNoneYet: meansEmptyList,
  });
