/*
 * Holds the Chinese texts for customer service: nobody online, how to reach an agent, messages
 * still waiting and sending failures. The two functions choose their wording by message type.
 */
import type { SendFailure } from '../chat/store/Outbox';

export const NO_AGENT_ONLINE =
  '当前无在线客服为您服务。\n\n客服工作时间：周一至周日，早上 8:30 至下午 18:00。\n\n您可先查看下方常见问题，或在工作时间内再次点击「联系人工」尝试接入。';

export const HOW_TO_REACH_AGENT = '点击下方的"联系人工"按钮，即可连接在线人工客服。';

/** Shown below messages that haven't been sent yet. */
export const WAITING_FOR_AGENT = '等待客服接入';
export const NOT_SENT_YET = '尚未发出，点「联系人工客服」后自动送达';

const MEDIA_TEXTS: Record<string, { name: string; failedText: string; blockedText?: string }> = {
  image: { name: '图片', failedText: '图片发送失败' },
  video: { name: '视频', failedText: '视频发送失败，请重试', blockedText: '消息发送失败' },
  voice: { name: '语音', failedText: '语音发送失败，请重试' },
};

export const getNoAgentYetText = (type: string) => `请等待客服接入后再发送${MEDIA_TEXTS[type]?.name ?? ''}`;

export function getSendFailureText(type: string, { reason, message }: SendFailure): string {
  const { failedText, blockedText } = MEDIA_TEXTS[type] ?? {};
  // A `message` given with the failure wins. Without one, a blocked video gives '消息发送失败', but a
  // blocked image gives '图片发送失败', because it has no `blockedText`.
  return message || (reason === 'blocked' && blockedText) || failedText || '消息发送失败，请重试';
}
