/*
 * Shows the settlement card, reveals its full number after the payment password, and opens the
 * sheet that changes the card. The loaded account feeds both the card and the sheet. A revealed
 * number lives in `useRevealWithPassword` and is drawn only while its masked number equals the one
 * on the page. Closing the sheet hides the number and reloads the account.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import type { SettlementAccountInfo } from '../../../api/account/settlementAccount';
import { apiService } from '../../../api/ApiService';
import { readFlag, readText } from '../../../api/core/fields';
import { Button } from '../../../components/controls/Button';
import { PaymentPasswordPrompt } from '../../../components/layers/PaymentPasswordPrompt';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../../components/page/Skeleton';
import { useRevealWithPassword } from '../../../domains/money/useRevealWithPassword';
import { useCountdown } from '../../../hooks/useCountdown';
import { useScreenData } from '../../../hooks/useScreenData';
import { presentAlert } from '../../../platform/alerts/alert';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { ChangeCardSheet } from './ChangeCardSheet';
import { SettlementCard } from './SettlementCard';

/**
 * Used both when a number is revealed and when it is drawn, so that the two values compared are
 * read in the same way.
 */
const getMaskedNumber = (info: SettlementAccountInfo) => readText(info.card_display);

/**
 * Returns the full card number, and the masked number of the same card. If the page later shows a different masked
 * number, it hides the full one.
 */
const revealNumber = async (paymentPassword: string, info: SettlementAccountInfo) => {
  const { success, message, data } = await apiService.revealBuzSettlementAccount({ paymentPassword });
  // Spaces are removed here. A failed request and a success without a number both end as an empty
  // string, which the next line turns into a refusal.
  const number = success ? readText(data?.account_number).replace(/\s/g, '') : '';
  return number ? { shown: { number, of: getMaskedNumber(info) } } : { refusal: message || '验证失败' };
};

/** The bank card to which the payment provider pays the shop's income. */
export function SettlementAccount() {
  const account = useScreenData(apiService.getBuzSettlementAccount, { whenEmpty: 'failed' });
  const card = useRevealWithPassword(revealNumber);
  // An effect event calls the latest `hide` without being a dependency, so the effect below reruns
  // only when the visibility changes.
  const hideNumber = useEffectEvent(card.hide);
  const isScreenVisible = useIsScreenVisible();
  // The work is in the cleanup: it runs when the screen stops being visible or unmounts, so a
  // revealed number doesn't stay on a screen that the user has left.
  useEffect(() => (isScreenVisible ? () => hideNumber() : undefined), [isScreenVisible]);
  // Kept here and not in the sheet, because the sheet is mounted anew with each `key` and would
  // lose a running countdown.
  const countdown = useCountdown();
  // `info` is unset until the first opening, and the sheet isn't mounted before then. It later
  // serves as the fallback when `account.data` is absent.
  const [change, setChange] = useState<{ count: number; isOpen: boolean; info?: SettlementAccountInfo }>({
    count: 0,
    isOpen: false,
  });

  const openEdit = (info: SettlementAccountInfo) => {
    if (!readFlag(info.has_application))
      return presentAlert('提示', '未找到已通过的进件记录，暂无法在此变更结算银行卡。');
    // A change needs a code sent by SMS, so without a bound phone the form could not be completed.
    if (!readText(info.phone_masked)) {
      return presentAlert('提示', '请先绑定手机号后再变更结算银行卡，以保障账号安全。');
    }
    // The new count becomes the sheet's `key`: the first opening goes from 0 to 1, the second to
    // 2, each with a fresh form.
    setChange(({ count }) => ({ count: count + 1, isOpen: true, info }));
  };
  // Keeps `count` and `info`, so the sheet stays mounted with its form and only `visible` turns
  // false.
  const close = () => {
    card.hide();
    setChange((open) => ({ ...open, isOpen: false }));
    void account.reload();
  };

  return (
    <Screen header={<ScreenHeader title="结算账户" />}>
      <LoadableContent screenData={account} skeleton={<BlocksSkeleton heights={[337, 52]} />}>
        {(info) => (
          <>
            <SettlementCard
              info={info}
              fullNumber={card.revealed?.of === getMaskedNumber(info) ? card.revealed.number : undefined}
              onReveal={() => card.startReveal(info)}
              onHide={card.hide}
            />
            <Button label="变更结算银行卡" onPress={() => openEdit(info)} />
          </>
        )}
      </LoadableContent>
      {change.info && (
        <ChangeCardSheet
          // A new `key` resets the form each time the sheet opens.
          key={change.count}
          info={account.data ?? change.info}
          visible={change.isOpen && !account.isSignedOut}
          countdown={countdown}
          onChanged={account.reload}
          onClose={close}
        />
      )}
      <PaymentPasswordPrompt
        visible={Boolean(card.cardToReveal)}
        purpose="输入支付密码以查看完整卡号"
        onFilled={card.submitPassword}
        onClose={card.cancel}
      />
    </Screen>
  );
}
