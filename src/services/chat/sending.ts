import {
  CODE,
  type ChatManager,
  type SdkAnswer,
  type SdkMessage,
  type SdkResult,
} from '../../platform/chat/chatSdk.types';
import { trySdkCall } from './callSdk';
import type { ChatState } from './ChatState';
import type { CustomPayload, IGroupMessage, IMessage } from './IMessage';
import type { MessageConverter } from './messageConverter';
import { createReplyData, getReplyAbstract, getReplyElemType, type QuotedMessage } from './replyData';
import type { RevokedIdsPart } from './revokedIds';

const TOO_LARGE_TEXT = '视频文件过大，当前限制 28MB，请选择更短的视频';
const SIGNATURE_FAILED_TEXT = '视频上传失败：签名校验失败，请稍后重试。若持续出现请联系管理员检查 IM 上传配置。';

type LocalData = Partial<IMessage>;

export type NewMessage =
  { text: string } | { imagePath: string } | { voicePath: string; seconds: number } | { payload: CustomPayload };

/** The sent message, or the error code if sending has failed. Without a code, the reason is unknown. */
export type SendOutcome = { message: IMessage | IGroupMessage } | { code?: number };

/**
 * Sends and revokes messages. Chat screens use the outbox, which calls `createMessage` and then `sendCreatedMessage`.
 */
export function createSendingPart(
  sdk: ChatManager,
  state: ChatState,
  converter: MessageConverter,
  { _addRevokedMessageId }: RevokedIdsPart,
) {
  const manager = () => sdk.getMessageManager();

  /**
   * Converts the SDK's response after sending into the app's message. Adds data that only the sender has, such as the
   * path of the local file.
   */
  const convertSentMessage = (message: SdkMessage, localData: LocalData): IMessage =>
    converter.convertSDKMessageToIMessage(
      message,
      true,
      localData.type,
      localData.imageUri,
      localData.orderData,
      localData.voiceDuration,
      localData.videoUri,
      localData.videoSnapshotUri,
      localData.videoDuration,
    );

  async function sendToUser(send: () => SdkAnswer<SdkMessage>, localData: LocalData = {}): Promise<IMessage | null> {
    state.lastSendError = null;
    if (!state.isLoggedIn) return null;
    try {
      const { code, desc, data } = await send();
      if (code === 0 && data) return convertSentMessage(data, localData);
      state.lastSendError = { code, desc: desc || 'unknown' };
    } catch (error) {
      state.lastSendError = { desc: error instanceof Error ? error.message : String(error) };
    }
    return null;
  }

  async function sendToGroup(send: () => SdkAnswer<SdkMessage>): Promise<IGroupMessage | null> {
    if (!state.isLoggedIn) return null;
    try {
      const { code, data } = await send();
      return code === 0 && data ? converter.convertSDKMessageToIGroupMessage(data, true) : null;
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

  /** Waits until the message is created and its file is uploaded. Then sends the message to a user or a group. */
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
     * Creates a message and returns its id. If the message is sent several times under this id to the same user or
     * group, it is delivered only once.
     *
     * Returns no id if that fails, for example because the file can't be uploaded.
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
     * Sends a message that `createMessage` has created. `isWanted` is called before a delayed send, and can stop it.
     *
     * `createdID` is the id from this run of the app. `id` differs from it if an earlier run may already have sent the
     * message.
     */
    async sendCreatedMessage(
      { id, createdID }: { id: string; createdID: string },
      conversationID: string,
      quoted?: QuotedMessage,
      isWanted?: () => boolean,
    ): Promise<SendOutcome> {
      if (!state.isLoggedIn) return { code: CODE.NOT_LOGGED_IN };
      const isGroup = conversationID.startsWith('group_');
      const partner = conversationID.slice(conversationID.indexOf('_') + 1);
      const to = isGroup ? { receiver: '', groupID: partner } : { receiver: partner, groupID: '' };
      const quote = quoted && { cloudCustomData: createReplyData(quoted) };
      const former = id !== createdID && { formerID: id };
      try {
        const { code, data } = await manager().sendMessage({ id: createdID, ...former, ...to, ...quote, isWanted });
        if (code !== 0 || !data) return { code };
        return {
          message: isGroup ? converter.convertSDKMessageToIGroupMessage(data, true) : convertSentMessage(data, {}),
        };
      } catch {
        return {};
      }
    },

    // No screen uses the functions below whose names begin with `send`. They bypass the outbox, so a failed message
    // would be lost, and messages could arrive in the wrong order. They return the message, or null after a failure.
    // Then `getLastSendError` may return the reason.

    sendTextMessage: (receiver: string, text: string) => sendToUser(() => sdk.sendC2CTextMessage(text, receiver)),

    sendImageMessage: (receiver: string, path: string) =>
      sendToUser(() => sendCreated(manager().createImageMessage(path), { receiver }), {
        type: 'image',
        imageUri: path,
      }),

    /** Throws an error with a text for the user if the video is too large, or if the upload isn't allowed. */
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
      const sent = await sendToUser(send, { type: 'video', videoUri: path, videoDuration });
      if (!sent && /file\s*size\s*ex[cs]eeds?\s*limit/i.test(reason)) throw new Error(TOO_LARGE_TEXT);
      if (!sent && /cos-signature|failed to sign/i.test(reason)) throw new Error(SIGNATURE_FAILED_TEXT);
      return sent;
    },

    sendVoiceMessage: (receiver: string, path: string, voiceDuration: number) =>
      sendToUser(() => sendCreated(manager().createSoundMessage(path, voiceDuration), { receiver }), {
        type: 'voice',
        voiceDuration,
      }),

    sendCustomMessage: (receiver: string, payload: object) =>
      sendToUser(() => sdk.sendC2CCustomMessage(JSON.stringify(payload), receiver), {
        type: 'order',
        orderData: payload,
      }),

    sendImageMessageByCosUrl: (receiver: string, url: string) =>
      sendToUser(() => sdk.sendC2CCustomMessage(JSON.stringify({ type: 'image', url }), receiver), {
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
      return sendToUser(() => sdk.sendC2CCustomMessage(JSON.stringify(payload), receiver), {
        type: 'video',
        videoUri: url,
        videoSnapshotUri: snapshotUrl,
        videoDuration,
      });
    },

    sendReplyMessage: (receiver: string, text: string, quoted: IMessage) =>
      sendToUser(() =>
        sendCreated(manager().createTextMessage(text), { receiver, cloudCustomData: createReplyData(quoted) }),
      ),
    _getReplyAbstract: getReplyAbstract,
    _getReplyElemType: getReplyElemType,

    sendGroupTextMessage: (groupID: string, text: string) => sendToGroup(() => sdk.sendGroupTextMessage(text, groupID)),

    sendGroupImageMessage: (groupID: string, path: string) =>
      sendToGroup(() => sendCreated(manager().createImageMessage(path), { groupID })),

    sendGroupCustomMessage: (groupID: string, payload: object) =>
      sendToGroup(() => sdk.sendGroupCustomMessage(JSON.stringify(payload), groupID)),

    async revokeMessage(messageID: string): Promise<boolean> {
      const id = String(messageID ?? '').trim();
      if (!state.isLoggedIn || !id || !(await trySdkCall(() => manager().revokeMessage(id)))) return false;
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
