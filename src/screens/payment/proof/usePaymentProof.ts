import { useRef, useState } from 'react';

import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import { useCountdown } from '../../../hooks/useCountdown';
import { useOwnProfile } from '../../../hooks/useOwnProfile';
import { createDialogOrigin, type DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../../platform/alerts/dialogs';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import type { CounterPayment } from '../../../services/payment/begunPayments';
import { needsSms } from '../../../services/payment/bill';
import { refreshUserProfile } from '../../../services/session/userProfile';

const isPaymentPasswordNotSetMessage = (message: string) =>
  message.includes('请先设置支付密码') || message.includes('未设置支付密码');

/** A payment that takes coupons, and the proof that it still waits for. */
interface Proving {
  payment: CounterPayment;
  /** Yields whether it is on its way. */
  pay: (smsCode?: string) => Promise<boolean>;
  /** What can be learnt while the password is checked. */
  onChecking?: () => void;
  by: 'password' | 'sms';
}

/**
 * Whoever pays with coupons proves who they are: by their payment password, and for large sums by a code from an SMS.
 * Nothing is released any more once they are not `isHere`.
 */
export function usePaymentProof(isHere: () => boolean) {
  const navigation = useAppNavigation();
  const smsCountdown = useCountdown();
  const { profile } = useOwnProfile();
  const [proving, setProving] = useState<Proving>();
  /** What is being proved at this very moment: an answer to anything else releases nothing. */
  const present = useRef<Proving>(undefined);
  const prove = (next?: Proving) => {
    present.current = next;
    setProving(next);
  };

  const setUpPaymentPassword = () => {
    prove();
    navigation.navigate('AccountSecurity', { openPaymentPasswordModal: true });
  };
  const offerPaymentPassword = async (origin: DialogOrigin) => {
    const text = '请先设置 6 位数字支付密码后再付款';
    if (await showConfirm(origin, '提示', text, { yes: '去设置', no: '稍后' })) setUpPaymentPassword();
  };

  return {
    proving,
    smsCountdown,
    setUpPaymentPassword,
    cancel: () => prove(),

    /** Pays once people have proved who they are. */
    askFor: async (payment: CounterPayment, pay: Proving['pay'], onChecking?: () => void): Promise<void> => {
      const lacksOne = (known?: UserProfile | null) => known?.hasPaymentPassword === false;
      const origin = createDialogOrigin();
      // It may have been set since the profile was read.
      const mustSetOne = lacksOne(profile) && lacksOne((await refreshUserProfile()).data);
      if (!isHere()) return;
      if (mustSetOne) await offerPaymentPassword(origin);
      else prove({ payment, pay, onChecking, by: 'password' });
    },

    /** Leads on to the SMS code or to the payment; what it gives is why the password was refused. */
    checkPassword: async (password: string): Promise<string | void> => {
      const origin = createDialogOrigin();
      const checked = present.current;
      checked?.onChecking?.();
      const { success, message = '', requiresLogin } = await apiService.verifyPaymentPassword(password);
      if (!checked || present.current !== checked) return;
      if (!isHere() || requiresLogin) return prove();
      if (!success && !isPaymentPasswordNotSetMessage(message)) return message || '支付密码错误';
      if (success && needsSms(checked.payment.amount)) return prove({ ...checked, by: 'sms' });
      prove();
      if (success) void checked.pay();
      else void offerPaymentPassword(origin);
    },

    payWithSms: async (smsCode: string) => {
      const checked = present.current;
      if ((await checked?.pay(smsCode)) && present.current === checked) prove();
    },
  };
}

export type Proof = ReturnType<typeof usePaymentProof>;
