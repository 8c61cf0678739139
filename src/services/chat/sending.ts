import {
  CODE,
  type ChatManager,
  type SdkAnswer,
  type SdkMessage,
  type SdkResult,
} from '../../platform/chat/chatSdk.types';
import type { ChatState } from './ChatState';
import type { CustomPayload, IGroupMessage, IMessage } from './IMessage';
import type { MessageModel } from './messageModel';
import { getReplyAbstract, getReplyElemType, replyData, type Quoted } from './replyData';
import type { RevokedIdsPart } from './revokedIds';
import { succeeds } from './succeeds';

const TOO_LARGE = '视频文件过大，当前限制 28MB，请选择更短的视频';
const NOT_SIGNED = '视频上传失败：签名校验失败，请稍后重试。若持续出现请联系管理员检查 IM 上传配置。';

type Given = Partial<IMessage>;

export type NewMessage =
  { text: string } | { imagePath: string } | { voicePath: string; seconds: number } | { payload: CustomPayload };

/** The message as the service has it, or why it did not go out. Without a code nobody knows. */
export type SendOutcome = { message: IMessage | IGroupMessage } | { code?: number };

/** What conversations send leaves by way of their outbox, which calls `createMessage` and then `sendCreatedMessage`. */
export function sending(
  sdk: ChatManager,
  state: ChatState,
  model: MessageModel,
  { _addRevokedMessageId }: RevokedIdsPart,
) {
  const manager = () => sdk.getMessageManager();

  /** The sent message, with what only the sender knows about it. */
  const asOwn = (message: SdkMessage, given: Given): IMessage =>
    model.convertSDKMessageToIMessage(
      message,
      true,
      given.type,
      given.imageUri,
      given.orderData,
      given.voiceDuration,
      given.videoUri,
      given.videoSnapshotUri,
      given.videoDuration,
    );

  async function toUser(send: () => SdkAnswer<SdkMessage>, given: Given = {}): Promise<IMessage | null> {
    state.lastSendError = null;
    if (!state.isLoggedIn) return null;
    try {
      const { code, desc, data } = await send();
      if (code === 0 && data) return asOwn(data, given);
      state.lastSendError = { code, desc: desc || 'unknown' };
    } catch (error) {
      state.lastSendError = { desc: error instanceof Error ? error.message : String(error) };
    }
    return null;
  }

  async function toGroup(send: () => SdkAnswer<SdkMessage>): Promise<IGroupMessage | null> {
    if (!state.isLoggedIn) return null;
    try {
      const { code, data } = await send();
      return code === 0 && data ? model.convertSDKMessageToIGroupMessage(data, true) : null;
    } catch {
      return null;
    }
  }

  function create(content: NewMessage): SdkAnswer<{ id?: string }> {
    if ('text' in content) return manager().createTextMessage(content.text);
    if ('imagePath' in content) return manager().createImageMessage(content.imagePath);
    if ('payload' in content) return manager().createCustomMessage(JSON.stringify(content.payload));
    return manager().createSoundMessage(content.voicePath, content.seconds);
  }

  /** The second of two steps: the message was made, with its file; now it goes to a user or to a group. */
  async function sendCreated(
    creation: SdkAnswer<{ id?: string }>,
    to: { receiver?: string; groupID?: string; cloudCustomData?: string },
  ): Promise<SdkResult<SdkMessage>> {
    const created = await creation;
    if (created.code !== 0 || !created.data?.id) return { code: created.code, desc: created.desc };
    return manager().sendMessage({ id: created.data.id, receiver: '', groupID: '', ...to });
  }

  return {
    getLastSendError: () => state.lastSendError,

    /**
     * Makes a message and yields its id, under which it can be sent as often as it takes: it arrives once. Without an id
     * its file could not be stored.
     */
    async createMessage(content: NewMessage): Promise<{ id?: string; code?: number }> {
      try {
        const { code, data } = await create(content);
        return code === 0 ? { id: data?.id } : { code };
      } catch {
        return {};
      }
    },

    /**
     * Sends what `createMessage` has made to a user or a group, as long as it is wanted. `id` differs from `made` where an
     * earlier run may have sent it.
     */
    async sendCreatedMessage(
      { id, made }: { id: string; made: string },
      conversationID: string,
      quoted?: Quoted,
      isWanted?: () => boolean,
    ): Promise<SendOutcome> {
      if (!state.isLoggedIn) return { code: CODE.NOT_LOGGED_IN };
      const isGroup = conversationID.startsWith('group_');
      const partner = conversationID.slice(conversationID.indexOf('_') + 1);
      const to = isGroup ? { receiver: '', groupID: partner } : { receiver: partner, groupID: '' };
      const quote = quoted && { cloudCustomData: replyData(quoted) };
      const former = id !== made && { formerID: id };
      try {
        const { code, data } = await manager().sendMessage({ id: made, ...former, ...to, ...quote, isWanted });
        if (code !== 0 || !data) return { code };
        return { message: isGroup ? model.convertSDKMessageToIGroupMessage(data, true) : asOwn(data, {}) };
      } catch {
        return {};
      }
    },

    // No screen uses the sends below: they pass by the outbox, so that nothing keeps what doesn't get through, nor its
    // order. They yield the message, or null: then `getLastSendError` may know why.

    sendTextMessage: (receiver: string, text: string) => toUser(() => sdk.sendC2CTextMessage(text, receiver)),

    sendImageMessage: (receiver: string, path: string) =>
      toUser(() => sendCreated(manager().createImageMessage(path), { receiver }), { type: 'image', imageUri: path }),

    /** Fails with a text for the user when the video is too large or may not be stored. */
    async sendVideoMessage(
      receiver: string,
      path: string,
      videoDuration: number,
      snapshotPath?: string,
    ): Promise<IMessage | null> {
      const type = path.toLowerCase().endsWith('.mov') ? 'mov' : 'mp4';
      const cover = snapshotPath?.trim() ? snapshotPath : path;
      const create = () => manager().createVideoMessage(path, type, Math.round(videoDuration), cover);
      let reason = '';
      const send = async () => {
        const result = await sendCreated(create(), { receiver });
        reason = result.desc;
        return result;
      };
      const sent = await toUser(send, { type: 'video', videoUri: path, videoDuration });
      if (!sent && /file\s*size\s*ex[cs]eeds?\s*limit/i.test(reason)) throw new Error(TOO_LARGE);
      if (!sent && /cos-signature|failed to sign/i.test(reason)) throw new Error(NOT_SIGNED);
      return sent;
    },

    sendVoiceMessage: (receiver: string, path: string, voiceDuration: number) =>
      toUser(() => sendCreated(manager().createSoundMessage(path, voiceDuration), { receiver }), {
        type: 'voice',
        voiceDuration,
      }),

    sendCustomMessage: (receiver: string, payload: object) =>
      toUser(() => sdk.sendC2CCustomMessage(JSON.stringify(payload), receiver), { type: 'order', orderData: payload }),

    sendImageMessageByCosUrl: (receiver: string, url: string) =>
      toUser(() => sdk.sendC2CCustomMessage(JSON.stringify({ type: 'image', url }), receiver), {
        type: 'image',
        imageUri: url,
      }),

    sendVideoMessageByCosUrl(
      receiver: string,
      url: string,
      videoDuration: number,
      snapshotUrl = '',
    ): Promise<IMessage | null> {
      const payload = { type: 'video', url, duration: Math.round(videoDuration), snapshotUrl };
      return toUser(() => sdk.sendC2CCustomMessage(JSON.stringify(payload), receiver), {
        type: 'video',
        videoUri: url,
        videoSnapshotUri: snapshotUrl,
        videoDuration,
      });
    },

    sendReplyMessage: (receiver: string, text: string, quoted: IMessage) =>
      toUser(() => sendCreated(manager().createTextMessage(text), { receiver, cloudCustomData: replyData(quoted) })),
    _getReplyAbstract: getReplyAbstract,
    _getReplyElemType: getReplyElemType,

    sendGroupTextMessage: (groupID: string, text: string) => toGroup(() => sdk.sendGroupTextMessage(text, groupID)),

    sendGroupImageMessage: (groupID: string, path: string) =>
      toGroup(() => sendCreated(manager().createImageMessage(path), { groupID })),

    sendGroupCustomMessage: (groupID: string, payload: object) =>
      toGroup(() => sdk.sendGroupCustomMessage(JSON.stringify(payload), groupID)),

    async revokeMessage(messageID: string): Promise<boolean> {
      const id = String(messageID ?? '').trim();
      if (!state.isLoggedIn || !id || !(await succeeds(() => manager().revokeMessage(id)))) return false;
      _addRevokedMessageId(id);
      return true;
    },

    async getVoiceMessageOnlineUrl(messageID: string): Promise<string | null> {
      try {
        const { code, data } = await manager().getMessageOnlineUrl(messageID);
        return (code === 0 && data?.soundElem?.url) || null;
      } catch {
        return null;
      }
    },
  };
}
