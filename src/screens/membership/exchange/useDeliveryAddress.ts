import { useState } from 'react';

import type { ShippingAddress } from '../../../api/account/addresses';
import { apiService } from '../../../api/ApiService';
import { readFlag, readRows } from '../../../api/core/fields';
import { useChooserScreen } from '../../../hooks/useChooserScreen';
import { useScreenData } from '../../../hooks/useScreenData';

export interface DeliveryAddress {
  address?: ShippingAddress;
  /** Whether the address book is loading, and no address is known yet. */
  loading: boolean;
  failure?: string;
  reload: () => Promise<void>;
  choose: () => void;
}

/**
 * Returns the shipping address: the one that the user has chosen, or else the default one. Pass false if the product
 * isn't shipped.
 */
export function useDeliveryAddress(isNeeded: boolean): DeliveryAddress {
  const [picked, setPicked] = useState<ShippingAddress>();
  const choose = useChooserScreen('Address', setPicked);
  const addressBook = useScreenData(isNeeded || undefined, () => apiService.getAddresses(), {
    whenEmpty: [],
    whenRefused: [],
  });

  const rows = readRows(addressBook.data);
  const defaultAddress = rows.find(({ is_default }) => readFlag(is_default)) ?? rows[0];
  // Use the version in the address book: the user may have edited the address after choosing it.
  const address = rows.find(({ id }) => id === picked?.id) ?? picked ?? defaultAddress;
  return {
    address,
    loading: !address && addressBook.isLoading,
    failure: address ? undefined : addressBook.failure,
    reload: addressBook.reload,
    choose,
  };
}
