import { apiService } from '../../api/ApiService';
import { useScreenData } from '../../hooks/useScreenData';

/** The user's address book. One that is saved after its form was left shows on whichever page they are by then. */
export const useAddresses = () =>
  useScreenData(apiService.getAddresses, { sharedKey: 'addresses', whenEmpty: [], whenRefused: [] });
