import { readText } from '../../api/core/fields';
import type { IMessage } from '../chat/IMessage';
import { includesAny } from './noticeKeywords';
import { noticeFromOrder, noticeFromText, parsePayload, type NoticeText } from './noticeText';
import { parseMessageToNotification } from './parseMessageToNotification';
import { resolveNotificationTarget } from './resolveNotificationTarget';
import type { NavTarget } from './typeRouteMap';

/** Reads a message to a 达人 (a user who recommends shops). */
export const parseTalentNotice = (message: IMessage): NoticeText =>
  message.type === 'text'
    ? noticeFromText(message.content, parsePayload(message.content))
    : (noticeFromOrder(message) ?? { title: message.content || '[消息]', content: '', details: [] });

/**
 * Returns the screen that a notice about a group buy or a bargain opens, if possible the page of its order. Returns
 * undefined for other notices.
 */
export function findCampaignTarget(message: IMessage): NavTarget | undefined {
  const card = parseMessageToNotification(message);
  const types = [card.notificationBizType, readText(card.customPayload.type)];
  const isAboutCampaign = types.some((type) => type.toLowerCase().startsWith('talent_'));
  return isAboutCampaign ? resolveNotificationTarget('vaxo_dr', card) : undefined;
}

export const mentionsPromotion = ({ title, content }: NoticeText): boolean =>
  includesAny(`${title}\n${content}`, ['推广', '推荐', '达人', '任务', '审核', '商家']);
