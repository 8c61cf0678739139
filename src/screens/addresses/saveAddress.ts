import type { ShippingAddress, ShippingAddressDraft } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import type { Matter } from '../../platform/alerts/matter';
import { formatAddressLine } from '../../services/addresses/addresses';
import type { Tell } from '../../services/settle/deed';
import { digestOf } from '../../services/settle/digestOf';
import { settle } from '../../services/settle/settle';
import { inAddressBook } from './inAddressBook';

/** What people read of an address. */
const textsOf = ({ receiver_name, mobile, ...address }: ShippingAddressDraft) =>
  [receiver_name, mobile, formatAddressLine(address)].join(' ');

/** Changes the address with this id, or adds one, once. */
export const saveAddress = <Told>(
  id: ShippingAddress['id'] | undefined,
  address: ShippingAddressDraft,
  tell: Tell<unknown, Told>,
  pressed: Matter,
): Promise<Told> =>
  settle(
    {
      kind: 'save address',
      of: id,
      content: address,
      called: `「${address.receiver_name} ${address.detail_address}」的地址`,
      clue: digestOf(textsOf(address)),
      next: id ? 'version' : 'another',
      ...inAddressBook((addresses, { clue }: { clue: string }) =>
        addresses
          .filter((each) => digestOf(textsOf(each)) === clue)
          .map((each) => each.id)
          .join(),
      ),
      send: ({ of, content }) => (of ? apiService.updateAddress(of, content) : apiService.createAddress(content)),
    },
    tell,
    pressed,
  );
