import { StyleSheet, View } from 'react-native';

import type { Numeric } from '../../api/core/fields';
import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import { AppText } from '../base/AppText';
import { PaymentPasswordInput } from '../controls/PaymentPasswordInput';
import { Amount } from '../figures/Amount';
import { space } from '../tokens';
import { Sheet } from './Sheet';

interface Props {
  visible: boolean;
  onClose: () => void;
  title?: string;
  /** What the user confirms with the password, such as the kind of payment. */
  purpose: string;
  amount?: Numeric;
  /** Called with the password after its sixth digit. To refuse it, resolve with an error message. */
  onFilled: (password: string) => Promise<string | void>;
  /** Shown above the keypad, such as a link for users who have no payment password yet. */
  children?: React.ReactNode;
}

export const PaymentPasswordPrompt = ({
  title = '输入支付密码',
  purpose,
  amount,
  onFilled,
  children,
  ...layer
}: Props) => {
  const handleFilled = async (password: string) => {
    const refusal = await onFilled(password);
    // Close this sheet: the sign-in screen is about to open, and the sheet would cover it.
    return refusal === SESSION_ENDED_MESSAGE ? layer.onClose() : refusal;
  };
  return (
    <Sheet unpadded title={title} {...layer}>
      <View style={styles.header}>
        <AppText kind="small" color="textSoft" center>
          {purpose}
        </AppText>
        {amount !== undefined && <Amount size="l" value={amount} />}
      </View>
      <PaymentPasswordInput onFilled={handleFilled}>
        {children && <View style={styles.way}>{children}</View>}
      </PaymentPasswordInput>
    </Sheet>
  );
};

const styles = StyleSheet.create({
  header: { alignItems: 'center', gap: space.m, paddingHorizontal: space.xl, paddingBottom: space.l },
  way: { alignItems: 'center' },
});
