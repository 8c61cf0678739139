import { apiService } from '../../../api/ApiService';
import { isPhoneNumber } from '../../../components/controls/PhoneField';
import { useSmsCode } from '../../../hooks/useSmsCode';
import { showAlert } from '../../../platform/alert';
import { useAuth } from '../../../services/session/AuthContext';

const FAILURE = { title: '提示', message: '发送验证码失败，请稍后重试' };

/** The code that proves a change of the account; it goes to the phone that is signed in. */
export function useAccountCode() {
  const { userInfo } = useAuth();
  const code = useSmsCode(FAILURE);
  const phone = userInfo?.phone ?? '';

  /** The phone that codes go to, or nothing when the user has been told that there is none. */
  const requirePhone = () => (phone.trim() ? phone : void showAlert('提示', '无法获取当前用户手机号，请重新登录'));

  return {
    ...code,
    phone,
    requirePhone,
    send: () => {
      const recipient = requirePhone();
      if (!recipient) return;
      if (!isPhoneNumber(recipient)) return showAlert('提示', '请输入正确的手机号');
      code.ask(() => apiService.sendVerificationCode({ phone: recipient, type: 'reset_password' }));
    },
  };
}

export type AccountCode = ReturnType<typeof useAccountCode>;
