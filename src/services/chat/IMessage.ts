export type MessageType = 'text' | 'emoji' | 'image' | 'voice' | 'video' | 'order' | 'custom';

/** The order as the sender's app has written it into the message. */
export interface OrderData {
  orderId?: string | number;
  shopName?: string;
  status?: string;
  totalPrice?: string | number;
  products?: { id?: string | number; name?: string; image?: string; price?: string | number }[];
}

/** The data of a custom message. `type` names the kind of message, such as "order". */
export type CustomPayload = { type?: string } & Record<string, unknown>;

/** A chat message in the app's own format. */
export interface IMessage {
  id: string;
  type: MessageType;
  /** The text that is shown. For media, a placeholder such as "图片" (image). */
  content: string;
  imageUri?: string;
  videoUri?: string;
  videoSnapshotUri?: string;
  /** In seconds, like `voiceDuration` and `timestamp`. */
  videoDuration?: number;
  voiceDuration?: number;
  voiceUri?: string;
  senderId: string;
  isMe: boolean;
  /** A label such as "5分钟前" (5 minutes ago). It was correct when the message was converted. */
  time: string;
  timestamp: number;
  orderData?: OrderData;
  replyToMessageId?: string;
  replyToAbstract?: string;
  replyToSender?: string;
  isRevoked?: true;
  customPayload?: CustomPayload;
}

export interface IGroupMessage extends IMessage {
  /** Undefined if the SDK doesn't report the group. */
  groupID?: string;
  senderName: string;
  senderAvatar?: string;
}
