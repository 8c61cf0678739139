/*
 * Shows the address a physical product is sent to, with a link to choose or change it. All state
 * and both actions come from the delivery object of the caller, so nothing is loaded here.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { TextLink } from '../../../components/controls/TextLink';
import { ErrorCard } from '../../../components/page/PageState';
import { space } from '../../../components/tokens';
import { formatAddressLine } from '../../../services/addresses/addresses';
import type { DeliveryAddress as Delivery } from './useDeliveryAddress';

/**
 * A known address stays visible next to an error, so a failed reload doesn't hide it. The grey
 * hint needs both to be absent, and says either that loading is under way or that an address must
 * be chosen.
 */
export const DeliveryAddress = ({
  delivery: { address, loading, failure, reload, choose },
}: {
  /**
   * The type is renamed on import, because the component already uses its name.
   */
  delivery: Delivery;
}) => (
  <View style={styles.block}>
    <View style={styles.head}>
      <AppText kind="title" accessibilityRole="header">
        收货地址
      </AppText>
      <TextLink label={address ? '更换' : '去选择'} onPress={choose} />
    </View>
    {address && (
      <>
        <AppText kind="small" style={styles.receiver}>
          {[address.receiver_name, address.mobile].filter(Boolean).join(' ')}
        </AppText>
        <AppText kind="small" color="textSoft">
          {formatAddressLine(address)}
        </AppText>
      </>
    )}
    {failure && <ErrorCard message={failure} onRetry={() => void reload()} />}
    {!address && !failure && (
      <AppText kind="small" color="textSoft">
        {loading ? '加载中...' : '实物商品需先选择收货地址'}
      </AppText>
    )}
  </View>
);

const styles = StyleSheet.create({
  block: { gap: space.xs },
  head: { minHeight: 32, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  receiver: { fontVariant: ['tabular-nums'] },
});
