/*
 * Takes a withdrawal to the server in two steps. The submit button checks the card and the amount
 * and keeps them as `submitted`, which opens the password prompt; the password then sends exactly
 * that pair. `role` selects the texts, the routes and the data to load. Both steps go through the
 * same `run`, and `busy` locks the form meanwhile. The ref `isPromptOpen` tells the result handler
 * whether a refusal can still appear in the prompt or needs a dialog.
 */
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
import { LoadableContent } from '../../../components/page/LoadableContent';
import { ErrorCard } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../../components/page/Skeleton';
import { colors, radius, space } from '../../../components/tokens';
import { ReservedCouponsNotice } from '../../../domains/money/ReservedCouponsNotice';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useReportEarlierResults } from '../../../hooks/useReportEarlierResults';
import { useScreenData } from '../../../hooks/useScreenData';
import { presentAlert } from '../../../platform/alerts/alert';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait, showConfirm } from '../../../platform/alerts/dialogs';
import { floorToCents, formatYuan, parseAmount } from '../../../services/formats/money';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { describeCard, getMaskedCardNumber } from '../../../services/wallet/cardNumbers';
import { showEarlierWithdrawalResults, withdraw } from '../../../services/wallet/withdraw';
import { BankCardChoice } from './BankCardChoice';
import { parseRole, ROLES } from './roles';
import { UnknownRoleScreen } from './UnknownRoleScreen';
import { useOpenPaymentPasswordSetupOnce } from './useOpenPaymentPasswordSetupOnce';

/** Withdraws a consumer's coupons, a shop's money or an agent's earnings to a bank card. */
export function UnifiedWithdrawScreen() {
  const role = parseRole(useParams('UnifiedWithdraw').role);
  if (!role) return <UnknownRoleScreen />;
  // A new role means a new key, so React discards the old form together with its typed amount,
  // selected card and open submission. Otherwise they would carry over to another role's money.
  return <WithdrawForm key={role} role={role} />;
}

/**
 * The withdrawal that the user confirms with the payment password. It doesn't change, even if the page loads new data
 * meanwhile.
 */
interface SubmittedWithdrawal {
  amount: number;
  card: BankCard;
}

function WithdrawForm({ role }: { role: WithdrawRole }) {
  const { title, addCardLabel, cardsRoute } = ROLES[role];
  const navigation = useAppNavigation();
  const context = useScreenData(role, apiService.getWithdrawUnifiedContext, { whenEmpty: 'failed' });
  // With an empty list in place of an error, `cards.data` is defined and has no rows, which is the
  // condition for showing the link that leads to the bank cards.
  const cards = useScreenData(role, apiService.getWithdrawUnifiedBankCards, {
    whenEmpty: { list: [] },
    whenRefused: { list: [] },
  });
  const list = readRows(cards.data?.list);
  const [card, setCard] = useSelectedCard(list);
  const [text, setText] = useState('');
  const [submitted, setSubmitted] = useState<SubmittedWithdrawal>();
  const { busy, run } = useOneAtATime();
  useReportEarlierResults(showEarlierWithdrawalResults);
  // An open submission only holds back the automatic opening. The link inside the prompt calls
  // `openSetup` directly, so it works even then.
  const passwordSetup = useOpenPaymentPasswordSetupOnce(Boolean(submitted));
  /** Whether the password prompt is still open, so that it can show an error. */
  const isPromptOpen = useRef(false);

  const manageCards = () => navigation.navigate(cardsRoute);
  const openRecords = () => navigation.navigate('UnifiedWithdrawRecords', { role });
  // Changes the ref and the state together. A `sendWithdrawal` that is already running sees the
  // ref change at once, whereas its own copy of the submission stays the same.
  const close = () => {
    isPromptOpen.current = false;
    setSubmitted(undefined);
  };

  const handleSubmit = async (origin: DialogOrigin) => {
    if (!card) {
      // `useSelectedCard` falls back to the first card, so `card` is undefined only if the list is
      // empty. That is why the dialog offers to add a card.
      if (await showConfirm(origin, '提示', '请选择银行卡', { yes: '去添加', no: '取消' })) manageCards();
      return;
    }
    const amount = parseAmount(text);
    // The limit is rounded down to cents just as `AvailableBalance` does it, so it matches the sum
    // on the screen. A missing balance counts as 0, which refuses an amount of 0.01 or more.
    if (amount < 0.01 || amount > floorToCents(readNumber(context.data?.availableAmount) ?? 0)) {
      return presentAlert('提示', '金额无效或超过可提现余额');
    }
    // Must go along with `submitted`: without it, a refusal would appear in a separate dialog
    // although the prompt is open.
    isPromptOpen.current = true;
    setSubmitted({ amount, card });
  };

  /**
   * Returns the server's reason for refusing the withdrawal if the password prompt is still open to show it. In all
   * other cases, shows the result itself and returns undefined.
   */
  const sendWithdrawal = (
    { amount, card }: SubmittedWithdrawal,
    paymentPassword: string,
    origin: DialogOrigin,
  ): Promise<string | undefined> => {
    // This is a function because the answer can change while the request runs: the user may close
    // the prompt or go to another screen.
    const isStillWaiting = () => isPromptOpen.current && navigation.isFocused();
    const actionName = `提现 ${formatYuan(amount)} 到${describeCard(card.bankName, getMaskedCardNumber(card)) || '银行卡'}`;
    const application = { role, amount, bankCardId: card.id, paymentPassword };
    // The handler's own `origin` hides the outer one, so the dialogs about the result belong to
    // the origin that `withdraw` passes on.
    return withdraw(
      application,
      { actionName, isStillWanted: isStillWaiting },
      async (result, origin) => {
        // Runs for every outcome, since the balance may differ even after a refusal or an unknown
        // result. It isn't awaited, so the user sees the result without waiting for the new
        // balance.
        void context.reload();
        if (result.outcome === 'refused') {
          // The server may have refused because the card was removed on another device.
          void cards.reload();
          // Returns without calling `close`, so the prompt stays open with the same `submitted`,
          // and the user can enter another password for it.
          if (isStillWaiting()) return result.message;
          showAlert(origin, '提现未提交', result.message);
          return undefined;
        }
        // Closes the prompt before a dialog opens. Refusals have already returned above, so this
        // line is reached only if there is nothing to correct in the prompt.
        close();
        // The typed amount stays in the field here, because nobody knows yet whether the
        // withdrawal exists. The records show it.
        if (result.outcome === 'unknown') {
          showAlert(origin, '提示', result.message, [
            { text: '知道了' },
            { text: '查看提现记录', onPress: openRecords },
          ]);
        } else if (result.outcome === 'done') {
          // Clears the field only if it still holds the submitted amount. After a withdrawal of
          // 50, a field with "50" becomes empty, but "80", typed in the meantime, stays.
          setText((typed) => (parseAmount(typed) === amount ? '' : typed));
          // Waits until the user has closed the dialog; otherwise the screen would go back while
          // the message is still open.
          await showAlertAndWait(origin, result.message || '已提交', '请等待后台审核打款', [{ text: '确定' }]);
          navigation.goBack();
        }
        return undefined;
      },
      origin,
    );
  };

  const handlePassword = async (paymentPassword: string) => {
    // Carries the refusal out of the callback that `run` executes. It stays undefined if nothing
    // was submitted or if `sendWithdrawal` has shown the result itself.
    let refusal: string | undefined;
    await run(async (origin) => {
      if (submitted) refusal = await sendWithdrawal(submitted, paymentPassword, origin);
    });
    return refusal;
  };

  // The button needs a loaded wallet and card data, but not a card: with an empty list it stays
  // enabled, and `handleSubmit` offers to add one. The password prompt is outside
  // `LoadableContent`, so it doesn't depend on what that shows while the wallet reloads.
  return (
    <Screen
      background="card"
      header={<ScreenHeader transparent title={title} />}
      footer={
        context.data !== undefined && (
          <Button
            label={busy ? '提交中...' : '提交申请'}
            busy={busy}
            disabled={cards.data === undefined || parseAmount(text) <= 0}
            onPress={() => void run(handleSubmit)}
          />
        )
      }
    >
      <LoadableContent screenData={context} skeleton={<BlocksSkeleton heights={[84, 84, 84]} />}>
        {(wallet) => (
          <View style={styles.page}>
            <AvailableBalance role={role} wallet={wallet ?? {}} />
            {role === 'consumer' && <ReservedCouponsNotice onCouponsReturned={() => void context.reload()} />}
            <FormFields locked={busy}>
              <AmountField label="提现金额" placeholder="请输入金额" value={text} onChangeText={setText} />
            </FormFields>
            <View style={styles.cards}>
              <AppText kind="title">到账银行卡</AppText>
              {cards.failure && <ErrorCard message={cards.failure} onRetry={() => void cards.reload()} />}
              {cards.isLoading ? (
                <BlocksSkeleton heights={[64]} />
              ) : (
                <BankCardChoice cards={list} selectedCard={card} onSelect={setCard} />
              )}
              {cards.data !== undefined && list.length === 0 && (
                <TextLink hasArrow label={addCardLabel} onPress={manageCards} />
              )}
            </View>
            {/* Wait for the cards: their number is unknown, and they would push this text down. */}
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
      </LoadableContent>
      <PaymentPasswordPrompt
        visible={Boolean(submitted)}
        title="验证支付密码"
        purpose={submitted ? `提现到${describeCard(submitted.card.bankName, getMaskedCardNumber(submitted.card))}` : ''}
        amount={submitted?.amount}
        onFilled={handlePassword}
        onClose={close}
      >
        {passwordSetup.isMissing && <TextLink label="还未设置支付密码？去设置" onPress={passwordSetup.openSetup} />}
      </PaymentPasswordPrompt>
    </Screen>
  );
}

/**
 * Returns the selected card, and a function to select another one. At first, the default card is selected. A card stays
 * selected as long as it is in the list.
 */
function useSelectedCard(cards: BankCard[]): [BankCard | undefined, (card: BankCard) => void] {
  const [chosen, setChosen] = useState<BankCard>();
  // Compares ids, not objects, so a reloaded list keeps the selection and supplies the card's new
  // data. If card 7 was chosen and the list now holds 3 and 5, with 5 as the default, 5 is
  // selected.
  const card =
    cards.find(({ id }) => id === chosen?.id) ?? cards.find(({ isDefault }) => readFlag(isDefault)) ?? cards[0];
  // Stores the automatic choice too, so a later change of the default card doesn't move the
  // selection. Setting state while rendering makes React render again at once; the ids are then
  // equal, which ends the repetition. An empty list leaves `chosen` as it is.
  if (card && card.id !== chosen?.id) setChosen(card);
  return [card, setChosen];
}

function AvailableBalance({ role, wallet }: { role: WithdrawRole; wallet: WithdrawUnifiedContext }) {
  // May be undefined. The `&&` below then passes undefined on to `Amount` and never rounds a
  // missing number.
  const available = readNumber(wallet.availableAmount);
  // For other roles this is 0, which hides the row even if the server sends a frozen amount.
  const frozen = role === 'agent' ? (readNumber(wallet.frozenAmount) ?? 0) : 0;
  return (
    <View style={styles.available}>
      <View style={styles.sums}>
        <AppText kind="small" color="textSoft">
          {readText(wallet.walletLabel) || '提现'}
        </AppText>
        <View style={styles.sum}>
          <AppText strong>可提现</AppText>
          <Amount size="m" color="accentText" value={available && floorToCents(available)} />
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
