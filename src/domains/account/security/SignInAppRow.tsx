/*
 * Renders the row for one sign-in app, and links that app when the row is pressed while unlinked.
 * Linking asks the user to confirm, gets permission from the other app, and sends the result
 * through `sendAccountChange`. Success is written to the profile in the store by `status.update`,
 * from which the row gets its new state. For a linked app, the press only calls `onUnlink`.
 */
import { useEffect } from 'react';
import { ActivityIndicator } from 'react-native';

import { apiService } from '../../../api/ApiService';
import { runForSameUser } from '../../../api/core/runForSameUser';
import { ListRow } from '../../../components/lists/ListRow';
import { colors } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait, showConfirm } from '../../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../../platform/getUserErrorMessage';
import { log } from '../../../platform/log';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { requestAppleCredential } from '../../../services/signIn/requestAppleCredential';
import { cancelWechatAuth, requestWechatAuthCode } from '../../../services/wechat/requestWechatAuthCode';
import { ActionLabel } from './ActionLabel';
import { LINKED_APPS, type LinkedApp } from './linkedApps';
import { sendAccountChange } from './sendAccountChange';
import type { SecurityStatus } from './useSecurityStatus';

interface Props {
  app: LinkedApp;
  status: SecurityStatus;
  onUnlink: () => void;
}

/**
 * Shows whether the user can sign in with WeChat or Apple. A press links the account of that app, or starts to unlink
 * it.
 */
export function SignInAppRow({ app, status, onUnlink }: Props) {
  const { busy, run } = useOneAtATime();
  const { profileField, confirmation, failureMessage } = LINKED_APPS[app];
  // An undefined field also counts as not linked, so `status.isKnown` must be checked before the
  // row says so or allows a press.
  const isLinked = status[profileField] === true;

  // The effect does no work itself but returns `cancelWechatAuth` as its cleanup, which runs when
  // the row unmounts or `app` changes. The Apple row returns undefined, so its unmounting doesn't
  // cancel a WeChat request.
  useEffect(() => (app === 'wechat' ? cancelWechatAuth : undefined), [app]);

  const link = () =>
    run(async (dialogOrigin) => {
      const origin = { ...dialogOrigin, actionName: confirmation.title };
      if (!(await showConfirm(origin, confirmation.title, confirmation.message, { yes: '去绑定', no: '取消' }))) return;
      try {
        // This yields a function that still has to be called: the permission is obtained here, but
        // the account is linked only when `send` runs below.
        const sendLink = await runForSameUser(() => requestLink[app](origin));
        if (!sendLink) return;
        // If no response arrives, `content` is compared with the profile field as text: true
        // becomes "true", which matches a field that is true but not one that is false or
        // undefined.
        await sendAccountChange(
          {
            kind: 'link',
            profileField,
            content: true,
            actionName: confirmation.title,
            unsavedData: sendLink,
            send: ({ unsavedData }) => unsavedData(),
            failureMessage: '绑定失败',
          },
          async (result, origin) => {
            // Leaves before the store is touched, so a link that wasn't made never appears as
            // made.
            if (showReasonIfNotDone(result, origin)) return;
            // Updating before the alert means that the row needn't wait for the user to dismiss
            // the message.
            status.update({ [profileField]: true });
            await showAlertAndWait(origin, '提示', result.message || '绑定成功');
          },
          origin,
        );
      } catch (error) {
        log.warn(`${failureMessage}:`, error);
        showAlert(origin, '提示', getUserErrorMessage(error, failureMessage));
      }
    });

  // The note has four cases: linked, known to be unlinked, failed to load (no note), and still
  // loading, where a non-breaking space holds its place.
  return (
    <ListRow
      icon={app === 'wechat' ? 'xweixin' : 'xpingguo'}
      label={app === 'wechat' ? '微信' : 'Apple 账号'}
      note={isLinked ? '已绑定（可用于快捷登录）' : status.isKnown ? '未绑定' : status.failure ? undefined : '\u00a0'}
      value={
        busy ? (
          <ActivityIndicator size={18} color={colors.accent} />
        ) : (
          status.isKnown && <ActionLabel label={isLinked ? '解绑' : '绑定'} />
        )
      }
      disabled={busy || !status.isKnown}
      onPress={isLinked ? onUnlink : () => void link()}
    />
  );
}

/**
 * Each function asks the other app for permission, and returns a function that links the account. The result is empty
 * if the user has cancelled or an error was already shown.
 */
const requestLink = {
  async wechat(origin: DialogOrigin) {
    const code = await requestWechatAuthCode(origin);
    // An empty code is returned as it is, which `link` takes as the sign to stop. Otherwise the
    // closure keeps the code until the request is sent.
    return code && (() => apiService.wechatLinkAccount({ code }));
  },
  async apple(origin: DialogOrigin) {
    const credential = await requestAppleCredential(origin);
    return credential && (() => apiService.appleLinkAccount(credential));
  },
};
