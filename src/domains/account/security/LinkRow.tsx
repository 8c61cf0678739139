/*
 * Shows whether WeChat or Apple is linked to the account, and links it on a press. Linking runs in
 * a fixed order: a confirmation, the other app's own authorisation, then the request that
 * `changeAccount` sends. `authorise` doesn't make that request; it returns a function that will,
 * or something falsy that ends the attempt. Unlinking is left to the owner through `onUnlink`.
 * Until the status is known the row is disabled, and a non-breaking space fills its note unless
 * loading has failed.
 */
import { useEffect } from 'react';
import { ActivityIndicator } from 'react-native';

import { apiService } from '../../../api/ApiService';
import { runForSameUser } from '../../../api/core/shownUser';
import { ListRow } from '../../../components/lists/ListRow';
import { colors } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait, showConfirm } from '../../../platform/alerts/dialogs';
import { errorMessageOf } from '../../../platform/errorMessageOf';
import { log } from '../../../platform/log';
import { showUnlessDone } from '../../../services/exactlyOnce/showUnlessDone';
import { requestAppleCredential } from '../../../services/signIn/requestAppleCredential';
import { cancelWechatAuth, requestWechatAuthCode } from '../../../services/wechat/requestWechatAuthCode';
import { ActionWord } from './ActionWord';
import { changeAccount } from './changeAccount';
import { LINKS, type LinkedApp } from './links';
import type { SecurityStatus } from './useSecurityStatus';

interface Props {
  app: LinkedApp;
  status: SecurityStatus;
  onUnlink: () => void;
}

/** Whether people can sign in through another app. A press links its account, or begins to take the link away. */
export function LinkRow({ app, status, onUnlink }: Props) {
  const { busy, run } = useOneAtATime();
  const { shownBy, question, failed } = LINKS[app];
  // `shownBy` names the status field for this app, so the same code reads and later updates the
  // right one.
  const isLinked = status[shownBy] === true;

  // The function is returned, not called: React runs it as cleanup when the row unmounts or `app`
  // changes, which cancels a WeChat request that is still waiting. The Apple row has nothing to
  // clean up.
  useEffect(() => (app === 'wechat' ? cancelWechatAuth : undefined), [app]);

  const link = () =>
    run(async (from) => {
      const origin = { ...from, actionName: question.title };
      if (!(await showConfirm(origin, question.title, question.message, { yes: '去绑定', no: '取消' }))) return;
      try {
        const link = await runForSameUser(() => authorise[app](origin));
        // Ends without a message, because the user has either cancelled or been told already.
        if (!link) return;
        await changeAccount(
          {
            kind: 'link',
            shownBy,
            content: true,
            called: question.title,
            unsavedData: link,
            // `unsavedData` is the function that `authorise` returned, with the code or credential
            // inside it. Calling it here makes the link request.
            send: ({ unsavedData }) => unsavedData(),
            failureMessage: '绑定失败',
          },
          async (linked, origin) => {
            if (showUnlessDone(linked, origin)) return;
            status.update({ [shownBy]: true });
            // A message from the service takes precedence; a missing or empty one falls back to
            // the fixed text.
            await showAlertAndWait(origin, '提示', linked.message || '绑定成功');
          },
          origin,
        );
      } catch (error) {
        log.warn(`${failed}:`, error);
        // Also catches what the authorisation throws, not just errors from the link request.
        showAlert(origin, '提示', errorMessageOf(error, failed));
      }
    });

  return (
    <ListRow
      icon={app === 'wechat' ? 'xweixin' : 'xpingguo'}
      label={app === 'wechat' ? '微信' : 'Apple 账号'}
      note={isLinked ? '已绑定（可用于快捷登录）' : status.isKnown ? '未绑定' : status.failure ? undefined : '\u00a0'}
      value={
        busy ? (
          <ActivityIndicator size={18} color={colors.accent} />
        ) : (
          status.isKnown && <ActionWord word={isLinked ? '解绑' : '绑定'} />
        )
      }
      disabled={busy || !status.isKnown}
      onPress={isLinked ? onUnlink : () => void link()}
    />
  );
}

/** Each asks the other app, and gives what links the account; nothing when people have been told or changed their mind. */
const authorise = {
  async wechat(origin: DialogOrigin) {
    const code = await requestWechatAuthCode(origin);
    // Without a code the falsy value itself is returned, which `link` takes as the sign to stop.
    return code && (() => apiService.wechatLinkAccount({ code }));
  },
  async apple(origin: DialogOrigin) {
    const credential = await requestAppleCredential(origin);
    return credential && (() => apiService.appleLinkAccount(credential));
  },
};
