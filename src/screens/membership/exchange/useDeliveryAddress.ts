import { useState } from 'react';

import type { ShippingAddress } from '../../../api/account/addresses';
import { apiService } from '../../../api/ApiService';
import { readFlag, readRows } from '../../../api/core/fields';
import { useChooserScreen } from '../../../hooks/useChooserScreen';
import { useScreenData } from '../../../hooks/useScreenData';

export interface DeliveryAddress {
  address?: ShippingAddress;
  /** The address book is on its way, and may hold one. */
  loading: boolean;
  failure?: string;
  reload: () => Promise<void>;
  choose: () => void;
}

/** Where a good goes: the usual address, until people pick another one. Goods that aren't sent ask for none. */
export function useDeliveryAddress(needed: boolean): DeliveryAddress {
  const [picked, setPicked] = useState<ShippingAddress>();
  const choose = useChooserScreen('Address', setPicked);
  const book = useScreenData(needed || undefined, () => apiService.getAddresses(), { whenEmpty: [], whenRefused: [] });

  const rows = readRows(book.data);
  const usual = rows.find(({ is_default }) => readFlag(is_default)) ?? rows[0];
  // It may have been corrected in the book since.
  const address = rows.find(({ id }) => id === picked?.id) ?? picked ?? usual;
  return {
    address,
    loading: !address && book.isLoading,
    failure: address ? undefined : book.failure,
    reload: book.reload,
    choose,
  };
}
