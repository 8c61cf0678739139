import type { SmsCodeType } from '../../../api/account/signIn';
import { apiService } from '../../../api/ApiService';
import { useSmsCode } from '../../../hooks/useSmsCode';
import { presentAlert } from '../../../platform/alerts/alert';
import { isMobileNumber } from '../../../services/formats/contactFormats';
import { maskPhone } from '../../../services/formats/maskPhone';
import { useAuth } from '../../../services/session/AuthContext';
import { useAppSelector } from '../../../store/useAppSelector';

export const SEND_FAILURE = { title: '提示', message: '发送验证码失败，请稍后重试' };

/** The code that proves a change of the account; it goes to the phone that is signed in. */
export function useAccountCode(noPhone = '无法获取当前用户手机号，请重新登录') {
  const { userInfo } = useAuth();
  const code = useSmsCode(SEND_FAILURE);
  const profile = useAppSelector(({ user }) => user.profile);
  // The session knows none where the profile didn't come at a sign-in by WeChat or Apple.
  const phone = userInfo?.phone || profile?.phone || '';

  /** The phone that codes go to, or nothing when the user has been told that there is none. */
  const requirePhone = (missing = noPhone) => (phone.trim() ? phone : void presentAlert('提示', missing));

  return {
    ...code,
    recipient: phone ? maskPhone(phone) : '未绑定',
    requirePhone,
    send: (type: SmsCodeType = 'reset_password', missing?: string) => {
      const recipient = requirePhone(missing);
      if (!recipient) return;
      if (!isMobileNumber(recipient)) return presentAlert('提示', '请输入正确的手机号');
      code.requestCode(() => apiService.sendVerificationCode({ phone: recipient, type }));
    },
  };
}

export type AccountCode = ReturnType<typeof useAccountCode>;
