import { useEffect, useRef } from 'react';

import { apiService } from '../../../api/ApiService';
import { inDoubtMessage } from '../../../api/core/ApiResult';
import { useAnswer } from '../../../hooks/useChoice';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { onBackground } from '../../../platform/device/foreground';
import { log } from '../../../platform/log';
import { readCodesInPicture } from '../../../platform/media/codesInPicture';
import { pickMedia } from '../../../platform/media/pickMedia';
import { openLink } from '../../../platform/otherApps/links';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { readScannedCode, type ScannedCode } from '../../../services/payment/scannedCode';
import { useAuth } from '../../../services/session/AuthContext';
import { persistPendingReferralCode } from '../../../services/signIn/pendingReferralCode';
import { pickingHelp, readingHelp } from './albumHelp';

/** What opens something else. */
const LEADING_AWAY = new Set<ScannedCode['kind']>(['payment', 'wechat', 'web']);
/** A code that was not seen for so long is held up anew. */
const OUT_OF_SIGHT_MS = 1500;
const isInSight = ({ seenAt }: { seenAt: number }) => Date.now() - seenAt <= OUT_OF_SIGHT_MS;

/** Of any other one, such as that they are friends already, the platform's own words tell. */
const OUTCOMES: Partial<Record<string, [title: string, words: string]>> = {
  added: ['添加成功', '已成功添加为好友，可以开始聊天了'],
  pending: ['申请已发送', '好友申请已发送，等待对方处理'],
};

/** No answer came to the last friend code. The next one may be refused because they are friends by now. */
let isUnheard = false;

/** Reads codes, from the camera or an album picture, and does what each stands for, one after the other. */
export function useScanner() {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  const { busy, run } = useOneAtATime();
  const { isAsked, answer } = useAnswer('ScanCode');
  /** Off from the moment that a code opens or closes a screen until this one is in front again. */
  const isScreenVisible = useRef(false);
  /** The code that led away from here, when it was last in sight, and whether the next camera may find it there. */
  const ledAway = useRef({ text: '', seenAt: 0, mayStay: false });

  const focused = useIsScreenVisible();
  useEffect(() => {
    isScreenVisible.current = focused;
    Object.assign(ledAway.current, { seenAt: Date.now(), mayStay: true });
  }, [focused]);
  // Behind another tab, such as the one that a code has opened, a browser's camera rests.
  useEffect(() => onBackground(() => void (ledAway.current.mayStay ||= isInSight(ledAway.current))), []);

  const leave = (go: () => void) => {
    isScreenVisible.current = false;
    go();
  };

  /** Whoever comes back with the phone still held over the code must be able to stay, or to go further back. */
  const isStillThere = (text: string) => {
    if (text !== ledAway.current.text || !isInSight(ledAway.current)) return false;
    ledAway.current.seenAt = Date.now();
    return true;
  };

  const addFriend = async (origin: DialogOrigin, qrToken: string) => {
    const mayBeThere = isUnheard;
    const { success, message, data, outcomeUnknown, serverText } = await apiService.scanAddFriend({ qrToken });
    isUnheard = outcomeUnknown === true;
    if (outcomeUnknown)
      return void (await showAlertAndWait(
        origin,
        '提示',
        inDoubtMessage({ serverText }, '暂未收到结果，好友申请可能已经发送。请到「通讯录」查看，或重新扫码。'),
        [{ text: '确定' }],
      ));
    if (!success)
      return void (await showAlertAndWait(
        origin,
        mayBeThere ? '提示' : '添加失败',
        message || '扫码添加好友失败，请稍后重试',
        [{ text: '确定' }],
      ));
    const [title, words] = OUTCOMES[data?.status || 'pending'] ?? ['提示', message || '操作成功'];
    await showAlertAndWait(origin, title, words, [{ text: '确定' }]);
    leave(navigation.goBack);
  };

  const takeReferral = async (origin: DialogOrigin, code: string) => {
    if (isAsked) {
      isScreenVisible.current = false;
      return answer(code);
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
    if (origin.isPageVisible()) leave(() => navigation.navigate('Login'));
  };

  const openOutside = async (origin: DialogOrigin, link: string, refusal: string) => {
    if (!(await openLink(link))) await showAlertAndWait(origin, '提示', refusal, [{ text: '确定' }]);
  };

  const handleCode = async (origin: DialogOrigin, text: string) => {
    const code = readScannedCode(text);
    log.info('[ScanCode]', code.kind);
    if (LEADING_AWAY.has(code.kind)) ledAway.current = { text, seenAt: Date.now(), mayStay: true };
    switch (code.kind) {
      case 'friend':
        return addFriend(origin, code.token);
      case 'referral':
        return takeReferral(origin, code.code);
      case 'payment':
        return leave(() => navigation.navigate('PayWithCoupon', { share: code.share, amount: code.amount }));
      case 'wechat':
        return openOutside(origin, code.link, '当前环境无法打开该微信链接');
      case 'web':
        return openOutside(origin, code.link, '当前设备无法打开该网页链接');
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
      const [text = ''] = await readCodesInPicture(picture.path);
      if (text.trim()) await handleCode(origin, text.trim());
      else showAlert(origin, '提示', pickingHelp);
    } catch (error) {
      showAlert(origin, '识别失败', readingHelp(error));
    }
  };

  return {
    busy,
    handlePickImage: () => void run(handlePicture),
    /** However long it took, people may have held it over the code all the time. */
    onCameraBegun: () => {
      if (ledAway.current.mayStay) Object.assign(ledAway.current, { seenAt: Date.now(), mayStay: false });
    },
    onCodeScanned: (text: string) => {
      if (!isScreenVisible.current || isStillThere(text)) return;
      void run((origin) => handleCode(origin, text));
    },
  };
}
