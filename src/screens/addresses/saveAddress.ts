import type { ShippingAddress, ShippingAddressDraft } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import { readFlag, readNumber } from '../../api/core/fields';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { formatAddressLine } from '../../services/addresses/addresses';
import { digestOf } from '../../services/exactlyOnce/digestOf';
import type { ShowResult } from '../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';
import { createAddressActionOptions, type LoadAddresses } from './addressBookCheck';

/** Returns the text that the user sees of an address. */
const getAddressText = ({ receiver_name, mobile, ...address }: Omit<ShippingAddress, 'id'>) =>
  [receiver_name, mobile, formatAddressLine(address)].join(' ');

/** Returns the data by which the saved address is recognized in the address book. */
const toLookupData = (address: ShippingAddressDraft) => ({
  textDigest: digestOf(getAddressText(address)),
  is_default: address.is_default,
  latitude: address.latitude,
  longitude: address.longitude,
});

type LookupData = ReturnType<typeof toLookupData>;

/**
 * Ignores differences of less than a metre, because the server may round coordinates. A missing coordinate may be null
 * or 0.
 */
const isSameCoordinate = (one: unknown, other: unknown) =>
  Math.abs((readNumber(one) ?? 0) - (readNumber(other) ?? 0)) < 0.00001;

const hasSameDefaultAndPosition = (stored: ShippingAddress, sent: LookupData) =>
  readFlag(stored.is_default) === readFlag(sent.is_default) &&
  isSameCoordinate(stored.latitude, sent.latitude) &&
  isSameCoordinate(stored.longitude, sent.longitude);

/**
 * Returns `true` if the changed address now has all the values that were sent. Otherwise returns the ids of the
 * addresses with the same text: a new id shows that the text was saved, even if the server ignores another field.
 */
const addressBookCheck = createAddressActionOptions(
  (addresses, { target, lookupData }: { target?: ShippingAddress['id']; lookupData: LookupData }) => {
    const withSameText = addresses.filter((each) => digestOf(getAddressText(each)) === lookupData.textDigest);
    const isSaved = withSameText.some((each) => each.id === target && hasSameDefaultAndPosition(each, lookupData));
    return isSaved || withSameText.map(({ id }) => id).join();
  },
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
  const lookupData = toLookupData(address);
  return sendExactlyOnce(
    {
      kind: 'save address',
      target: id,
      content: address,
      actionName: `「${address.receiver_name} ${address.detail_address}」的地址`,
      lookupData,
      followUp: id ? 'version' : 'another',
      ...addressBookCheck,
      prefetchedServerState:
        loadAddresses && (() => addressBookCheck.loadServerState({ target: id, lookupData }, loadAddresses)),
      send: ({ target, content }) =>
        target ? apiService.updateAddress(target, content) : apiService.createAddress(content),
    },
    showResult,
    origin,
  );
};
