import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Ornament } from '../../components/base/Ornament';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import type { GlyphName } from '../../components/icons/glyphs';
import { Avatar } from '../../components/lists/Avatar';
import { Row, Section } from '../../components/lists/Row';
import { FailedCard, SignedOut } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { colors, space } from '../../components/tokens';
import { ask } from '../../platform/alerts/ask';
import type { RouteName } from '../../services/navigation/routes';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useMerchantAccount } from '../common/useMerchantAccount';
import { taxFreeEnd } from './taxFreeEnd';

/** What belongs together stands in one card. */
const MENU: { label: string; icon: GlyphName; opens: RouteName }[][] = [
  [{ label: '设置', icon: 'xshezhi', opens: 'Settings' }],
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

/** The merchant's own corner: the shop, its money and papers, and the way back to the personal side. */
export function BuzProfile() {
  const { top } = useSafeAreaInsets();
  const navigation = useAppNavigation();
  const { data: account, failure, signedOut, reload } = useMerchantAccount();
  const name = account ? account.store_name || '店铺名称' : '—';
  const taxFreeUntil = account && taxFreeEnd(account);
  const openShop = () => navigation.navigate('ShopSettings');

  const switchToPersonal = async () => {
    if (await ask('切换到个人账户', '当前为商家中心，确定要切换到个人账户吗？', { no: '取消' })) {
      navigation.popTo('MainTabs', { screen: 'Profile' });
    }
  };

  return (
    <Screen>
      <View style={[styles.head, { paddingTop: top }]}>
        <Ornament size={260} beyond={{ right: 70, top: 30 }} color="ember" strength={0.14} />
        <AppText kind="title" color="onInk" center accessibilityRole="header" style={styles.title}>
          我的
        </AppText>
        <Touchable accessibilityLabel={`${name}，店铺设置`} style={styles.shop} onPress={openShop}>
          <Avatar square size={72} uri={account?.store_avatar} />
          <AppText kind="heading" color="onInk" numberOfLines={2} style={styles.words}>
            {name}
          </AppText>
        </Touchable>
        <View style={styles.account}>
          <AppText color="onInkSoft" style={styles.words}>
            商家账户
          </AppText>
          <Button size="small" kind="outline" label="切换个人账户" onPress={() => void switchToPersonal()} />
        </View>
      </View>

      {failure && <FailedCard message={failure} onRetry={() => void reload()} />}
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
      {signedOut ? (
        <SignedOut />
      ) : (
        MENU.map((rows) => (
          <Section key={rows[0]!.label}>
            {rows.map(({ label, icon, opens }) => (
              <Row key={label} icon={icon} label={label} onPress={() => navigation.navigate(opens)} />
            ))}
          </Section>
        ))
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  // Up to the edges of the page.
  head: {
    gap: space.l,
    overflow: 'hidden',
    margin: -space.l,
    marginBottom: 0,
    paddingHorizontal: space.xl,
    paddingBottom: space.xl,
    backgroundColor: colors.ink,
  },
  title: { lineHeight: 48 },
  shop: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  words: { flex: 1 },
  account: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  taxFree: { gap: space.xs, backgroundColor: colors.ticket },
});
