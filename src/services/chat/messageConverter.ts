/*
 * Turns the SDK's raw messages into the message objects of the app, for single chats and groups.
 * `convertSDKMessageToIMessage` does the main work: it reads the custom payload first, uses it to
 * find the type and the content, and then settles who sent the message, whether it is revoked and
 * what it quotes. The group conversion runs the same steps and adds the group and the sender's
 * details. The current user and the revoked ids come from the shared `state`, which is only read
 * here.
 */
import { readText } from '../../api/core/fields';
import type { SdkMessage } from '../../platform/chat/chatSdk.types';
import { formatTime } from '../formats/formatTime';
import { pickDisplayName } from '../people/displayName';
import type { ChatState } from './ChatState';
import type { IGroupMessage, IMessage, MessageType, OrderData } from './IMessage';
import * as content from './messageContent';

const MSG_STATUS_SEND_FAIL = 3;
const MSG_STATUS_REVOKED = 6;
/** The bit in `msgFlagBits` that marks a revoked message. */
const REVOKED_BIT = 2;
/** Fields that screens use as texts. They must be checked, because the sender's app may have written anything. */
const TEXT_FIELDS = ['content', 'imageUri', 'videoUri', 'videoSnapshotUri', 'voiceUri'] as const;

/**
 * Reads the fields of `state` on each call, so a login or a newly revoked id counts from the next
 * conversion on.
 */
export function createMessageConverter(state: ChatState) {
  // The sender's id decides if there is one; `isSelf` counts only without it. While no user is
  // known, a message with a sender is therefore not the user's own.
  function inferIsMeFromSdkMessage(message: SdkMessage): boolean {
    const sender = extractSdkSenderId(message);
    if (!sender) return isTrue(message.isSelf);
    const me = state.currentUserID.trim();
    return me !== '' && sender === me;
  }

  function isRevoked(message: SdkMessage, text: string): boolean {
    const id = getMessageID(message).trim();
    const { status, msgFlagBits } = message;
    if (id && state.revokedMessageIds.has(id)) return true;
    if (message.isRevoked === true || message.revoked === true) return true;
    if (status === MSG_STATUS_REVOKED || (typeof status === 'string' && /^6$|revoked/i.test(status))) return true;
    // Bits given as a number always count. In another form, such as the text '2', they count only
    // if `elemType` is 0 and the text is empty. Bits 6 contain the marker (6 & 2 = 2), bits 5
    // don't (5 & 2 = 0).
    const bitsCount = typeof msgFlagBits === 'number' || (message.elemType === 0 && text === '');
    return bitsCount && (Number(msgFlagBits) & REVOKED_BIT) !== 0;
  }

  /**
   * Values from the caller replace those of the message. They are needed after sending, because the SDK's response
   * doesn't contain the local file.
   */
  function convertSDKMessageToIMessage(
    message: SdkMessage,
    isMe: boolean,
    givenType?: MessageType,
    imageUri?: string,
    orderData?: OrderData,
    voiceDuration?: number,
    videoUri?: string,
    videoSnapshotUri?: string,
    videoDuration?: number,
  ): IMessage {
    const payload = content.getCustomData(message);
    const type = givenType || content.getMessageType(message, payload);
    const text = content.getMessageContent(message, type, payload);
    // The time is in seconds. A missing or zero timestamp becomes the current time: a clock at
    // 1700000000999 ms gives 1700000000.
    const timestamp = message.timestamp || Math.floor(Date.now() / 1000);
    const isMarkedAsMine = isSet(message.isSelf) ? isTrue(message.isSelf) : isMe;
    const senderId =
      extractSdkSenderId(message) || (isMarkedAsMine ? state.currentUserID : message.userID || 'unknown');
    const reply = parseReply(message);
    // Ids outweigh the flag if both are known: for the user 'me' and the sender 'you', `isMe`
    // becomes false even if the caller passed true.
    const knowsBoth = state.currentUserID !== '' && senderId !== 'unknown';

    // `||` and `??` differ here: an empty `imageUri` from the caller gives way to the message's
    // own, while an empty `videoSnapshotUri` or a duration of 0 is kept.
    const converted: IMessage = {
      id: getMessageID(message) || String(Date.now()),
      type,
      content: text,
      imageUri: imageUri || content.getImageUri(message, payload),
      videoUri: videoUri ?? content.getVideoUri(message, payload),
      videoSnapshotUri: videoSnapshotUri ?? content.getVideoSnapshotUri(message, payload),
      videoDuration: videoDuration ?? content.getVideoDuration(message, payload),
      voiceDuration: voiceDuration ?? content.getVoiceDuration(message),
      voiceUri: content.getVoiceUri(message),
      senderId,
      isMe: knowsBoth ? senderId === state.currentUserID : isMarkedAsMine,
      time: formatTime(timestamp),
      timestamp,
      orderData: orderData || content.getOrderData(message, payload),
      replyToMessageId: reply.messageID,
      replyToAbstract: reply.messageAbstract,
      replyToSender: reply.messageSender,
    };
    // A null fails this check too, as its `typeof` is 'object'. One bad field rejects the whole
    // message, so callers must expect an exception.
    if (TEXT_FIELDS.some((name) => !['string', 'undefined'].includes(typeof converted[name])))
      throw new TypeError('words or addresses are no texts');
    if (isRevoked(message, text)) converted.isRevoked = true;
    if (Object.keys(payload).length > 0) converted.customPayload = payload;
    return converted;
  }

  return {
    extractSdkSenderId,
    inferIsMeFromSdkMessage,

    /** Removes the user's own messages that weren't sent. */
    filterOutSendFailedMessages: (messages: unknown): SdkMessage[] =>
      Array.isArray(messages)
        ? (messages as SdkMessage[]).filter((message) => !(isSendFailed(message) && inferIsMeFromSdkMessage(message)))
        : [],

    convertSDKMessageToIMessage,

    convertSDKMessageToIGroupMessage(message: SdkMessage, isMe: boolean): IGroupMessage {
      const converted = convertSDKMessageToIMessage(message, isMe);
      const senderId = extractSdkSenderId(message) || converted.senderId;
      return {
        ...converted,
        ...(message.groupID && { groupID: message.groupID }),
        senderId,
        senderName: pickDisplayName(senderId, message.nickName),
        senderAvatar: message.faceURL || undefined,
      };
    },

    ...content,
    formatTime,
  };
}

export type MessageConverter = ReturnType<typeof createMessageConverter>;

const isSet = (value: unknown) => value !== undefined && value !== null;
/**
 * Texts such as '0' and 'false' are truthy in JavaScript, but must not count as true here.
 */
const isTrue = (value: unknown) => value === true || value === 1 || value === '1' || value === 'true';

export const getMessageID = ({ msgID, ID }: SdkMessage): string => String(msgID || ID || '');

export const isSendFailed = ({ status }: SdkMessage) => Number(status) === MSG_STATUS_SEND_FAIL;

const extractSdkSenderId = ({ senderID, sender, from }: SdkMessage): string =>
  String(senderID || sender || from || '').trim();

type Reply = Partial<Record<'messageID' | 'messageAbstract' | 'messageSender', string>>;

/** Reads the quoted message from a reply. Accepts only texts, because the sender's app may have written anything. */
function parseReply({ cloudCustomData }: SdkMessage): Reply {
  if (!cloudCustomData) return {};
  try {
    // Custom data without `messageReply` makes this destructuring throw, so it ends in the `catch`
    // like broken JSON, and the message counts as no reply.
    const { messageID, messageAbstract, messageSender } = JSON.parse(cloudCustomData).messageReply as Reply;
    return {
      messageID: readText(messageID) || undefined,
      messageAbstract: readText(messageAbstract) || undefined,
      messageSender: readText(messageSender) || undefined,
    };
  } catch {
    return {};
  }
}
