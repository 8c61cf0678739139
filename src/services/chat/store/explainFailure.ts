import { presentAlert } from '../../../platform/alerts/alert';
import type { MessageType } from '../IMessage';
import type { SendFailure } from './Outbox';

const WORDS: Record<MessageType, [title: string, message: string] | undefined> = {
  text: ['错误', '发送消息失败，请重试'],
  image: ['错误', '发送图片失败，请重试'],
  video: ['错误', '发送视频失败，请重试'],
  voice: ['提示', '发送语音失败，请重试'],
  order: ['错误', '发送订单失败，请重试'],
  // An emoji says it by itself: it stands there as failed.
  emoji: undefined,
  // Nobody sends one.
  custom: undefined,
};

/** Says why a message did not go out. To strangers, the conversation itself says it. */
export function explainFailure({ reason, message }: SendFailure, type: MessageType): void {
  if (reason === 'notReady') return presentAlert('提示', 'IM服务未就绪，请稍后重试');
  if (reason === 'blocked') return presentAlert('提示', '对方已将你加入黑名单');
  if (reason === 'stranger') return;
  if (message) return presentAlert('错误', message);
  const words = WORDS[type];
  if (words) presentAlert(...words);
}
