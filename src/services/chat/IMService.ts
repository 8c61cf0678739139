import { v2TIMManager } from '../../platform/chatSdk';
import type { ChatManager } from '../../platform/chatSdk.types';
import { ChatState } from './ChatState';
import { conversations } from './conversations';
import { lifecycle } from './lifecycle';

/** The rooms of the service, each in a file of its own beside this one. */
function rooms(sdk: ChatManager) {
  const state = new ChatState();
  return {
    ...lifecycle(sdk, state, { started: async () => {}, loggedIn: () => {}, loggedOut: () => {} }),
    ...conversations(sdk, state),
  };
}

// oxlint-disable typescript/no-unsafe-declaration-merging, typescript/no-extraneous-class -- the constructor assigns every one of them
export interface IMService extends ReturnType<typeof rooms> {}

/** The app's only way to the chat SDK. */
export class IMService {
  constructor(sdk: ChatManager) {
    Object.assign(this, rooms(sdk));
  }
}

export const imService = new IMService(v2TIMManager);
export default imService;
