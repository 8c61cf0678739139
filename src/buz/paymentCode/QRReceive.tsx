/*
 * Lets the merchant type or pick an amount and then hands it on in one of two ways. If the page
 * was opened from the payment code page, the amount goes back there as a route parameter and that
 * page shows the code. Otherwise the page stays open and shows a placeholder. The amount is kept
 * as text, and an empty text is a valid choice: the customer then enters the amount.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { AmountField } from '../../components/controls/AmountField';
import { Button, ButtonRow } from '../../components/controls/Button';
import { Amount } from '../../components/figures/Amount';
import { Icon } from '../../components/icons/Icon';
import { BulletList } from '../../components/lists/BulletList';
import { DetailRow } from '../../components/lists/DetailRow';
import { Section } from '../../components/lists/ListRow';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, radius, space } from '../../components/tokens';
import { presentAlert } from '../../platform/alerts/alert';
import { formatYuan, parseAmount } from '../../services/formats/money';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { QUICK_AMOUNTS, QuickValueButtons } from '../common/QuickValueButtons';

const TIPS = ['可设置金额生成固定金额收款码', '可不设置金额生成自定义金额收款码', '让利百分比由店铺设定，无需在此修改'];

/** Lets the merchant set the amount that the payment code contains. */
export function QRReceive() {
  const navigation = useAppNavigation();
  // Compared strictly with true, so a missing parameter means that the page was opened on its own.
  const returnsToPaymentCode = useParams('QRReceive').fromShopPaymentCode === true;
  // The text field and the quick amounts write to this same state, so the latest input wins and a
  // typed amount can also mark a matching button as selected.
  const [amount, setAmount] = useState('');
  // Stays true while the amount is edited, so the placeholder follows the input until the merchant
  // clears the page.
  const [hasCode, setHasCode] = useState(false);

  // Resets both states. With the amount alone, the placeholder would stay and switch to a code
  // without a fixed amount.
  const clear = () => {
    setAmount('');
    setHasCode(false);
  };
  const makeCode = () => {
    // An empty amount skips this check because it is allowed, whereas a typed zero is refused. The
    // check comes first, so it covers both ways of handing on the amount.
    if (amount && parseAmount(amount) < 0.01) return presentAlert('提示', '金额不能低于 0.01 元');
    // Return the amount even if it is empty, because it replaces an earlier amount in the code.
    if (returnsToPaymentCode) return navigation.popTo('ShopPaymentCode', { qrAmount: amount || undefined });
    // Reached only if the page was opened on its own. It also changes the button's label to offer
    // a new code.
    setHasCode(true);
    return presentAlert('提示', '生成二维码收款功能待实现');
  };

  // The details are tied to the amount and the placeholder to the button, so either can appear
  // without the other.
  return (
    <Screen
      header={<ScreenHeader title="二维码收款" />}
      footer={
        <ButtonRow>
          <Button label="清空" kind="outline" onPress={clear} />
          <Button label={hasCode ? '重新生成' : '生成收款码'} onPress={makeCode} />
        </ButtonRow>
      }
    >
      <Card>
        <AmountField
          autoFocus
          label="收款金额（选填）"
          placeholder="请输入收款金额（可不填）"
          hint="不填写金额则生成可自定义金额的收款码"
          maxLength={10}
          value={amount}
          onChangeText={setAmount}
        />
      </Card>
      <QuickValueButtons title="快捷金额" unit="¥" values={QUICK_AMOUNTS} selectedValue={amount} onSelect={setAmount} />
      {amount !== '' && (
        <Section>
          <DetailRow label="收款金额" value={<Amount value={parseAmount(amount)} />} />
          <DetailRow label="收款类型" value={`固定金额 ${formatYuan(parseAmount(amount))}`} />
        </Section>
      )}
      {hasCode && <CodePlaceholder amount={amount} />}
      <View style={styles.tips}>
        <BulletList lines={TIPS} />
      </View>
    </Screen>
  );
}

/**
 * A placeholder, since this page can't create a payment code yet. Not shown if the page was opened from the payment
 * code page, which shows the code itself.
 */
const CodePlaceholder = ({ amount }: { amount: string }) => (
  <Card style={styles.place}>
    <Icon name="xerweima" size={96} color="idle" />
    <AppText color="textSoft">二维码显示区域</AppText>
    <AppText strong>{amount ? `固定金额: ${formatYuan(parseAmount(amount))}` : '自定义金额'}</AppText>
    <View style={styles.buttons}>
      <Button disabled kind="outline" size="medium" label="保存图片" />
      <Button disabled kind="outline" size="medium" label="分享" />
    </View>
  </Card>
);

/**
 * The tips and the placeholder take all distances from the shared spacing tokens.
 */
const styles = StyleSheet.create({
  tips: {
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.warningSoft,
  },
  place: { alignItems: 'center', gap: space.s },
  buttons: { flexDirection: 'row', gap: space.s, marginTop: space.s },
});
