import { StyleSheet, View } from 'react-native';

import type { ShippingAddress } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import { readFlag, readRows } from '../../api/core/fields';
import { IconButton } from '../../components/controls/IconButton';
import { Loaded } from '../../components/page/Loaded';
import { Empty } from '../../components/page/PageState';
import { PaleCards } from '../../components/page/Pale';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { space } from '../../components/tokens';
import { useAddresses } from '../../domains/account/useAddresses';
import { useAnswer } from '../../hooks/useChoice';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { ask, tellAndWait } from '../../platform/alerts/ask';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { settle } from '../../services/settle/settle';
import { tellUndone } from '../../services/settle/tellUndone';
import { AddAddressButton } from './AddAddressButton';
import { AddressCard } from './AddressCard';
import { inAddressBook } from './inAddressBook';

/** There is one for all. */
const DEFAULT = 'default';

const calledBy = ({ receiver_name, detail_address }: ShippingAddress) => `「${receiver_name} ${detail_address}」的地址`;

/** The user's address book. Opened by a screen that needs a receiver, it lets them choose one. */
export function Address() {
  const navigation = useAppNavigation();
  const addresses = useAddresses();
  const { isBusy, run } = useOneAtATime();
  const { isAsked, busy: answering, answer } = useAnswer('Address');
  const openForm = (address?: ShippingAddress) => navigation.navigate('AddAddress', address && { address });

  const handleDelete = (address: ShippingAddress) =>
    run(address.id, async (pressed) => {
      if (!(await ask(pressed, '确认删除', '确定要删除这个地址吗？', { yes: '删除', no: '取消', danger: true })))
        return;
      await settle(
        {
          kind: 'delete address',
          of: address.id,
          called: calledBy(address),
          ...inAddressBook((list, { of }: { of: number }) => !list.some((address) => address.id === of)),
          send: ({ of }) => apiService.deleteAddress(of),
        },
        async (deleted, matter) => {
          if (tellUndone(deleted, matter, '删除失败')) return;
          addresses.change((list) => readRows(list).filter(({ id }) => id !== address.id));
          void addresses.reload();
          await tellAndWait(matter, '提示', '删除成功');
        },
        pressed,
      );
    });

  const handleSetDefault = (address: ShippingAddress) =>
    run(DEFAULT, async (pressed) => {
      const isDefault = (list: ShippingAddress[], { of }: { of: number }) =>
        readFlag(list.find((address) => address.id === of)?.is_default);
      await settle(
        {
          kind: 'default address',
          of: address.id,
          called: calledBy(address),
          ...inAddressBook(isDefault),
          send: ({ of }) => apiService.setDefaultAddress(of),
        },
        async (set, matter) => {
          if (tellUndone(set, matter, '设置失败')) return;
          addresses.change((list) =>
            readRows(list).map((each) => ({ ...each, is_default: each.id === address.id ? 1 : 0 })),
          );
          void addresses.reload();
          await tellAndWait(matter, '提示', '设置默认地址成功');
        },
        pressed,
      );
    });

  return (
    <Screen
      header={
        <ScreenHeader
          title={isAsked ? '选择收货地址' : '收货地址'}
          right={<IconButton name="plus" size={26} label="添加地址" onPress={() => openForm()} />}
        />
      }
    >
      <Loaded of={addresses} pale={<PaleCards />}>
        {(data) => {
          const list = readRows(data);
          if (list.length === 0) {
            const add = { label: '添加地址', onPress: () => openForm() };
            return <Empty title="暂无收货地址" hint="添加收货地址以便快速下单" action={add} />;
          }
          return (
            <View style={styles.list}>
              {list.map((address) => (
                <AddressCard
                  key={address.id}
                  address={address}
                  busy={answering || isBusy(address.id)}
                  settingDefault={isBusy(DEFAULT)}
                  onUse={isAsked ? () => void answer(address) : undefined}
                  onEdit={() => openForm(address)}
                  onSetDefault={() => void handleSetDefault(address)}
                  onDelete={() => void handleDelete(address)}
                />
              ))}
              <AddAddressButton onPress={() => openForm()} />
            </View>
          );
        }}
      </Loaded>
    </Screen>
  );
}

const styles = StyleSheet.create({ list: { gap: space.m } });
