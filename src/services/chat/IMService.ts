import { v2TIMManager } from '../../platform/chat/chatSdk';
import type { ChatManager } from '../../platform/chat/chatSdk.types';
import { ChatState } from './ChatState';
import { clearing } from './clearing';
import { conversations } from './conversations';
import { events } from './events';
import { friends } from './friends';
import { history } from './history';
import { lifecycle } from './lifecycle';
import { messageModel } from './messageModel';
import { revokedIds } from './revokedIds';
import { sending } from './sending';
import { StartListeners, startListeners } from './startListeners';

/** The parts of the service, each in a file of its own beside this one. */
function parts(sdk: ChatManager, listeners: StartListeners) {
  const state = new ChatState();
  const model = messageModel(state);
  const revoked = revokedIds(state);
  const conversationPart = conversations(sdk, state, model);
  const historyPart = history(sdk, state, model, conversationPart);
  const clearingPart = clearing(sdk, state, historyPart);
  const eventPart = events(sdk, state, model, listeners, conversationPart, historyPart, clearingPart, revoked);
  return {
    ...lifecycle(sdk, state, listeners, conversationPart, eventPart, revoked),
    ...model,
    ...sending(sdk, state, model, revoked),
    ...revoked,
    ...historyPart,
    ...eventPart,
    ...conversationPart,
    ...clearingPart,
    ...friends(sdk, state, conversationPart),
  };
}

// oxlint-disable typescript/no-unsafe-declaration-merging, typescript/no-extraneous-class -- the constructor assigns every one of them
export interface IMService extends ReturnType<typeof parts> {}

/** The app's only way to the chat SDK. Its operations never throw at a screen: a failure is an empty or false answer. */
export class IMService {
  constructor(sdk: ChatManager, listeners = new StartListeners()) {
    Object.assign(this, parts(sdk, listeners));
  }
}

export const imService = new IMService(v2TIMManager, startListeners);
export default imService;
