import type { ChatSDK } from '@tencentcloud/chat';

import { uploadLimitMs } from '../../objectStorage/uploading';
import { openLocalFile, type LocalFile } from '../../storage/localFiles';
import { CODE, type ChatManager, type MessageManager, type SdkMessage, type SdkResult } from '../chatSdk.types';
import type { History } from './history';
import { asSdkMessage, inGroup, withUser, type Message } from './messages';
import type { ReadMessages } from './ReadMessages';
import { ANSWER_LIMIT_MS, type Session } from './Session';
import { Uploader } from './Uploader';

type Kind = 'Text' | 'Custom' | 'Image' | 'Audio' | 'Video';

/** What is to be sent. The SDK makes a message only for its receiver, who isn't known yet. */
interface Draft {
  kind: Kind;
  payload: object;
  /** Its file lies here. */
  path?: string;
  limitMs: number;
  /** As it was handed to the SDK, which may have sent it. */
  message?: Message;
  /** The SDK of that login: no other one finds the message's file. */
  madeBy?: ChatSDK;
}

type Outgoing = Parameters<MessageManager['sendMessage']>[0];

const NO_PLACE = 2041;
const NOT_STORED = 2400;

/** A message's id consists of its sender's number, when it was made, and a random number. */
const MADE = /^\d+-(\d+)-(\d+)$/;

/** Messages on their way out. Whoever sends one again names it as before, so that it arrives once. */
export function sending(session: Session, messages: ReadMessages, history: History) {
  const drafts = new Map<string, Draft>();

  /** The id comes from a message that never leaves. */
  async function create(draft: Draft): Promise<SdkResult<{ id: string }>> {
    const { data, ...result } = await session.ask(async (chat, { CONV_C2C }) => {
      const nothing = { to: session.userID, conversationType: CONV_C2C, payload: { text: '-' } };
      return { data: await chat.createTextMessage(nothing) };
    });
    if (!data) return result;
    drafts.set(data.ID, draft);
    return { ...result, data: { id: data.ID } };
  }

  const say = (kind: Kind, payload: object) => create({ kind, payload, limitMs: ANSWER_LIMIT_MS });

  async function show(
    kind: Kind,
    path: string,
    describe: (file: LocalFile) => object,
  ): Promise<SdkResult<{ id?: string }>> {
    try {
      const file = await openLocalFile(path);
      const name = path.slice(path.lastIndexOf('/') + 1);
      const payload = { file: { uri: path, fileName: name, fileSize: file.size, ...describe(file) } };
      return await create({ kind, payload, path, limitMs: ANSWER_LIMIT_MS + uploadLimitMs(file.size) });
    } catch (error) {
      return { code: CODE.FILE_FAILED, desc: String(error) };
    }
  }

  async function send(outgoing: Outgoing): Promise<SdkResult<SdkMessage>> {
    const { id, formerID = id, receiver, groupID, cloudCustomData = '', isWanted = () => true } = outgoing;
    const draft = drafts.get(id);
    if (!draft) return { code: CODE.INVALID, desc: 'message cannot be nil' };
    // What the SDK has, it may send whenever the line is back.
    if (!session.isConnected && !((await session.isReached()) && isWanted()))
      return { code: CODE.NO_NETWORK, desc: 'network unavailable' };

    const [clientTime, random] = (MADE.exec(formerID) ?? MADE.exec(id) ?? []).slice(1).map(Number);
    if (draft.message || formerID !== id) {
      const conversationID = groupID ? inGroup(groupID) : withUser(receiver);
      const { data, ...result } = await history.find(conversationID, formerID, clientTime!);
      if (result.code !== CODE.OK) return result;
      if (data) return arrived(id, data);
    }
    // Without it from the beginning, it means "now or not at all".
    if (draft.path) Uploader.isWanted.set(draft.path, isWanted() ? isWanted : () => true);
    const { data, ...result } = await session.ask<{ message: Message }>(async (chat, { CONV_C2C, CONV_GROUP }) => {
      // The service knows a second one only when it is the very same.
      if (draft.message && draft.madeBy === chat)
        return chat.resendMessage(Object.assign(draft.message, { cloudCustomData }));
      const to = { to: groupID || receiver, conversationType: groupID ? CONV_GROUP : CONV_C2C };
      // The SDK puts a file of its own in place of the one in there.
      const payload = { ...draft.payload };
      const options = { ...to, clientTime, random, cloudCustomData, payload };
      draft.message = (await chat[`create${draft.kind}Message`](options)) as Message;
      draft.madeBy = chat;
      messages.add([draft.message]);
      return chat.sendMessage(draft.message);
    }, draft.limitMs);
    return data ? arrived(id, data.message) : { ...result, code: await meaningOf(result.code, draft) };
  }

  function arrived(id: string, message: Message): SdkResult<SdkMessage> {
    drafts.delete(id);
    messages.add([message]);
    return { code: CODE.OK, desc: '', data: asSdkMessage(message) };
  }

  /** The SDK doesn't tell a file that was refused from a line that broke. */
  async function meaningOf(code: number, { path = '' }: Draft): Promise<number> {
    if (code === NOT_STORED) return Uploader.unanswered.has(path) ? CODE.NO_NETWORK : CODE.FILE_FAILED;
    if (code === NO_PLACE) return (await session.isHeard()) ? CODE.FILE_FAILED : CODE.NO_NETWORK;
    return code;
  }

  async function sendNow(kind: Kind, payload: object, to: { receiver?: string; groupID?: string }) {
    const { data, ...result } = await say(kind, payload);
    return data ? send({ id: data.id, receiver: '', groupID: '', ...to }) : result;
  }

  return {
    createTextMessage: (text) => say('Text', { text }),
    createCustomMessage: (data) => say('Custom', { data }),
    createImageMessage: (path) => show('Image', path, ({ type }) => ({ type: type || 'image/jpeg' })),
    createSoundMessage: (path, seconds) => show('Audio', path, () => ({ duration: seconds * 1000 })),
    createVideoMessage: (path, type, duration) => show('Video', path, () => ({ type: `video/${type}`, duration })),
    sendMessage: send,

    sendC2CTextMessage: (text, receiver) => sendNow('Text', { text }, { receiver }),
    sendC2CCustomMessage: (data, receiver) => sendNow('Custom', { data }, { receiver }),
    sendGroupTextMessage: (text, groupID) => sendNow('Text', { text }, { groupID }),
    sendGroupCustomMessage: (data, groupID) => sendNow('Custom', { data }, { groupID }),

    forget(): void {
      drafts.clear();
      Uploader.isWanted.clear();
    },
  } satisfies Partial<MessageManager & ChatManager> & { forget: () => void };
}
