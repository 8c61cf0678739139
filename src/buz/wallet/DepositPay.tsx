/*
 * Shows the deposit a shop owes for its category, what it has paid, and a button to the payment
 * methods while the paid sum falls short. Loading takes two requests in a fixed order, because the
 * merchant account holds the category id that the second one needs. The result is one record, from
 * which the page picks either the sums or a hint to choose a category first.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import { readNumber, readText } from '../../api/core/fields';
import { getShopCategoryDeposit } from '../../api/mall/categories';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Button } from '../../components/controls/Button';
import { Amount } from '../../components/figures/Amount';
import { DetailRow } from '../../components/lists/DetailRow';
import { ListRow, Section } from '../../components/lists/ListRow';
import { LoadableContent } from '../../components/page/LoadableContent';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import { space } from '../../components/tokens';
import { useScreenData } from '../../hooks/useScreenData';
import { presentAlert } from '../../platform/alerts/alert';

interface Deposit {
  /** Empty if the shop hasn't chosen a category. */
  category: string;
  /**
   * Kept apart from the name, because a chosen category can come back without one.
   */
  hasCategory: boolean;
  /** In yuan. Null if the server doesn't send a number. */
  due: number | null;
  /**
   * In yuan. Null if the value can't be read as a number; a missing value counts as 0.
   */
  paid: number | null;
}

const useDeposit = () =>
  useScreenData<Deposit>(
    async () => {
      const { data: account, ...shop } = await apiService.getMerchantAccount();
      // A successful answer without an account is turned into a failure too. The server's own
      // message goes before the general one.
      if (!shop.success || !account) return { ...shop, success: false, message: shop.message || '获取店铺信息失败' };
      // The fallback to 0 comes before the reading, so a missing amount means nothing paid, while
      // an unreadable one stays null and isn't mistaken for 0.
      const paid = readNumber(account.deposit_amount ?? 0);
      const categoryId = account.store_category_id;
      // Without a category there is nothing to ask the second request for. The page then shows the
      // hint instead of these sums.
      if (!categoryId) return { success: true, data: { category: '', hasCategory: false, due: 0, paid } };
      const { data, ...response } = await getShopCategoryDeposit(categoryId);
      if (!response.success) return response;
      const due = readNumber(data?.deposit_amount ?? 0);
      return { success: true, data: { category: readText(data?.cate_name), hasCategory: true, due, paid } };
    },
    { whenEmpty: 'failed' },
  );

/** The deposit that the shop has to pay for its category, and how much it has paid so far. */
export function DepositPay() {
  const deposit = useDeposit();
  // Nothing here sets it back to false. The methods still disappear once a reload shows that the
  // deposit is paid, since they also depend on isDepositDue.
  const [isPaying, setIsPaying] = useState(false);
  return (
    <Screen header={<ScreenHeader title="缴纳保证金" />}>
      <LoadableContent screenData={deposit} skeleton={<BlocksSkeleton heights={[210, 52]} />}>
        {({ hasCategory, ...sums }) =>
          hasCategory ? (
            <>
              <DepositAmounts {...sums} />
              {isDepositDue(sums) && <Button label="去缴纳" onPress={() => setIsPaying(true)} />}
              {isDepositDue(sums) && isPaying && <DepositPaymentMethods />}
            </>
          ) : (
            <Card>
              <AppText>您尚未设置店铺主营分类，请先在店铺设置中选择主营分类后再查看应缴保证金。</AppText>
            </Card>
          )
        }
      </LoadableContent>
    </Screen>
  );
}

type SumsProps = Omit<Deposit, 'hasCategory'>;

/**
 * With 500 due, 200 paid gives true and 500 paid gives false. A due sum of 0 gives false, and so
 * does a null on either side, so nobody is asked to pay on the basis of an unknown amount.
 */
const isDepositDue = ({ due, paid }: SumsProps) => due !== null && paid !== null && due > 0 && paid < due;

/**
 * A paid sum of 0 or less reads '未缴纳', while null goes on to Amount, so that an unknown sum isn't
 * presented as unpaid. The row for a fully paid deposit needs a due sum above 0; a category
 * without a deposit therefore shows neither that row nor the pay button.
 */
const DepositAmounts = ({ category, due, paid }: SumsProps) => (
  <Section>
    <View style={styles.due}>
      <AppText color="textSoft">应缴保证金（元）</AppText>
      <Amount size="l" maxDigits={6} color="accentText" value={due} />
    </View>
    {category !== '' && <DetailRow label="主营分类" value={category} />}
    <DetailRow label="已缴金额（元）" value={paid !== null && paid <= 0 ? '未缴纳' : <Amount value={paid} />} />
    {due !== null && paid !== null && due > 0 && paid >= due && (
      <ListRow icon="xchenggong" iconColor="success" label="您已缴足该分类保证金" />
    )}
  </Section>
);

const DepositPaymentMethods = () => (
  <Section title="选择支付方式">
    <ListRow
      icon="xweixin"
      iconColor="wechat"
      label="微信"
      onPress={() => presentAlert('微信支付', '微信支付功能即将上线', [{ text: '确定' }])}
    />
    <ListRow
      icon="alipay"
      iconColor="alipay"
      label="支付宝"
      onPress={() => presentAlert('支付宝', '支付宝支付功能即将上线', [{ text: '确定' }])}
    />
  </Section>
);

const styles = StyleSheet.create({ due: { gap: space.xs, padding: space.l } });
