/*
 * Fills the shared `RoleProfileScreen` with the merchant's data. The account from
 * `useMerchantAccount` supplies the avatar, the name and the end of the tax-free period, and its
 * failure is shown as an error card with a retry. The menu is fixed and doesn't depend on the
 * account.
 */
import { StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { Avatar } from '../../components/lists/Avatar';
import { LoadableText } from '../../components/page/LoadableText';
import { ErrorCard } from '../../components/page/PageState';
import { colors, space } from '../../components/tokens';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { RoleProfileScreen, type RoleMenu } from '../common/RoleProfileScreen';
import { useMerchantAccount } from '../common/useMerchantAccount';
import { formatTaxFreeEnd } from './formatTaxFreeEnd';

/**
 * Each inner list is one group of entries. `opens` names the page that belongs to an entry.
 */
const MENU: RoleMenu = [
  [
    { label: '设置', icon: 'xshezhi', opens: 'Settings' },
    { label: '联系客服', icon: 'xkefu', opens: 'Service' },
  ],
  [
    { label: '钱包', icon: 'xqianbao', opens: 'BuzWallet' },
    { label: '线下订单', icon: 'xtuikuanshouhou', opens: 'ShopOfflineOrders' },
    { label: '店铺付款码', icon: 'xerweima', opens: 'ShopPaymentCode' },
  ],
  [
    { label: 'Lumora物料商城', icon: 'xshangcheng', opens: 'TerminalMall' },
    { label: 'Lumora物料商城订单', icon: 'xdaishouhuo', opens: 'TerminalOrders' },
  ],
  [
    { label: '提现账户', icon: 'bank', opens: 'BuzWithdrawAccount' },
    { label: '结算账户', icon: 'idCard', opens: 'BuzSettlementAccount' },
    { label: '申请记录资料', icon: 'xbijijilu', opens: 'ApplicationRecord' },
  ],
];

/** The profile tab of merchants. */
export function BuzProfile() {
  const navigation = useAppNavigation();
  const { data: account, isLoading, failure, isSignedOut, reload } = useMerchantAccount();
  // The order matters: being signed out comes first, so that no account data is shown then. An
  // account without a name gets "店铺名称". While loading, the name is undefined, which `LoadableText`
  // receives as missing text, and the dash is left for when loading has ended without an account.
  const name = isSignedOut ? '未登录' : account ? account.store_name || '店铺名称' : isLoading ? undefined : '—';
  // Without an account, or if `formatTaxFreeEnd` returns nothing, the card about the tax-free
  // service is left out.
  const taxFreeUntil = account && formatTaxFreeEnd(account);
  // The whole row with avatar and name is the button for this. Its label drops a name that is
  // still undefined, so a screen reader then gets just "店铺设置" without a leading comma.
  const openShop = () => navigation.navigate('ShopSettings');

  return (
    <RoleProfileScreen
      avatarAndName={
        <Touchable
          accessibilityLabel={[name, '店铺设置'].filter(Boolean).join('，')}
          style={styles.shop}
          onPress={openShop}
        >
          <Avatar square size={72} uri={account?.store_avatar} />
          <LoadableText kind="heading" color="onInk" numberOfLines={2} style={styles.words}>
            {name}
          </LoadableText>
          <Icon name="xyoujiantou" size={18} color="onInkSoft" />
        </Touchable>
      }
      accountText="商家账户"
      centerName="商家中心"
      extraInfo={failure && <ErrorCard message={failure} onRetry={() => void reload()} />}
      menu={MENU}
      signedOut={isSignedOut}
    >
      {taxFreeUntil && (
        <Card style={styles.taxFree}>
          <AppText strong>您是Lumora优质商家，将享受免税服务</AppText>
          <AppText kind="small" color="textSoft">
            在
            <AppText kind="small" strong>
              {taxFreeUntil}
            </AppText>
            之前您的订单将享受免结算手续费服务，手续费将以消费券形式返到您的账户。
          </AppText>
        </Card>
      )}
    </RoleProfileScreen>
  );
}

/**
 * `words` gives the name the width between avatar and arrow, so a long name wraps instead of
 * pushing the arrow out.
 */
const styles = StyleSheet.create({
  shop: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  words: { flex: 1 },
  taxFree: { gap: space.xs, backgroundColor: colors.ticket },
});
