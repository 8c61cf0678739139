import { useEffect, useEffectEvent, useState } from 'react';

import { useOneAtATime } from '../../hooks/useOneAtATime';
import { presentAlert } from '../../platform/alerts/alert';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { getUserErrorMessage } from '../../platform/getUserErrorMessage';
import { log } from '../../platform/log';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useParams } from '../../services/navigation/useParams';
import { useAuth } from '../../services/session/AuthContext';
import { completeSignIn, type SignInResult } from '../../services/signIn/completeSignIn';
import { cancelWechatAuth } from '../../services/wechat/requestWechatAuthCode';

/** The server returns this ticket if an account of WeChat or Apple still needs a phone number. */
export interface BindTicket {
  app: 'wechat' | 'apple';
  ticket: string;
}

/** Shown if no response arrives: the server may have accepted the code, which then can't be used again. */
const CODE_MAY_BE_USED = '如果再次提交时提示验证码错误，请重新获取验证码。';

interface FailureTexts {
  title: string;
  /** Replaces `title` if the server refuses the sign-in. */
  refusalTitle?: string;
  log: string;
  /** Shown if an error has no message of its own. */
  defaultReason?: string;
  /** Added to the error message if no response has arrived. */
  noResponseHint?: string;
}

const FAILURE_TEXTS = {
  code: { title: '登录失败', log: '验证码登录错误:', noResponseHint: CODE_MAY_BE_USED },
  password: { title: '登录失败', log: '密码登录错误:' },
  wechat: {
    title: '登录失败',
    refusalTitle: '微信登录',
    log: '微信登录错误:',
    defaultReason:
      '微信登录失败，请稍后重试（请确认已安装微信；开发者请检查微信模块、Universal Link 与 WXEntryActivity 的配置）',
  },
  apple: { title: '登录失败', log: '苹果登录错误:' },
  bind: { title: '绑定失败', log: '社交账号绑定手机错误:', noResponseHint: CODE_MAY_BE_USED },
};

export const AGREEMENT_REQUIRED_TEXT = '请先同意《隐私策略》和《用户协议》';

/** Handles all methods to sign in, one at a time. After a successful sign-in, the screen closes. */
export function useSignIn(agreed: boolean, phone: string) {
  const { busy, run } = useOneAtATime();
  const [ticket, setTicket] = useState<BindTicket>();
  const [signedIn, setSignedIn] = useState(false);

  const isScreenVisible = useIsScreenVisible();
  const goBack = useEffectEvent(useAppNavigation().goBack);
  const { isLoggedIn, userInfo } = useAuth();
  const { again = false } = useParams('Login');
  // `again` means that the session had ended when this screen was opened. If the user is signed in by now, the session
  // has been restored, and the screen can close.
  const [wasLoggedIn] = useState(isLoggedIn && !again);
  /**
   * Whether the session may belong to another user than the one who is signing in here. The screen must stay open then,
   * so that the user doesn't take that session for their own.
   */
  const isOtherUser = ticket !== undefined || !(userInfo?.phone ?? '').startsWith(phone);
  /**
   * Whether this screen can close, because the user is signed in. The user may not have signed in on this screen: the
   * session may have been restored.
   */
  const isFinished = signedIn || (isLoggedIn && !wasLoggedIn && !busy && !isOtherUser);
  // Close only this screen: the user may have opened another one in the meantime.
  useEffect(() => {
    if (isFinished && isScreenVisible) goBack();
  }, [isFinished, isScreenVisible]);

  useEffect(() => cancelWechatAuth, []);

  /**
   * `requestSignIn` returns the server's response, or undefined if the user has cancelled or has already seen an error
   * message.
   */
  const signIn = (
    method: keyof typeof FAILURE_TEXTS,
    requestSignIn: (origin: DialogOrigin) => Promise<SignInResult | undefined>,
    phone?: string,
  ) =>
    run(async (dialogOrigin) => {
      if (!agreed) return presentAlert('提示', AGREEMENT_REQUIRED_TEXT);
      const texts: FailureTexts = FAILURE_TEXTS[method];
      const origin = { ...dialogOrigin, actionName: method === 'bind' ? '绑定手机号' : '登录' };
      try {
        const answer = await requestSignIn(origin);
        if (!answer) return;
        const isOtherApp = method === 'wechat' || method === 'apple';
        if (isOtherApp && answer.success && answer.needBindPhone === true && answer.bindTicket) {
          return setTicket({ app: method, ticket: answer.bindTicket });
        }
        if (!answer.success || !answer.token) {
          const reasons = [getFailureReason(answer), answer.outcomeUnknown && texts.noResponseHint];
          return showAlert(origin, texts.refusalTitle ?? texts.title, reasons.filter(Boolean).join('\n'));
        }
        setTicket(undefined);
        await completeSignIn(answer.token, answer, phone);
        setSignedIn(true);
      } catch (error) {
        log.warn(texts.log, error);
        showAlert(origin, texts.title, getUserErrorMessage(error, texts.defaultReason ?? TRY_LATER_TEXT));
      }
    });

  return { busy, signIn, ticket, clearTicket: () => setTicket(undefined) };
}

const TRY_LATER_TEXT = '请稍后重试';

/** Returns the server's error message, which may stand in one of three fields. */
function getFailureReason(answer: SignInResult): string {
  const { message, msg, data } = answer as { message?: unknown; msg?: unknown; data?: { message?: unknown } };
  const reason = [message, msg, data?.message].find((text) => typeof text === 'string' && text.trim());
  return typeof reason === 'string' ? reason.trim() : TRY_LATER_TEXT;
}
