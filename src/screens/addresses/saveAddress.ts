import type { ShippingAddress, ShippingAddressDraft } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { formatAddressLine } from '../../services/addresses/addresses';
import { digestOf } from '../../services/exactlyOnce/digestOf';
import type { ShowResult } from '../../services/exactlyOnce/exactlyOnceAction';
import { sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';
import { inAddressBook, type ReadBook } from './inAddressBook';

/** What people read of an address. */
const textsOf = ({ receiver_name, mobile, ...address }: Omit<ShippingAddress, 'id'>) =>
  [receiver_name, mobile, formatAddressLine(address)].join(' ');

const inBook = inAddressBook((addresses, { clue }: { clue: string }) =>
  addresses
    .filter((each) => digestOf(textsOf(each)) === clue)
    .map((each) => each.id)
    .join(),
);

/** Changes the address with this id, or adds one, once. `book` gives the addresses that the form has just read. */
export const saveAddress = <Told>(
  id: ShippingAddress['id'] | undefined,
  address: ShippingAddressDraft,
  showResult: ShowResult<unknown, Told>,
  origin: DialogOrigin,
  book?: ReadBook,
): Promise<Told> => {
  const clue = digestOf(textsOf(address));
  return sendExactlyOnce(
    {
      kind: 'save address',
      of: id,
      content: address,
      called: `「${address.receiver_name} ${address.detail_address}」的地址`,
      clue,
      followUp: id ? 'version' : 'another',
      ...inBook,
      prefetchedServerState: book && (() => inBook.loadServerState({ clue }, book)),
      send: ({ of, content }) => (of ? apiService.updateAddress(of, content) : apiService.createAddress(content)),
    },
    showResult,
    origin,
  );
};
