import { useEffect, useEffectEvent, useState } from 'react';

import { useOneAtATime } from '../../hooks/useOneAtATime';
import { presentAlert } from '../../platform/alerts/alert';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { errorMessageOf } from '../../platform/errorMessageOf';
import { log } from '../../platform/log';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useParams } from '../../services/navigation/useParams';
import { useAuth } from '../../services/session/AuthContext';
import { completeSignIn, type SignInResult } from '../../services/signIn/completeSignIn';
import { cancelWechatAuth } from '../../services/wechat/requestWechatAuthCode';

/** What another app's account gets when it still needs a phone number. */
export interface BindTicket {
  app: 'wechat' | 'apple';
  ticket: string;
}

/** The platform may have taken it, though nobody heard the answer. */
const CODE_MAY_BE_SPENT = '如果再次提交时提示验证码错误，请重新获取验证码。';

interface Words {
  title: string;
  /** Stands in the place of the title when the platform says no. */
  refused?: string;
  log: string;
  /** Told when it breaks off without a reason. */
  unknown?: string;
  /** Told as well when no answer came. */
  unheard?: string;
}

/** How each way of signing in speaks when it comes to nothing. */
const WAYS = {
  code: { title: '登录失败', log: '验证码登录错误:', unheard: CODE_MAY_BE_SPENT },
  password: { title: '登录失败', log: '密码登录错误:' },
  wechat: {
    title: '登录失败',
    refused: '微信登录',
    log: '微信登录错误:',
    unknown:
      '微信登录失败，请稍后重试（请确认已安装微信；开发者请检查微信模块、Universal Link 与 WXEntryActivity 的配置）',
  },
  apple: { title: '登录失败', log: '苹果登录错误:' },
  bind: { title: '绑定失败', log: '社交账号绑定手机错误:', unheard: CODE_MAY_BE_SPENT },
};

export const ASK_TO_AGREE = '请先同意《隐私策略》和《用户协议》';

/** All ways of signing in: one at a time from the press to the end, after which the screen gives way. */
export function useSignIn(agreed: boolean, phone: string) {
  const { busy, run } = useOneAtATime();
  const [ticket, setTicket] = useState<BindTicket>();
  const [signedIn, setSignedIn] = useState(false);

  const isFocused = useIsScreenVisible();
  const goBack = useEffectEvent(useAppNavigation().goBack);
  const { isLoggedIn, userInfo } = useAuth();
  const { again = false } = useParams('Login');
  // The session may also have come back before the code of this screen.
  const [wasLoggedIn] = useState(isLoggedIn && !again);
  /** Somebody else would take the session for their own. */
  const isOther = ticket !== undefined || !(userInfo?.phone ?? '').startsWith(phone);
  /** Also without it: the session that had ended has come back, or another window has signed somebody in. */
  const isOver = signedIn || (isLoggedIn && !wasLoggedIn && !busy && !isOther);
  // Only from here: the user may have gone on to another screen in the meantime.
  useEffect(() => {
    if (isOver && isFocused) goBack();
  }, [isOver, isFocused]);

  useEffect(() => cancelWechatAuth, []);

  /** `ask` gets the server's answer, or nothing when the user has been told or has changed their mind. */
  const signIn = (
    way: keyof typeof WAYS,
    ask: (origin: DialogOrigin) => Promise<SignInResult | undefined>,
    phone?: string,
  ) =>
    run(async (dialogOrigin) => {
      if (!agreed) return presentAlert('提示', ASK_TO_AGREE);
      const words: Words = WAYS[way];
      const origin = { ...dialogOrigin, actionName: way === 'bind' ? '绑定手机号' : '登录' };
      try {
        const answer = await ask(origin);
        if (!answer) return;
        const viaOtherApp = way === 'wechat' || way === 'apple';
        if (viaOtherApp && answer.success && answer.needBindPhone === true && answer.bindTicket) {
          return setTicket({ app: way, ticket: answer.bindTicket });
        }
        if (!answer.success || !answer.token) {
          const reasons = [reasonIn(answer), answer.outcomeUnknown && words.unheard];
          return showAlert(origin, words.refused ?? words.title, reasons.filter(Boolean).join('\n'));
        }
        setTicket(undefined);
        await completeSignIn(answer.token, answer, phone);
        setSignedIn(true);
      } catch (error) {
        log.warn(words.log, error);
        showAlert(origin, words.title, errorMessageOf(error, words.unknown ?? TRY_LATER));
      }
    });

  return { busy, signIn, ticket, dropTicket: () => setTicket(undefined) };
}

const TRY_LATER = '请稍后重试';

/** Servers have put their reason in several places. */
function reasonIn(answer: SignInResult): string {
  const { message, msg, data } = answer as { message?: unknown; msg?: unknown; data?: { message?: unknown } };
  const reason = [message, msg, data?.message].find((text) => typeof text === 'string' && text.trim());
  return typeof reason === 'string' ? reason.trim() : TRY_LATER;
}
