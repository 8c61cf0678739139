import { apiService } from '../../api/ApiService';
import { useScreenData } from '../../hooks/useScreenData';

/**
 * Loads the user's address book. All screens share this data. So a new address also appears on the current page if the
 * response to saving it arrives late.
 */
export const useAddresses = () =>
  useScreenData(apiService.getAddresses, { sharedKey: 'addresses', whenEmpty: [], whenRefused: [] });
