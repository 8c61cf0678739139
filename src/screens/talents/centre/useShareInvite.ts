/*
 * Shares an invitation through WeChat and offers the system's share sheet when that fails. `share`
 * goes through `run`, builds the invitation and hands it to `shareToWechat` with a callback for
 * failures. The callback logs the error and starts a dialog, which can send the same text and link
 * by `shareText`. `sharing` is only set until the WeChat call settles.
 */
import { useRef, useState } from 'react';

import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { log } from '../../../platform/log';
import { shareText } from '../../../services/sharing/shareText';
import { loadShareThumbnail } from '../../../services/sharing/shareThumbnail';
import { shareToWechat, type SharedLink } from '../../../services/sharing/shareToWechat';
import type { ShareScene } from '../../../services/wechat/WeChatSdk';

const NOT_READY = '微信模块未就绪，请检查网络或更新应用后重试。';
const FAILURE_REASONS = new Map<unknown, string>([
  ['SEND_FAILED', '未能调起微信，请确认微信已登录、网络正常，或稍后重试。（若刚升级过 App，可尝试重启微信）'],
  ['NOT_REGISTERED', NOT_READY],
  ['NO_UNIVERSAL_LINK', NOT_READY],
]);

/** Shares an invitation by WeChat. `sharing` is the chat or timeline that is being opened, or undefined. */
export function useShareInvite(code: string, link: string) {
  const { run } = useOneAtATime();
  const [sharing, setSharing] = useState<ShareScene>();
  // Holds the promise instead of its result, so that a share during loading joins the load that
  // has already begun.
  const thumbnail = useRef<Promise<string>>(undefined);

  const share = (scene: ShareScene) =>
    void run(async () => {
      setSharing(scene);
      const invitation = {
        link,
        title: '邀请好友',
        text: `邀请您加入Lumora！使用我的邀请码 ${code} 注册，买单既可获得消费券奖励！`,
        // The thumbnail is only loaded once while the screen is open.
        loadThumbnail: () => (thumbnail.current ??= loadShareThumbnail()),
      };
      await shareToWechat(invitation, scene, async (error, origin) => {
        log.warn(scene === 'session' ? '微信 SDK 分享失败:' : '微信 SDK 分享朋友圈失败:', error);
        // Not awaited: otherwise the callback would only return once the user has answered the
        // dialog.
        void offerSystemShare(error, invitation, origin);
        return false;
      }).finally(() => setSharing(undefined));
    });

  return { sharing, share };
}

async function offerSystemShare(
  error: unknown,
  { link, title, text }: SharedLink,
  origin: DialogOrigin,
): Promise<void> {
  // Anything can be thrown, and destructuring null or undefined would itself throw, hence the
  // empty object.
  const { code, message } = (error ?? {}) as { code?: unknown; message?: unknown };
  // A known code wins over the error's own message. A missing or empty message gives the general
  // text.
  const reason = FAILURE_REASONS.get(code) ?? (typeof message === 'string' && message ? message : '请稍后重试。');
  if (!(await showConfirm(origin, '微信分享未成功', reason, { yes: '改用系统分享', no: '知道了' }))) return;
  await shareText(text + link, title).catch(() => showAlert(origin, '提示', '无法打开系统分享'));
}
