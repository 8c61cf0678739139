import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { apiService } from '../../../api/ApiService';
import { meansEmptyList, omitInvalidData, type Rows } from '../../../api/core/ApiResult';
import { useScreenData } from '../../../hooks/useScreenData';

/** All payments at counters. The platform tells of single ones only here, so the list and each order share them. */
export const useOfflineOrders = () =>
  useScreenData<Rows<OfflineOrder>>(async () => omitInvalidData(await apiService.getMyOfflineOrders()), {
    sharedKey: 'offline orders',
    whenEmpty: 'failed',
    whenRefused: { list: [] },
    isNoneYet: meansEmptyList,
  });
