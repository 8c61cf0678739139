import { CODE, type SdkResult } from '../chatSdk.types';
import { conversations } from './conversations';
import { friends } from './friends';
import { history } from './history';
import { news } from './news';
import { ReadMessages } from './ReadMessages';
import { sending } from './sending';
import { Session, type Tell } from './Session';

/** The chat SDK's operations over the vendor's cloud. What they know is one user's, and goes when another comes. */
export function operationsOf(appID: number, tell: Tell) {
  const messages = new ReadMessages();
  const session = new Session(appID, tell, () => {
    messages.clear();
    for (const part of parts) part.forget();
  });
  const historyPart = history(session, messages, () => newsPart.compare());
  const conversationPart = conversations(session, messages);
  const sendingPart = sending(session, messages, historyPart);
  const friendPart = friends(session);
  const newsPart = news(session, messages, conversationPart, historyPart, tell);
  const parts = [historyPart, sendingPart, friendPart, newsPart];

  return {
    login: (userID: string, userSig: string) => session.login(userID, userSig),
    /** The service hears of it by itself. */
    async logout(): Promise<SdkResult> {
      session.close();
      return { code: CODE.OK, desc: '' };
    },
    ...conversationPart.operations,
    ...historyPart,
    ...sendingPart,
    ...friendPart,
  };
}

export type Operations = ReturnType<typeof operationsOf>;
