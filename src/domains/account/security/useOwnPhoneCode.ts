import type { SmsCodeType } from '../../../api/account/signIn';
import { apiService } from '../../../api/ApiService';
import { useSmsCode } from '../../../hooks/useSmsCode';
import { presentAlert } from '../../../platform/alerts/alert';
import { isMobileNumber } from '../../../services/formats/contactFormats';
import { maskPhone } from '../../../services/formats/maskPhone';
import { useAuth } from '../../../services/session/AuthContext';
import { useAppSelector } from '../../../store/useAppSelector';

export const CODE_SEND_FAILURE = { title: '提示', message: '发送验证码失败，请稍后重试' };

/** Sends the SMS code that confirms a change to the user's account. It always goes to the user's own phone. */
export function useOwnPhoneCode(noPhone = '无法获取当前用户手机号，请重新登录') {
  const { userInfo } = useAuth();
  const code = useSmsCode(CODE_SEND_FAILURE);
  const profile = useAppSelector(({ user }) => user.profile);
  // After a sign-in with WeChat or Apple, the session may have no phone number. Then use the one from the profile,
  // which may have loaded later.
  const phone = userInfo?.phone || profile?.phone || '';

  /** Returns the user's phone number. Without one, shows an alert and returns undefined. */
  const getPhoneOrShowAlert = (missingText = noPhone) =>
    phone.trim() ? phone : void presentAlert('提示', missingText);

  return {
    ...code,
    recipient: phone ? maskPhone(phone) : '未绑定',
    getPhoneOrShowAlert,
    send: (type: SmsCodeType = 'reset_password', missing?: string) => {
      const recipient = getPhoneOrShowAlert(missing);
      if (!recipient) return;
      if (!isMobileNumber(recipient)) return presentAlert('提示', '请输入正确的手机号');
      code.requestCode(() => apiService.sendVerificationCode({ phone: recipient, type }));
    },
  };
}
