import type { ShippingAddress, ShippingAddressDraft } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import type { Matter } from '../../platform/alerts/matter';
import { formatAddressLine } from '../../services/addresses/addresses';
import type { Tell } from '../../services/settle/deed';
import { digestOf } from '../../services/settle/digestOf';
import { settle } from '../../services/settle/settle';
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
  tell: Tell<unknown, Told>,
  pressed: Matter,
  book?: ReadBook,
): Promise<Told> => {
  const clue = digestOf(textsOf(address));
  return settle(
    {
      kind: 'save address',
      of: id,
      content: address,
      called: `「${address.receiver_name} ${address.detail_address}」的地址`,
      clue,
      next: id ? 'version' : 'another',
      ...inBook,
      seen: book && (() => inBook.trace({ clue }, book)),
      send: ({ of, content }) => (of ? apiService.updateAddress(of, content) : apiService.createAddress(content)),
    },
    tell,
    pressed,
  );
};
