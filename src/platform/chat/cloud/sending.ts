import type { ChatSDK } from '@tencentcloud/chat';

import { getUploadTimeoutMs } from '../../objectStorage/uploadTimeout';
import { openLocalFile, type LocalFile } from '../../storage/localFiles';
import { CODE, type ChatManager, type MessageManager, type SdkMessage, type SdkResult } from '../chatSdk.types';
import type { HistoryOperations } from './history';
import type { MessageCache } from './MessageCache';
import { getGroupConversationID, getUserConversationID, toSdkMessage, type Message } from './messages';
import { RESPONSE_TIMEOUT_MS, type Session } from './Session';
import { Uploader } from './Uploader';

type Kind = 'Text' | 'Custom' | 'Image' | 'Audio' | 'Video';

/**
 * A message that was created, but may not have been sent yet. The SDK can create its own message object only when the
 * receiver is known.
 */
interface Draft {
  kind: Kind;
  payload: object;
  /** Path of the message's file on this phone. */
  path?: string;
  limitMs: number;
  /** The message object that was given to the SDK, which may have sent it already. */
  message?: Message;
  /** The SDK instance that has created `message`. Other instances can't find the message's file. */
  createdBy?: ChatSDK;
}

type Outgoing = Parameters<MessageManager['sendMessage']>[0];

const NO_UPLOAD_ADDRESS = 2041;
const UPLOAD_FAILED = 2400;

/** A message id consists of the sender's number, the creation time and a random number. */
const MESSAGE_ID = /^\d+-(\d+)-(\d+)$/;

/**
 * Creates the SDK operations that create and send messages. If a message is sent again, it keeps its id, so that the
 * server delivers it only once.
 */
export function createSendingOperations(
  session: Session,
  messageCache: MessageCache,
  historyOperations: HistoryOperations,
) {
  const drafts = new Map<string, Draft>();

  /** Stores a draft and returns its id. The id is taken from an SDK message that is never sent. */
  async function create(draft: Draft): Promise<SdkResult<{ id: string }>> {
    const { data, ...result } = await session.call(async (chat, { CONV_C2C }) => {
      const nothing = { to: session.userID, conversationType: CONV_C2C, payload: { text: '-' } };
      return { data: await chat.createTextMessage(nothing) };
    });
    if (!data) return result;
    drafts.set(data.ID, draft);
    return { ...result, data: { id: data.ID } };
  }

  const createWithoutFile = (kind: Kind, payload: object) => create({ kind, payload, limitMs: RESPONSE_TIMEOUT_MS });

  async function createWithFile(
    kind: Kind,
    path: string,
    describe: (file: LocalFile) => object,
  ): Promise<SdkResult<{ id?: string }>> {
    try {
      const file = await openLocalFile(path);
      const name = path.slice(path.lastIndexOf('/') + 1);
      const payload = { file: { uri: path, fileName: name, fileSize: file.size, ...describe(file) } };
      return await create({ kind, payload, path, limitMs: RESPONSE_TIMEOUT_MS + getUploadTimeoutMs(file.size) });
    } catch (error) {
      return { code: CODE.FILE_FAILED, desc: String(error) };
    }
  }

  async function send(outgoing: Outgoing): Promise<SdkResult<SdkMessage>> {
    const { id, formerID = id, receiver, groupID, cloudCustomData = '', isWanted = () => true } = outgoing;
    const draft = drafts.get(id);
    if (!draft) return { code: CODE.INVALID, desc: 'message cannot be nil' };
    // Don't give the SDK a message without a connection: it would send the message later, even if the user has deleted
    // it by then.
    if (!session.isConnected && !((await session.waitForConnection()) && isWanted()))
      return { code: CODE.NO_NETWORK, desc: 'network unavailable' };

    const [clientTime, random] = (MESSAGE_ID.exec(formerID) ?? MESSAGE_ID.exec(id) ?? []).slice(1).map(Number);
    if (draft.message || formerID !== id) {
      const conversationID = groupID ? getGroupConversationID(groupID) : getUserConversationID(receiver);
      const { data, ...result } = await historyOperations.findOnServer(conversationID, formerID, clientTime!);
      if (result.code !== CODE.OK) return result;
      if (data) return completeSend(id, data);
    }
    // `isWanted` only decides about delayed sends, and this send isn't delayed. If `isWanted` returns `false` already
    // now, don't ask it again after the upload, because the message must be sent anyway.
    if (draft.path) Uploader.wantedChecks.set(draft.path, isWanted() ? isWanted : () => true);
    const { data, ...result } = await session.call<{ message: Message }>(async (chat, { CONV_C2C, CONV_GROUP }) => {
      // The server recognises a repeated message only if it is identical. So send the same object again.
      if (draft.message && draft.createdBy === chat)
        return chat.resendMessage(Object.assign(draft.message, { cloudCustomData }));
      const to = { to: groupID || receiver, conversationType: groupID ? CONV_GROUP : CONV_C2C };
      // Copy the payload, because the SDK replaces the file in it.
      const payload = { ...draft.payload };
      const options = { ...to, clientTime, random, cloudCustomData, payload };
      draft.message = (await chat[`create${draft.kind}Message`](options)) as Message;
      draft.createdBy = chat;
      messageCache.add([draft.message]);
      return chat.sendMessage(draft.message);
    }, draft.limitMs);
    return data ? completeSend(id, data.message) : { ...result, code: await getFailureCode(result.code, draft) };
  }

  function completeSend(id: string, message: Message): SdkResult<SdkMessage> {
    drafts.delete(id);
    messageCache.add([message]);
    return { code: CODE.OK, desc: '', data: toSdkMessage(message) };
  }

  /** Returns the app's code for a failed send. The SDK uses the same code for a refused file and a lost connection. */
  async function getFailureCode(code: number, { path = '' }: Draft): Promise<number> {
    if (code === UPLOAD_FAILED) return Uploader.filesWithoutResponse.has(path) ? CODE.NO_NETWORK : CODE.FILE_FAILED;
    if (code === NO_UPLOAD_ADDRESS) return (await session.isServerReachable()) ? CODE.FILE_FAILED : CODE.NO_NETWORK;
    return code;
  }

  async function createAndSend(kind: Kind, payload: object, to: { receiver?: string; groupID?: string }) {
    const { data, ...result } = await createWithoutFile(kind, payload);
    return data ? send({ id: data.id, receiver: '', groupID: '', ...to }) : result;
  }

  return {
    createTextMessage: (text) => createWithoutFile('Text', { text }),
    createCustomMessage: (data) => createWithoutFile('Custom', { data }),
    createImageMessage: (path) => createWithFile('Image', path, ({ type }) => ({ type: type || 'image/jpeg' })),
    createSoundMessage: (path, seconds) => createWithFile('Audio', path, () => ({ duration: seconds * 1000 })),
    createVideoMessage: (path, type, duration) =>
      createWithFile('Video', path, () => ({ type: `video/${type}`, duration })),
    sendMessage: send,

    sendC2CTextMessage: (text, receiver) => createAndSend('Text', { text }, { receiver }),
    sendC2CCustomMessage: (data, receiver) => createAndSend('Custom', { data }, { receiver }),
    sendGroupTextMessage: (text, groupID) => createAndSend('Text', { text }, { groupID }),
    sendGroupCustomMessage: (data, groupID) => createAndSend('Custom', { data }, { groupID }),

    reset(): void {
      drafts.clear();
      Uploader.wantedChecks.clear();
    },
  } satisfies Partial<MessageManager & ChatManager> & { reset: () => void };
}
