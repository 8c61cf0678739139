import { useEffect, useRef } from 'react';

import { apiService } from '../../../api/ApiService';
import { prependServerText } from '../../../api/core/ApiResult';
import { useReturnChoice } from '../../../hooks/useChooserScreen';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { onBackground } from '../../../platform/device/foreground';
import { log } from '../../../platform/log';
import { readCodesInImage } from '../../../platform/media/codesInImage';
import { pickMedia } from '../../../platform/media/pickMedia';
import { openLink } from '../../../platform/otherApps/links';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { parseScannedCode, type ScannedCode } from '../../../services/payment/scannedCode';
import { useAuth } from '../../../services/session/AuthContext';
import { persistPendingReferralCode } from '../../../services/signIn/pendingReferralCode';
import { NO_CODE_MESSAGE, unreadableImageMessage } from './albumMessages';

/**
 * Codes that open another screen or app. When the user comes back, such a code is ignored as long as it stays in front
 * of the camera.
 */
const OPENS_ELSEWHERE = new Set<ScannedCode['kind']>(['payment', 'wechat', 'web']);
/** If a code reappears after the camera hasn't seen it for this long, the user is scanning it again on purpose. */
const OUT_OF_SIGHT_MS = 1500;
const wasJustSeen = ({ seenAt }: { seenAt: number }) => Date.now() - seenAt <= OUT_OF_SIGHT_MS;

/**
 * Messages by the status of a friend request. For any other status, such as "already friends", the server's own text is
 * shown.
 */
const FRIEND_REQUEST_MESSAGES: Partial<Record<string, [title: string, text: string]>> = {
  added: ['添加成功', '已成功添加为好友，可以开始聊天了'],
  pending: ['申请已发送', '好友申请已发送，等待对方处理'],
};

/**
 * Whether the last friend request got no response. If that request succeeded after all, the server refuses the next
 * one. So a refusal isn't shown as a failure then.
 */
let isLastOutcomeUnknown = false;

/**
 * Handles scanned codes from the camera or a photo, one at a time. For example, it opens the cashier, adds a friend or
 * opens a link.
 */
export function useScannedCodeHandler() {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  const { busy, run } = useOneAtATime();
  const { isChooser, returnChoice } = useReturnChoice('ScanCode');
  /**
   * Becomes false as soon as a code opens or closes a screen, and true again when this screen is visible. Codes that
   * the camera reads in between are ignored.
   */
  const isScreenVisible = useRef(false);
  /**
   * The last code that opened another screen or app. `mayStillBeVisible` means that it may still be in front of the
   * camera when the camera starts again.
   */
  const lastOpenedCode = useRef({ text: '', seenAt: 0, mayStillBeVisible: false });

  const focused = useIsScreenVisible();
  useEffect(() => {
    isScreenVisible.current = focused;
    Object.assign(lastOpenedCode.current, { seenAt: Date.now(), mayStillBeVisible: true });
  }, [focused]);
  // The camera stops in the background. If it has just seen the code, the code may still be there when the user
  // returns.
  useEffect(
    () => onBackground(() => void (lastOpenedCode.current.mayStillBeVisible ||= wasJustSeen(lastOpenedCode.current))),
    [],
  );

  const leaveScreen = (go: () => void) => {
    isScreenVisible.current = false;
    go();
  };

  /**
   * Returns whether the code has been in front of the camera since it last opened something. Such a code must not open
   * again, or the user couldn't stay on this screen or go back.
   */
  const isStillVisible = (text: string) => {
    if (text !== lastOpenedCode.current.text || !wasJustSeen(lastOpenedCode.current)) return false;
    lastOpenedCode.current.seenAt = Date.now();
    return true;
  };

  const addFriend = async (origin: DialogOrigin, qrToken: string) => {
    const mayAlreadyBeFriends = isLastOutcomeUnknown;
    const { success, message, data, outcomeUnknown, serverText } = await apiService.scanAddFriend({ qrToken });
    isLastOutcomeUnknown = outcomeUnknown === true;
    if (outcomeUnknown)
      return void (await showAlertAndWait(
        origin,
        '提示',
        prependServerText({ serverText }, '暂未收到结果，好友申请可能已经发送。请到「通讯录」查看，或重新扫码。'),
        [{ text: '确定' }],
      ));
    if (!success)
      return void (await showAlertAndWait(
        origin,
        mayAlreadyBeFriends ? '提示' : '添加失败',
        message || '扫码添加好友失败，请稍后重试',
        [{ text: '确定' }],
      ));
    const [title, text] = FRIEND_REQUEST_MESSAGES[data?.status || 'pending'] ?? ['提示', message || '操作成功'];
    await showAlertAndWait(origin, title, text, [{ text: '确定' }]);
    leaveScreen(navigation.goBack);
  };

  const handleReferralCode = async (origin: DialogOrigin, code: string) => {
    if (isChooser) {
      isScreenVisible.current = false;
      return returnChoice(code);
    }
    try {
      await persistPendingReferralCode(code);
    } catch (error) {
      log.warn('[ScanCode] 保存推荐码失败:', error);
      return void (await showAlertAndWait(origin, '提示', '保存推荐码失败，请重试', [{ text: '确定' }]));
    }
    if (isLoggedIn)
      return void (await showAlertAndWait(origin, '已识别推荐码', `推荐码：${code}\n当前账号已登录，无需重复绑定`, [
        { text: '确定' },
      ]));
    await showAlertAndWait(origin, '识别成功', `已识别推荐码：${code}，将前往登录页自动带入`, [{ text: '确定' }]);
    if (origin.isPageVisible()) leaveScreen(() => navigation.navigate('Login'));
  };

  const openExternalLink = async (origin: DialogOrigin, link: string, refusal: string) => {
    if (!(await openLink(link))) await showAlertAndWait(origin, '提示', refusal, [{ text: '确定' }]);
  };

  const handleCode = async (origin: DialogOrigin, text: string) => {
    const code = parseScannedCode(text);
    log.info('[ScanCode]', code.kind);
    if (OPENS_ELSEWHERE.has(code.kind)) lastOpenedCode.current = { text, seenAt: Date.now(), mayStillBeVisible: true };
    switch (code.kind) {
      case 'friend':
        return addFriend(origin, code.token);
      case 'referral':
        return handleReferralCode(origin, code.code);
      case 'payment':
        return leaveScreen(() => navigation.navigate('PayWithCoupon', { share: code.share, amount: code.amount }));
      case 'wechat':
        return openExternalLink(origin, code.link, '当前环境无法打开该微信链接');
      case 'web':
        return openExternalLink(origin, code.link, '当前设备无法打开该网页链接');
      case 'text':
        return void (await showAlertAndWait(origin, '扫描成功', `内容：${code.text}`, [{ text: '确定' }]));
    }
  };

  const handlePicture = async (origin: DialogOrigin) => {
    const picked = await pickMedia({ from: 'album', kind: 'photo' }).catch(() =>
      showAlert(origin, '错误', '选择图片失败'),
    );
    const picture = picked?.[0];
    if (!picture) return;
    try {
      const [text = ''] = await readCodesInImage(picture.path);
      if (text.trim()) await handleCode(origin, text.trim());
      else showAlert(origin, '提示', NO_CODE_MESSAGE);
    } catch (error) {
      showAlert(origin, '识别失败', unreadableImageMessage(error));
    }
  };

  return {
    busy,
    handlePickImage: () => void run(handlePicture),
    /**
     * The old code may have been in front of the camera while the camera was starting. So count the code as seen now,
     * however long the start took.
     */
    onCameraStarted: () => {
      if (lastOpenedCode.current.mayStillBeVisible)
        Object.assign(lastOpenedCode.current, { seenAt: Date.now(), mayStillBeVisible: false });
    },
    onCodeScanned: (text: string) => {
      if (!isScreenVisible.current || isStillVisible(text)) return;
      void run((origin) => handleCode(origin, text));
    },
  };
}
