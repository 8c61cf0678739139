/*
 * Holds the Chinese texts about reaching customer service and about messages that wait or fail.
 * Two functions adapt them to the type of message.
 */
import { BLOCKED } from '../chat/store/Outbox';

export const NOBODY =
  '当前无在线客服为您服务。\n\n客服工作时间：周一至周日，早上 8:30 至下午 18:00。\n\n您可先查看下方常见问题，或在工作时间内再次点击「联系人工」尝试接入。';

export const HOW_TO_REACH = '点击下方的"联系人工"按钮，即可连接在线人工客服。';

/** Under what has yet to leave. */
export const IN_QUEUE = '等待客服接入';
export const OUTSIDE_QUEUE = '尚未发出，点「联系人工客服」后自动送达';

const MEDIA: Record<string, { name: string; failed: string; refused?: string }> = {
  image: { name: '图片', failed: '图片发送失败' },
  video: { name: '视频', failed: '视频发送失败，请重试', refused: '消息发送失败' },
  voice: { name: '语音', failed: '语音发送失败，请重试' },
};

/**
 * An unknown type adds nothing, so the sentence ends after '发送'.
 */
export const tooEarlyFor = (type: string) => `请等待客服接入后再发送${MEDIA[type]?.name ?? ''}`;

/** Why something did not go out, as far as anybody told. */
export interface Problem {
  code?: number;
  words?: string;
}

export function explained(type: string, { code, words }: Problem): string {
  const { failed, refused } = MEDIA[type] ?? {};
  // Given `words` come first. `BLOCKED` matters only for video, the one type with `refused`; an
  // unknown type gets the general text.
  return words || (code === BLOCKED && refused) || failed || '消息发送失败，请重试';
}
