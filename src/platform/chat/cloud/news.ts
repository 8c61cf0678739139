import type { Conversation } from '@tencentcloud/chat';

import { amongPeople, type Conversations } from './conversations';
import type { History } from './history';
import { asOwnID, asSdkMessage, isGroup, isSaid, type Message } from './messages';
import type { ReadMessages } from './ReadMessages';
import type { Session, Tell } from './Session';

/** Tells the app what happens in the user's conversations, also what the SDK leaves out after the line was down. */
export function news(
  session: Session,
  messages: ReadMessages,
  { recordOf }: Conversations,
  history: History,
  tell: Tell,
) {
  let list: Conversation[] = [];
  /** How each conversation stood when it was last told of; nothing before the first whole list. */
  let told: Map<string, string> | undefined;
  /** More than their last message may have come while the line was down. */
  let interrupted = new Set<string>();
  /** Messages that were found before the SDK has told of them. */
  const found = new Set<string>();

  function tellMessage(message: Message): void {
    messages.add([message]);
    if (!isSaid(message)) return;
    if (message.flow !== 'out' || isGroup(message.conversationID)) {
      return tell('onRecvNewMessage', asSdkMessage(message));
    }
    // What the user has written elsewhere comes as the last message of its conversation.
    const conversation = list.find(({ conversationID }) => conversationID === message.conversationID);
    if (conversation)
      tell('onConversationChanged', [{ ...recordOf(conversation), lastMessage: asSdkMessage(message) }]);
  }

  async function lookForMissed(conversation: Conversation): Promise<void> {
    const { conversationID } = conversation;
    const wasInterrupted = interrupted.delete(conversationID);
    if (!history.isRead(conversationID) || (messages.lastOf(conversation) && !wasInterrupted)) return;
    for (const message of await history.missed(conversationID)) {
      found.add(message.ID);
      tellMessage(message);
    }
  }

  /** Without its id, it would stand in an open conversation twice. */
  const endsWithUnknownOwn = (conversation: Conversation) =>
    conversation.lastMessage.fromAccount === session.userID && !messages.lastOf(conversation);

  async function compare(): Promise<void> {
    const former = told;
    const present = new Map(list.map((each) => [each.conversationID, standingOf(each, messages.lastOf(each))]));
    told = present;
    if (!former) return;
    const gone = [...former.keys()].filter((id) => !present.has(id));
    const isChanged = ({ conversationID: id }: Conversation) => former.get(id) !== present.get(id);
    for (const conversation of list.filter(isChanged)) await lookForMissed(conversation);
    // The SDK may have put newer ones in their place meanwhile.
    const changed = list.filter(isChanged);
    const known = changed.filter((conversation) => !endsWithUnknownOwn(conversation));
    if (known.length > 0) tell('onConversationChanged', known.map(recordOf));
    // The app asks for the list anew.
    if (gone.length > 0 || known.length < changed.length) tell('onConversationDeleted', gone.map(asOwnID));
  }

  session.on('CONVERSATION_LIST_UPDATED', async ({ data, isSyncCompleted }) => {
    // The messages that have changed it are told right after it.
    await Promise.resolve();
    if (!isSyncCompleted) return;
    list = amongPeople(data as Conversation[]);
    await compare();
  });
  session.on('MESSAGE_RECEIVED', ({ data }) => {
    for (const message of data as Message[]) if (!found.delete(message.ID)) tellMessage(message);
  });
  session.on('MESSAGE_REVOKED', ({ data }) =>
    tell(
      'onRecvMessageRevoked',
      (data as Message[]).flatMap((message) => messages.idOf(message) ?? []),
    ),
  );
  session.on('NET_STATE_CHANGE', () => {
    if (!session.isConnected) interrupted = new Set(history.allRead());
  });

  return {
    /** A page of the history may have told which message is the last one of a conversation. */
    compare: () => void (told && compare()),
    forget(): void {
      list = [];
      told = undefined;
      interrupted.clear();
      found.clear();
    },
  };
}

function standingOf(
  { unreadCount, isPinned, remark, userProfile, groupProfile, lastMessage }: Conversation,
  last: Message | undefined,
): string {
  const { lastTime, lastSequence, isRevoked } = lastMessage;
  const { name, nick, avatar } = { ...userProfile, ...groupProfile };
  return JSON.stringify([
    last?.ID,
    lastTime,
    lastSequence,
    isRevoked,
    unreadCount,
    isPinned,
    remark,
    name,
    nick,
    avatar,
  ]);
}
