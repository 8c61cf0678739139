import { useRef, useState } from 'react';

import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import { useCountdown } from '../../../hooks/useCountdown';
import { useOwnProfile } from '../../../hooks/useOwnProfile';
import { createDialogOrigin, type DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../../platform/alerts/dialogs';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { needsSmsCodeAfterPassword } from '../../../services/payment/bill';
import type { CounterPayment } from '../../../services/payment/unconfirmedPayments';
import { refreshUserProfile } from '../../../services/session/userProfile';

const isPaymentPasswordNotSetMessage = (message: string) =>
  message.includes('请先设置支付密码') || message.includes('未设置支付密码');

interface PendingVerification {
  payment: CounterPayment;
  /** Sends the payment. Returns false if it failed and the user may try again. */
  pay: (smsCode?: string) => Promise<boolean>;
  method: 'password' | 'sms';
}

/**
 * Verifies the user before a payment by coupons, alone or with Alipay: by the payment password, and for large amounts
 * also by an SMS code. Payments in WeChat aren't verified here, even if they use coupons.
 *
 * Nothing is paid if the screen is no longer visible when the password has been checked.
 */
export function usePaymentVerification(isScreenVisible: () => boolean) {
  const navigation = useAppNavigation();
  const smsCountdown = useCountdown();
  const { profile } = useOwnProfile();
  const [pending, setPendingState] = useState<PendingVerification>();
  /** The verification that is running now. A late response to an earlier verification must not start a payment. */
  const latestPending = useRef<PendingVerification>(undefined);
  const updatePending = (next?: PendingVerification) => {
    latestPending.current = next;
    setPendingState(next);
  };

  const setUpPaymentPassword = () => {
    updatePending();
    navigation.navigate('AccountSecurity', { openPaymentPasswordModal: true });
  };
  const confirmPasswordSetup = async (origin: DialogOrigin) => {
    const text = '请先设置 6 位数字支付密码后再付款';
    if (await showConfirm(origin, '提示', text, { yes: '去设置', no: '稍后' })) setUpPaymentPassword();
  };

  return {
    pending,
    smsCountdown,
    setUpPaymentPassword,
    cancel: () => updatePending(),

    /**
     * Asks for the payment password, and calls `pay` once the user is verified. Users without a payment password are
     * asked to set one instead.
     */
    verifyAndPay: async (payment: CounterPayment, pay: PendingVerification['pay']): Promise<void> => {
      const lacksPassword = (known?: UserProfile | null) => known?.hasPaymentPassword === false;
      const origin = createDialogOrigin();
      // The user may have set a password since the profile was loaded, so load it again before asking.
      const mustSetPassword = lacksPassword(profile) && lacksPassword((await refreshUserProfile()).data);
      if (!isScreenVisible()) return;
      if (mustSetPassword) await confirmPasswordSetup(origin);
      else updatePending({ payment, pay, method: 'password' });
    },

    /**
     * Checks the password, then pays or asks for an SMS code. Returns an error message if the password is wrong or
     * couldn't be checked.
     */
    checkPassword: async (password: string): Promise<string | void> => {
      const origin = createDialogOrigin();
      const checked = latestPending.current;
      const { success, message = '', requiresLogin } = await apiService.verifyPaymentPassword(password);
      if (!checked || latestPending.current !== checked) return;
      if (!isScreenVisible() || requiresLogin) return updatePending();
      if (!success && !isPaymentPasswordNotSetMessage(message)) return message || '支付密码错误';
      if (success && needsSmsCodeAfterPassword(checked.payment.amount))
        return updatePending({ ...checked, method: 'sms' });
      updatePending();
      if (success) void checked.pay();
      else void confirmPasswordSetup(origin);
    },

    payWithSms: async (smsCode: string) => {
      const checked = latestPending.current;
      if ((await checked?.pay(smsCode)) && latestPending.current === checked) updatePending();
    },
  };
}

export type PaymentVerification = ReturnType<typeof usePaymentVerification>;
