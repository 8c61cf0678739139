/*
 * Keeps a list of shipping addresses on each user, and lists, adds, edits and deletes them.
 * Creating and updating share `save`, which passes a default address on to `makeDefault`. The
 * endpoints with an id in their path share `withOwnAddress`, which searches only the signed-in
 * user's list.
 */
import type { ShippingAddress } from '../../src/api/account/addresses';
import { requireSignIn, type LocalServer, type RoutedRequest } from '../core/LocalServer';
import { ok, okWithMessage, refuse } from '../core/replies';
import type { User } from '../core/users';

const FIRST_NEW_ID = 101;

/** Adds the endpoints for a user's shipping addresses. */
export function addEndpoints(server: LocalServer): void {
  // Shared by all users and only ever raised, so deleting an address doesn't free its id. The
  // first new one is 100 + 1 = 101.
  let lastId = FIRST_NEW_ID - 1;
  // Stores the new list on the user as well, so that a later `push` isn't lost.
  const addressesOf = (user: User) => (user.addresses ??= []);
  const makeDefault = (user: User, chosen: ShippingAddress) => {
    for (const address of addressesOf(user)) address.is_default = address === chosen ? 1 : 0;
  };
  const save = (user: User, address: ShippingAddress, draft: object) => {
    // The id comes last, so that one in the draft can't replace it.
    Object.assign(address, draft, { id: address.id });
    if (address.is_default) makeDefault(user, address);
  };

  server.addEndpoint<'getAddresses'>(
    'GET /user/addresses',
    requireSignIn(({ user }) => ok(addressesOf(user))),
  );

  server.addEndpoint<'createAddress'>(
    'POST /user/addresses',
    requireSignIn(({ user, body }) => {
      const address = { ...body, id: (lastId += 1) } as ShippingAddress;
      addressesOf(user).push(address);
      // Needs the address in the list already: `makeDefault` goes through that list to clear the
      // other defaults.
      save(user, address, {});
      return okWithMessage('地址已添加', { id: address.id });
    }),
  );

  const withOwnAddress = (change: (user: User, address: ShippingAddress, body: RoutedRequest['body']) => string) =>
    requireSignIn(({ user, params, body }) => {
      // Path parameters are text, so the id 101 is compared as '101'.
      const address = addressesOf(user).find(({ id }) => String(id) === params.id);
      return address ? okWithMessage(change(user, address, body)) : refuse('地址不存在');
    });

  server.addEndpoint<'updateAddress'>(
    'PUT /user/addresses/:id',
    withOwnAddress((user, address, body) => {
      save(user, address, body);
      return '地址已更新';
    }),
  );
  server.addEndpoint<'deleteAddress'>(
    'DELETE /user/addresses/:id',
    withOwnAddress((user, address) => {
      user.addresses = addressesOf(user).filter((each) => each !== address);
      return '地址已删除';
    }),
  );
  server.addEndpoint<'setDefaultAddress'>(
    'PUT /user/addresses/:id/set-default',
    withOwnAddress((user, address) => {
      makeDefault(user, address);
      return '已设为默认地址';
    }),
  );
}
