import { presentAlert } from '../../platform/alerts/alert';
import { openRoute } from '../navigation/openRoute';

/** For a press that needs a session: says what it was for, and leads to the sign-in. */
export const askToSignIn = (purpose: string) => offerSignIn(`请先登录后再${purpose}`);

/** The same in a sentence of its own. */
export const offerSignIn = (message: string) =>
  presentAlert('提示', message, [
    { text: '取消', style: 'cancel' },
    { text: '去登录', onPress: () => openRoute('Login') },
  ]);
