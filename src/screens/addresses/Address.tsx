/*
 * Loads the user's addresses and shows them as cards, or an empty state if there are none.
 * Deleting an address and making one the default take the same path: `run` marks a key as busy,
 * `sendExactlyOnce` sends the request, and its callback either shows why it failed or updates the
 * loaded list, reloads it and reports success. When another screen asked for an address, the cards
 * get `onUse`, which hands the chosen one back through `returnChoice`.
 */
import { StyleSheet, View } from 'react-native';

import type { ShippingAddress } from '../../api/account/addresses';
import { apiService } from '../../api/ApiService';
import { readFlag, readRows } from '../../api/core/fields';
import { IconButton } from '../../components/controls/IconButton';
import { LoadableContent } from '../../components/page/LoadableContent';
import { EmptyState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../components/page/Skeleton';
import { space } from '../../components/tokens';
import { useAddresses } from '../../domains/account/useAddresses';
import { useReturnChoice } from '../../hooks/useChooserScreen';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { showAlertAndWait, showConfirm } from '../../platform/alerts/dialogs';
import { sendExactlyOnce } from '../../services/exactlyOnce/sendExactlyOnce';
import { showReasonIfNotDone } from '../../services/exactlyOnce/showReasonIfNotDone';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { AddAddressButton } from './AddAddressButton';
import { createAddressActionOptions } from './addressBookCheck';
import { AddressCard } from './AddressCard';

/** All rows share this busy key, because only one address can become the default at a time. */
const DEFAULT_KEY = 'default';

/**
 * Names the address in messages about an action, by receiver and detail, because one receiver can
 * have several addresses.
 */
const describeAddress = ({ receiver_name, detail_address }: ShippingAddress) =>
  `「${receiver_name} ${detail_address}」的地址`;

/**
 * Shows the user's shipping addresses. If another screen needs an address, it opens this one to let the user choose.
 */
export function Address() {
  const navigation = useAppNavigation();
  const addresses = useAddresses();
  const { isBusy, run } = useOneAtATime();
  const { isChooser, busy: isReturning, returnChoice } = useReturnChoice('Address');
  // Without an address, the parameters are `undefined`, and the form opens for a new one.
  const openForm = (address?: ShippingAddress) => navigation.navigate('AddAddress', address && { address });

  // The busy key is the address's own id, so deleting one address leaves the delete buttons of the
  // others enabled.
  const handleDelete = (address: ShippingAddress) =>
    run(address.id, async (origin) => {
      // If the user declines, nothing has been sent yet and the list stays as it is.
      if (
        !(await showConfirm(origin, '确认删除', '确定要删除这个地址吗？', {
          yes: '删除',
          no: '取消',
          isDestructive: true,
        }))
      )
        return;
      // The function given to `createAddressActionOptions` tells from a list whether the deletion
      // has taken effect, which means that the id is gone. For target 7, a list with the ids 5 and
      // 9 gives true, one with 5 and 7 gives false.
      await sendExactlyOnce(
        {
          kind: 'delete address',
          target: address.id,
          actionName: describeAddress(address),
          ...createAddressActionOptions(
            (list, { target }: { target: number }) => !list.some((address) => address.id === target),
          ),
          send: ({ target }) => apiService.deleteAddress(target),
        },
        async (deleted, origin) => {
          // On failure, the card must stay in the list and no success message may follow.
          if (showReasonIfNotDone(deleted, origin, '删除失败')) return;
          // Removes the card at once instead of leaving it there until the reload has finished.
          // The reload isn't awaited, so it doesn't hold up the message either.
          addresses.setData((list) => readRows(list).filter(({ id }) => id !== address.id));
          void addresses.reload();
          await showAlertAndWait(origin, '提示', '删除成功');
        },
        origin,
      );
    });

  const handleSetDefault = (address: ShippingAddress) =>
    run(DEFAULT_KEY, async (origin) => {
      // The counterpart of the check for deletion: the change has taken effect once the target's
      // own row carries the flag. A target that is no longer in the list has no flag to read.
      const isDefault = (list: ShippingAddress[], { target }: { target: number }) =>
        readFlag(list.find((address) => address.id === target)?.is_default);
      await sendExactlyOnce(
        {
          kind: 'default address',
          target: address.id,
          actionName: describeAddress(address),
          ...createAddressActionOptions(isDefault),
          send: ({ target }) => apiService.setDefaultAddress(target),
        },
        async (set, origin) => {
          if (showReasonIfNotDone(set, origin, '设置失败')) return;
          // Rewrites the flag in every row, because the previous default has to lose it. With the
          // ids 3, 5 and 8 and a press on 5, the flags become 0, 1 and 0.
          addresses.setData((list) =>
            readRows(list).map((each) => ({ ...each, is_default: each.id === address.id ? 1 : 0 })),
          );
          void addresses.reload();
          await showAlertAndWait(origin, '提示', '设置默认地址成功');
        },
        origin,
      );
    });

  return (
    <Screen
      header={
        <ScreenHeader
          title={isChooser ? '选择收货地址' : '收货地址'}
          right={<IconButton name="plus" size={26} label="添加地址" onPress={() => openForm()} />}
        />
      }
    >
      <LoadableContent screenData={addresses} skeleton={<CardsSkeleton />}>
        {(data) => {
          const list = readRows(data);
          // An empty list has its own button for adding, so `AddAddressButton` appears only below
          // existing cards.
          if (list.length === 0) {
            const add = { label: '添加地址', onPress: () => openForm() };
            return <EmptyState title="暂无收货地址" hint="添加收货地址以便快速下单" action={add} />;
          }
          // Returning a choice makes all cards busy, a deletion only its own. A change of the
          // default blocks that link on every card, but not their delete buttons. `onUse` must
          // stay undefined unless the user is choosing, because its presence makes a card drop its
          // editing buttons.
          return (
            <View style={styles.list}>
              {list.map((address) => (
                <AddressCard
                  key={address.id}
                  address={address}
                  busy={isReturning || isBusy(address.id)}
                  isSettingDefault={isBusy(DEFAULT_KEY)}
                  onUse={isChooser ? () => void returnChoice(address) : undefined}
                  onEdit={() => openForm(address)}
                  onSetDefault={() => void handleSetDefault(address)}
                  onDelete={() => void handleDelete(address)}
                />
              ))}
              <AddAddressButton onPress={() => openForm()} />
            </View>
          );
        }}
      </LoadableContent>
    </Screen>
  );
}

const styles = StyleSheet.create({ list: { gap: space.m } });
