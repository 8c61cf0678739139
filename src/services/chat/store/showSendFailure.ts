import { presentAlert } from '../../../platform/alerts/alert';
import type { MessageType } from '../IMessage';
import type { SendFailure } from './Outbox';

const TEXTS: Record<MessageType, [title: string, message: string] | undefined> = {
  text: ['错误', '发送消息失败，请重试'],
  image: ['错误', '发送图片失败，请重试'],
  video: ['错误', '发送视频失败，请重试'],
  voice: ['提示', '发送语音失败，请重试'],
  order: ['错误', '发送订单失败，请重试'],
  // No alert: the emoji itself is shown as failed.
  emoji: undefined,
  // The app never sends messages of this type.
  custom: undefined,
};

/**
 * Shows an alert that explains why a message wasn't sent. If the receiver isn't a friend, the conversation shows a
 * notice instead.
 */
export function showSendFailure({ reason, message }: SendFailure, type: MessageType): void {
  if (reason === 'notReady') return presentAlert('提示', 'IM服务未就绪，请稍后重试');
  if (reason === 'blocked') return presentAlert('提示', '对方已将你加入黑名单');
  if (reason === 'stranger') return;
  if (message) return presentAlert('错误', message);
  const text = TEXTS[type];
  if (text) presentAlert(...text);
}
