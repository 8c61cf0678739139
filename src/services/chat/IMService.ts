import { v2TIMManager } from '../../platform/chatSdk';
import type { ChatManager } from '../../platform/chatSdk.types';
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

/** The rooms of the service, each in a file of its own beside this one. */
function rooms(sdk: ChatManager, listeners: StartListeners) {
  const state = new ChatState();
  const model = messageModel(state);
  const revoked = revokedIds(state);
  const conversationRoom = conversations(sdk, state, model);
  const historyRoom = history(sdk, state, model, conversationRoom);
  const eventRoom = events(sdk, state, model, listeners, conversationRoom, historyRoom, revoked);
  return {
    ...lifecycle(sdk, state, listeners, eventRoom, revoked),
    ...model,
    ...sending(sdk, state, model, revoked),
    ...revoked,
    ...historyRoom,
    ...eventRoom,
    ...conversationRoom,
    ...clearing(sdk, state, historyRoom),
    ...friends(sdk, state),
  };
}

// oxlint-disable typescript/no-unsafe-declaration-merging, typescript/no-extraneous-class -- the constructor assigns every one of them
export interface IMService extends ReturnType<typeof rooms> {}

/** The app's only way to the chat SDK. Its operations never throw at a screen: a failure is an empty or false answer. */
export class IMService {
  constructor(sdk: ChatManager, listeners = new StartListeners()) {
    Object.assign(this, rooms(sdk, listeners));
  }
}

export const imService = new IMService(v2TIMManager, startListeners);
export default imService;
