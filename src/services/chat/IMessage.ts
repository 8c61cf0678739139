export type MessageType = 'text' | 'emoji' | 'image' | 'voice' | 'video' | 'order' | 'custom';

/** An order as its sender put it into the message. */
export interface OrderData {
  orderId?: string | number;
  shopName?: string;
  status?: string;
  totalPrice?: string | number;
  products?: { id?: string | number; name?: string; image?: string; price?: string | number }[];
}

/** The data of a custom message. Its `type` names its kind. */
export type CustomPayload = { type?: string } & Record<string, unknown>;

/** A chat message as the app knows it. */
export interface IMessage {
  id: string;
  type: MessageType;
  /** What is shown for the message; media have a word in place of a text. */
  content: string;
  imageUri?: string;
  videoUri?: string;
  videoSnapshotUri?: string;
  /** Seconds, like every time here. */
  videoDuration?: number;
  voiceDuration?: number;
  voiceUri?: string;
  senderId: string;
  isMe: boolean;
  /** A label such as "5分钟前", as of the moment in which the record was made. */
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
  /** Where it was said; absent when the SDK doesn't tell. */
  groupID?: string;
  senderName: string;
  senderAvatar?: string;
}
