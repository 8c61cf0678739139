/*
 * Shows the consent checkbox in one line with links to the two documents. The row holds no state
 * of its own: the parent passes `agreed` in and must store what `onChange` reports, or the
 * checkbox won't change.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Checkbox } from '../../components/controls/Checkbox';
import { TextLink } from '../../components/controls/TextLink';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';

interface Props {
  agreed: boolean;
  onChange: (agreed: boolean) => void;
}

/** Checkbox for the privacy policy and the user agreement, which the user accepts by signing in. */
export function AgreementRow({ agreed, onChange }: Props) {
  const navigation = useAppNavigation();
  // The links are siblings of the checkbox, not its children, so a press on one opens its document
  // without changing the consent.
  return (
    <View style={styles.row}>
      <Checkbox checked={agreed} onChange={onChange} label="同意隐私策略和用户协议">
        <AppText kind="small" color="textSoft">
          登录即表示同意
        </AppText>
      </Checkbox>
      <TextLink label="《隐私策略》" onPress={() => navigation.navigate('PrivacyPolicy')} />
      <AppText kind="small" color="textSoft">
        和
      </AppText>
      <TextLink label="《用户协议》" onPress={() => navigation.navigate('UserAgreement')} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center' },
});
