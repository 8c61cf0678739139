import { StyleSheet, View } from 'react-native';

import type { Numeric } from '../../api/core/fields';
import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import { AppText } from '../base/AppText';
import { PaymentPassword } from '../controls/PaymentPassword';
import { Money } from '../figures/Money';
import { space } from '../tokens';
import { Sheet } from './Sheet';

interface Props {
  visible: boolean;
  onClose: () => void;
  title?: string;
  /** What the password releases, and how much. */
  purpose: string;
  amount?: Numeric;
  /** Gets the six digits as soon as they are there, and answers why they were refused. */
  onFilled: (password: string) => Promise<string | void>;
  /** A way to set a password, for those who have none. */
  children?: React.ReactNode;
}

/** The payment password, under the sum that it releases. */
export const PaymentSheet = ({ title = '输入支付密码', purpose, amount, onFilled, children, ...layer }: Props) => {
  const handleFilled = async (password: string) => {
    const refusal = await onFilled(password);
    // The sign-in that opens must not lie beneath the keys.
    return refusal === SESSION_ENDED_MESSAGE ? layer.onClose() : refusal;
  };
  return (
    <Sheet flush title={title} {...layer}>
      <View style={styles.head}>
        <AppText kind="small" color="textSoft" center>
          {purpose}
        </AppText>
        {amount !== undefined && <Money size="l" value={amount} />}
      </View>
      <PaymentPassword onFilled={handleFilled}>
        {children && <View style={styles.way}>{children}</View>}
      </PaymentPassword>
    </Sheet>
  );
};

const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: space.m, paddingHorizontal: space.xl, paddingBottom: space.l },
  way: { alignItems: 'center' },
});
