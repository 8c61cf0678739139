/*
 * Turns the pending verification into the matching dialog and passes the user's input to the
 * callbacks of `verification`. The password prompt stays mounted and is switched by `visible`, but
 * the SMS dialog is mounted only while it is needed, because mounting it requests a code.
 */
import { TextLink } from '../../../components/controls/TextLink';
import { PaymentPasswordPrompt } from '../../../components/layers/PaymentPasswordPrompt';
import { formatYuan } from '../../../services/formats/money';
import type { CounterPayment } from '../../../services/payment/unconfirmedPayments';
import { PaymentSmsDialog } from './PaymentSmsDialog';
import type { PaymentVerification } from './usePaymentVerification';

/** Shows the password sheet or the SMS dialog, whichever the payment is waiting for. */
export function PaymentVerificationDialogs({
  verification,
  shop,
}: {
  verification: PaymentVerification;
  shop: string;
}) {
  const { pending, smsCountdown, checkPassword, payWithSms, setUpPaymentPassword, cancel } = verification;
  // Undefined while nothing is pending. The password prompt is rendered even then, so its purpose
  // falls back to an empty text.
  const payment = pending?.payment;
  return (
    <>
      <PaymentPasswordPrompt
        visible={pending?.method === 'password'}
        purpose={payment ? paymentPurpose(payment, shop) : ''}
        amount={payment?.amount}
        onFilled={checkPassword}
        onClose={cancel}
      >
        <TextLink label="还未设置支付密码？去设置" onPress={setUpPaymentPassword} />
      </PaymentPasswordPrompt>
      {pending?.method === 'sms' && <PaymentSmsDialog countdown={smsCountdown} onPay={payWithSms} onClose={cancel} />}
    </>
  );
}

/**
 * A combined payment mentions the coupons instead of the shop; other kinds name the shop.
 */
const paymentPurpose = ({ kind, amount }: CounterPayment, shop: string) =>
  kind === 'combined'
    ? `组合支付 ${formatYuan(amount)}（含消费券），请输入支付密码以继续`
    : `向「${shop}」支付 ${formatYuan(amount)}`;
