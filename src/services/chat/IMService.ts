import { v2TIMManager } from '../../platform/chat/chatSdk';
import type { ChatManager } from '../../platform/chat/chatSdk.types';
import { ChatState } from './ChatState';
import { createConversationPart } from './conversations';
import { createDeletionPart } from './deletion';
import { EarlyListeners, earlyListeners } from './earlyListeners';
import { createEventPart } from './events';
import { createContactPart } from './friends';
import { createHistoryPart } from './history';
import { createLifecyclePart } from './lifecycle';
import { createMessageConverter } from './messageConverter';
import { createRevokedIdsPart } from './revokedIds';
import { createSendingPart } from './sending';

/** Creates the parts of the service. Each part has its own file in this folder. */
function createParts(sdk: ChatManager, listeners: EarlyListeners) {
  const state = new ChatState();
  const converter = createMessageConverter(state);
  const revoked = createRevokedIdsPart(state);
  const conversationPart = createConversationPart(sdk, state, converter);
  const historyPart = createHistoryPart(sdk, state, converter, conversationPart);
  const deletionPart = createDeletionPart(sdk, state, historyPart);
  const eventPart = createEventPart(
    sdk,
    state,
    converter,
    listeners,
    conversationPart,
    historyPart,
    deletionPart,
    revoked,
  );
  return {
    ...createLifecyclePart(sdk, state, listeners, conversationPart, eventPart, revoked),
    ...converter,
    ...createSendingPart(sdk, state, converter, revoked),
    ...revoked,
    ...historyPart,
    ...eventPart,
    ...conversationPart,
    ...deletionPart,
    ...createContactPart(sdk, state, conversationPart),
  };
}

// oxlint-disable typescript/no-unsafe-declaration-merging, typescript/no-extraneous-class -- the constructor assigns every one of them
export interface IMService extends ReturnType<typeof createParts> {}

/**
 * Gives screens access to the chat SDK. The methods that screens use never throw: after a failure they return `false`
 * or an empty result.
 *
 * No screen uses the methods whose names begin with `_`, nor the `send…` methods except `sendCreatedMessage`.
 */
export class IMService {
  constructor(sdk: ChatManager, listeners = new EarlyListeners()) {
    Object.assign(this, createParts(sdk, listeners));
  }
}

export const imService = new IMService(v2TIMManager, earlyListeners);
export default imService;
