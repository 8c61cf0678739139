import type { ShippingAddress, ShippingAddressDraft } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { formatAddressLine } from '../../services/addresses/addresses';
import { digestOf } from '../../services/exactlyOnce/digestOf';
import type { ShowResult } from '../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';
import { createAddressActionOptions, type LoadAddresses } from './addressBookCheck';

/**
 * Returns the text that the user sees of an address. Its hash is used to find the saved address in the address book.
 */
const getAddressText = ({ receiver_name, mobile, ...address }: Omit<ShippingAddress, 'id'>) =>
  [receiver_name, mobile, formatAddressLine(address)].join(' ');

const addressBookCheck = createAddressActionOptions((addresses, { lookupData }: { lookupData: string }) =>
  addresses
    .filter((each) => digestOf(getAddressText(each)) === lookupData)
    .map((each) => each.id)
    .join(),
);

/**
 * Changes the address with this id, or adds a new one if there is no id. Never saves it twice.
 *
 * Pass `loadAddresses` if the form has already loaded the address book, to save a request.
 */
export const saveAddress = <Returned>(
  id: ShippingAddress['id'] | undefined,
  address: ShippingAddressDraft,
  showResult: ShowResult<unknown, Returned>,
  origin: DialogOrigin,
  loadAddresses?: LoadAddresses,
): Promise<Returned> => {
  const lookupData = digestOf(getAddressText(address));
  return sendExactlyOnce(
    {
      kind: 'save address',
      target: id,
      content: address,
      actionName: `「${address.receiver_name} ${address.detail_address}」的地址`,
      lookupData,
      followUp: id ? 'version' : 'another',
      ...addressBookCheck,
      prefetchedServerState: loadAddresses && (() => addressBookCheck.loadServerState({ lookupData }, loadAddresses)),
      send: ({ target, content }) =>
        target ? apiService.updateAddress(target, content) : apiService.createAddress(content),
    },
    showResult,
    origin,
  );
};
