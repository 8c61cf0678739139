/*
 * Renders whichever step of the proof `proving` asks for: the password sheet or the SMS dialog.
 * The sheet stays mounted and is switched by `visible`, while the dialog exists only during its
 * step. Every action goes straight back to `proof`, which decides what comes next.
 */
import { TextLink } from '../../../components/controls/TextLink';
import { PaymentSheet } from '../../../components/layers/PaymentSheet';
import { formatYuan } from '../../../services/formats/money';
import type { CounterPayment } from '../../../services/payment/begunPayments';
import { PaymentSmsDialog } from './PaymentSmsDialog';
import type { Proof } from './usePaymentProof';

/** Asks for the proof that a payment waits for. */
export function PaymentProof({ proof, shop }: { proof: Proof; shop: string }) {
  const { proving, smsCountdown, checkPassword, payWithSms, setUpPaymentPassword, cancel } = proof;
  // Undefined while nothing is being proved. The sheet is rendered even then, hence the fallbacks
  // for its purpose and amount.
  const payment = proving?.payment;
  return (
    <>
      <PaymentSheet
        visible={proving?.by === 'password'}
        purpose={payment ? purposeOf(payment, shop) : ''}
        amount={payment?.amount}
        onFilled={checkPassword}
        onClose={cancel}
      >
        <TextLink label="还未设置支付密码？去设置" onPress={setUpPaymentPassword} />
      </PaymentSheet>
      {proving?.by === 'sms' && <PaymentSmsDialog countdown={smsCountdown} onPay={payWithSms} onClose={cancel} />}
    </>
  );
}

const purposeOf = ({ kind, amount }: CounterPayment, shop: string) =>
  kind === 'combined'
    ? `组合支付 ${formatYuan(amount)}（含消费券），请输入支付密码以继续`
    : `向「${shop}」支付 ${formatYuan(amount)}`;
