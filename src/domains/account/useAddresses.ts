import { apiService } from '../../api/ApiService';
import { useScreenData } from '../../hooks/useScreenData';

/**
 * Loads the user's address book. All screens share this data, so an address that is saved late appears on the current
 * page, too.
 */
export const useAddresses = () =>
  useScreenData(apiService.getAddresses, { sharedKey: 'addresses', whenEmpty: [], whenRefused: [] });
