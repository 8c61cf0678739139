import { presentAlert } from '../../platform/alerts/alert';
import { openRoute } from '../navigation/openRoute';

/**
 * Shows "please sign in first" with the purpose, such as 收藏 (add to favourites), and a button to the sign-in screen.
 */
export const askToSignIn = (purpose: string) => showSignInDialog(`请先登录后再${purpose}`);

export const showSignInDialog = (message: string) =>
  presentAlert('提示', message, [
    { text: '取消', style: 'cancel' },
    { text: '去登录', onPress: () => openRoute('Login') },
  ]);
