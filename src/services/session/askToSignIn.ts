import { showAlert } from '../../platform/alert';
import { openRoute } from '../navigation/openRoute';

/** For a press that needs a session: says what it was for, and leads to the sign-in. */
export const askToSignIn = (purpose: string) =>
  showAlert('提示', `请先登录后再${purpose}`, [
    { text: '取消', style: 'cancel' },
    { text: '去登录', onPress: () => openRoute('Login') },
  ]);
