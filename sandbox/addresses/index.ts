import type { ShippingAddress } from '../../src/api/account/addresses';
import type { Person } from '../core/people';
import { signedIn, type Call, type Platform } from '../core/Platform';
import { done, ok, refuse } from '../core/replies';

const FIRST_NEW_ID = 101;

/** Where people have things delivered. */
export function endpoints(platform: Platform): void {
  let lastId = FIRST_NEW_ID - 1;
  const listOf = (person: Person) => (person.addresses ??= []);
  const makeDefault = (person: Person, chosen: ShippingAddress) => {
    for (const address of listOf(person)) address.is_default = address === chosen ? 1 : 0;
  };
  const save = (person: Person, address: ShippingAddress, draft: object) => {
    Object.assign(address, draft, { id: address.id });
    if (address.is_default) makeDefault(person, address);
  };

  platform.on<'getAddresses'>(
    'GET /user/addresses',
    signedIn(({ person }) => ok(listOf(person))),
  );

  platform.on<'createAddress'>(
    'POST /user/addresses',
    signedIn(({ person, body }) => {
      const address = { ...body, id: (lastId += 1) } as ShippingAddress;
      listOf(person).push(address);
      save(person, address, {});
      return done('地址已添加', { id: address.id });
    }),
  );

  const own = (work: (person: Person, address: ShippingAddress, body: Call['body']) => string) =>
    signedIn(({ person, params, body }) => {
      const address = listOf(person).find(({ id }) => String(id) === params.id);
      return address ? done(work(person, address, body)) : refuse('地址不存在');
    });

  platform.on<'updateAddress'>(
    'PUT /user/addresses/:id',
    own((person, address, body) => {
      save(person, address, body);
      return '地址已更新';
    }),
  );
  platform.on<'deleteAddress'>(
    'DELETE /user/addresses/:id',
    own((person, address) => {
      person.addresses = listOf(person).filter((each) => each !== address);
      return '地址已删除';
    }),
  );
  platform.on<'setDefaultAddress'>(
    'PUT /user/addresses/:id/set-default',
    own((person, address) => {
      makeDefault(person, address);
      return '已设为默认地址';
    }),
  );
}
