import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { BankCard } from '../../../api/account/bankCards';
import type { WithdrawRole, WithdrawUnifiedContext } from '../../../api/account/withdrawals';
import { apiService } from '../../../api/ApiService';
import { readFlag, readNumber, readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { AmountField } from '../../../components/controls/AmountField';
import { Button } from '../../../components/controls/Button';
import { FormFields } from '../../../components/controls/FormFields';
import { TextLink } from '../../../components/controls/TextLink';
import { Amount } from '../../../components/figures/Amount';
import { Icon } from '../../../components/icons/Icon';
import { PaymentPasswordPrompt } from '../../../components/layers/PaymentPasswordPrompt';
import { LoadedContent } from '../../../components/page/LoadedContent';
import { ErrorCard } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../../components/page/Skeleton';
import { colors, radius, space } from '../../../components/tokens';
import { HeldCoupons } from '../../../domains/money/HeldCoupons';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useReportEarlierResults } from '../../../hooks/useReportEarlierResults';
import { useScreenData } from '../../../hooks/useScreenData';
import { presentAlert } from '../../../platform/alerts/alert';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait, showConfirm } from '../../../platform/alerts/dialogs';
import { formatYuan, readAmount, wholeCents } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { cardWords, maskedNumberOf } from '../../../services/wallet/cardNumbers';
import { tellEarlierWithdrawals, withdraw } from '../../../services/wallet/withdraw';
import { CardChoice } from './CardChoice';
import { readRole, ROLES } from './roles';
import { UnknownRole } from './UnknownRole';
import { usePaymentPasswordSetUp } from './usePaymentPasswordSetUp';

/** Sends a consumer's coupons, a shop's money or an agent's earnings to a bank card. */
export function UnifiedWithdrawScreen() {
  const role = readRole(useParams('UnifiedWithdraw').role);
  if (!role) return <UnknownRole />;
  return <Withdrawal key={role} role={role} />;
}

/** What the password releases: it stays as it was submitted, whatever the page learns meanwhile. */
interface Submitted {
  amount: number;
  card: BankCard;
}

function Withdrawal({ role }: { role: WithdrawRole }) {
  const { title, addCard, cards: cardsRoute } = ROLES[role];
  const navigation = useAppNavigation();
  const context = useScreenData(role, apiService.getWithdrawUnifiedContext, { whenEmpty: 'failed' });
  const cards = useScreenData(role, apiService.getWithdrawUnifiedBankCards, {
    whenEmpty: { list: [] },
    whenRefused: { list: [] },
  });
  const list = readRows(cards.data?.list);
  const [card, setCard] = useChosenCard(list);
  const [text, setText] = useState('');
  const [submitted, setSubmitted] = useState<Submitted>();
  const { busy, run } = useOneAtATime();
  useReportEarlierResults(tellEarlierWithdrawals);
  const password = usePaymentPasswordSetUp(Boolean(submitted));
  /** Whether somebody still waits at the keys for what becomes of it. */
  const sheetIsOpen = useRef(false);

  const manageCards = () => navigation.navigate(cardsRoute);
  const openRecords = () => navigation.navigate('UnifiedWithdrawRecords', { role });
  const close = () => {
    sheetIsOpen.current = false;
    setSubmitted(undefined);
  };

  const handleSubmit = async (origin: DialogOrigin) => {
    if (!card) {
      if (await showConfirm(origin, '提示', '请选择银行卡', { yes: '去添加', no: '取消' })) manageCards();
      return;
    }
    const amount = readAmount(text);
    if (amount < 0.01 || amount > wholeCents(readNumber(context.data?.availableAmount) ?? 0)) {
      return presentAlert('提示', '金额无效或超过可提现余额');
    }
    sheetIsOpen.current = true;
    setSubmitted({ amount, card });
  };

  /** Yields why it was refused, for whoever still waits at the keys. */
  const apply = (
    { amount, card }: Submitted,
    paymentPassword: string,
    origin: DialogOrigin,
  ): Promise<string | undefined> => {
    const isHere = () => sheetIsOpen.current && navigation.isFocused();
    const called = `提现 ${formatYuan(amount)} 到${cardWords(card.bankName, maskedNumberOf(card)) || '银行卡'}`;
    const application = { role, amount, bankCardId: card.id, paymentPassword };
    return withdraw(
      application,
      { called, isStillWanted: isHere },
      async (result, origin) => {
        void context.reload();
        if (result.outcome === 'refused') {
          // The card may have been taken away elsewhere.
          void cards.reload();
          if (isHere()) return result.message;
          showAlert(origin, '提现未提交', result.message);
          return undefined;
        }
        close();
        if (result.outcome === 'unknown') {
          showAlert(origin, '提示', result.message, [
            { text: '知道了' },
            { text: '查看提现记录', onPress: openRecords },
          ]);
        } else if (result.outcome === 'done') {
          setText((typed) => (readAmount(typed) === amount ? '' : typed));
          await showAlertAndWait(origin, result.message || '已提交', '请等待后台审核打款', [{ text: '确定' }]);
          navigation.goBack();
        }
        return undefined;
      },
      origin,
    );
  };

  const handlePassword = async (paymentPassword: string) => {
    let refusal: string | undefined;
    await run(async (origin) => {
      if (submitted) refusal = await apply(submitted, paymentPassword, origin);
    });
    return refusal;
  };

  return (
    <Screen
      background="card"
      header={<ScreenHeader transparent title={title} />}
      footer={
        context.data !== undefined && (
          <Button
            label={busy ? '提交中...' : '提交申请'}
            busy={busy}
            disabled={cards.data === undefined || readAmount(text) <= 0}
            onPress={() => void run(handleSubmit)}
          />
        )
      }
    >
      <LoadedContent screenData={context} skeleton={<BlocksSkeleton heights={[84, 84, 84]} />}>
        {(wallet) => (
          <View style={styles.page}>
            <Available role={role} wallet={wallet ?? {}} />
            {role === 'consumer' && <HeldCoupons onReturned={() => void context.reload()} />}
            <FormFields locked={busy}>
              <AmountField label="提现金额" placeholder="请输入金额" value={text} onChangeText={setText} />
            </FormFields>
            <View style={styles.cards}>
              <AppText kind="title">到账银行卡</AppText>
              {cards.failure && <ErrorCard message={cards.failure} onRetry={() => void cards.reload()} />}
              {cards.isLoading ? (
                <BlocksSkeleton heights={[64]} />
              ) : (
                <CardChoice cards={list} chosen={card} onChoose={setCard} />
              )}
              {cards.data !== undefined && list.length === 0 && (
                <TextLink hasArrow label={addCard} onPress={manageCards} />
              )}
            </View>
            {/* Nobody knows how many cards will come above it. */}
            {!cards.isLoading && (
              <>
                <AppText kind="small" color="textSoft">
                  提交时将弹出窗口，请输入 6 位数字支付密码以完成提现申请。
                </AppText>
                <Button kind="outline" size="medium" label="查看提现记录" onPress={openRecords} />
              </>
            )}
          </View>
        )}
      </LoadedContent>
      <PaymentPasswordPrompt
        visible={Boolean(submitted)}
        title="验证支付密码"
        purpose={submitted ? `提现到${cardWords(submitted.card.bankName, maskedNumberOf(submitted.card))}` : ''}
        amount={submitted?.amount}
        onFilled={handlePassword}
        onClose={close}
      >
        {password.missing && <TextLink label="还未设置支付密码？去设置" onPress={password.setUp} />}
      </PaymentPasswordPrompt>
    </Screen>
  );
}

/** The default card, until another one is chosen; the choice holds as long as that card is there. */
function useChosenCard(cards: BankCard[]): [BankCard | undefined, (card: BankCard) => void] {
  const [chosen, setChosen] = useState<BankCard>();
  const card =
    cards.find(({ id }) => id === chosen?.id) ?? cards.find(({ isDefault }) => readFlag(isDefault)) ?? cards[0];
  if (card && card.id !== chosen?.id) setChosen(card);
  return [card, setChosen];
}

function Available({ role, wallet }: { role: WithdrawRole; wallet: WithdrawUnifiedContext }) {
  const available = readNumber(wallet.availableAmount);
  const frozen = role === 'agent' ? (readNumber(wallet.frozenAmount) ?? 0) : 0;
  return (
    <View style={styles.available}>
      <View style={styles.sums}>
        <AppText kind="small" color="textSoft">
          {readText(wallet.walletLabel) || '提现'}
        </AppText>
        <View style={styles.sum}>
          <AppText strong>可提现</AppText>
          <Amount size="m" color="accentText" value={available && wholeCents(available)} />
        </View>
        {frozen > 0 && (
          <View style={styles.sum}>
            <AppText kind="small" color="textSoft">
              已冻结的统计
            </AppText>
            <Amount size="xs" value={frozen} />
          </View>
        )}
      </View>
      <Icon name="xxiaofeiquan" size={40} color="gold" strokeWidth={1.25} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.xxl },
  available: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: space.l,
    paddingHorizontal: space.xl,
    borderRadius: radius.l,
    backgroundColor: colors.ticket,
  },
  sums: { flex: 1, gap: space.xxs },
  sum: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.s },
  cards: { gap: space.m },
});
