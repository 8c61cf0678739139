/*
 * Offers two ways out of the account: signing out after a confirmation, and requesting
 * deactivation in a sheet. Both end in the same `signOut`, with different texts for a failure. A
 * submitted deactivation closes the sheet, shows a notice, and signs out once the user confirms
 * the notice.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Button } from '../../components/controls/Button';
import { TextLink } from '../../components/controls/TextLink';
import { space } from '../../components/tokens';
import { presentAlert } from '../../platform/alerts/alert';
import { DeactivationSheet } from './DeactivationSheet';
import { useSignOut } from './useSignOut';

export function SignOutAndDeactivateButtons() {
  const { signingOut, signOut } = useSignOut();
  const [deactivating, setDeactivating] = useState(false);

  const handleLogout = () =>
    presentAlert('退出登录', '确定要退出登录吗？退出后需要重新登录才能使用相关功能。', [
      { text: '取消', style: 'cancel' },
      {
        text: '确定退出',
        style: 'destructive',
        onPress: () => void signOut({ title: '退出失败', message: '退出登录时发生错误，请稍后重试' }),
      },
    ]);

  const handleDeactivationSubmitted = () => {
    // Close the sheet first, so that the notice doesn't compete with it for the screen.
    setDeactivating(false);
    // The notice has a single button, and that button signs out. `cancelable: false` is there
    // because dismissing the notice in another way would skip the sign-out it announces.
    presentAlert(
      '注销申请已提交',
      DEACTIVATION_NOTICE,
      [{ text: '我知道了', onPress: () => void signOut({ title: '提示', message: '退出失败，请手动退出登录' }) }],
      { cancelable: false },
    );
  };

  return (
    <View style={styles.buttons}>
      <Button kind="outline" label={signingOut ? '退出中...' : '退出登录'} busy={signingOut} onPress={handleLogout} />
      <TextLink label="注销账户" color="danger" style={styles.deactivate} onPress={() => setDeactivating(true)} />
      <DeactivationSheet
        visible={deactivating}
        onClose={() => setDeactivating(false)}
        onSubmitted={handleDeactivationSubmitted}
      />
    </View>
  );
}

const DEACTIVATION_NOTICE = [
  '您的账户注销申请已提交成功。',
  '如果您在7天内未登录，账户将自动注销。',
  '7天内再次登录将自动撤销注销申请。',
  '即将退出登录。',
].join('\n\n');

const styles = StyleSheet.create({ buttons: { gap: space.s }, deactivate: { alignSelf: 'center' } });
