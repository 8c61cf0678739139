import { readText } from '../../api/core/fields';
import type { IMessage } from '../chat/IMessage';
import { hasAny } from './noticeWords';
import { parseMessageToNotification } from './parseMessageToNotification';
import { readPayload, wordsOfOrder, wordsOfText, type NoticeWords } from './readNotice';
import { resolveNotificationTarget } from './resolveNotificationTarget';
import type { NavTarget } from './typeRouteMap';

/** What the talents' account says. */
export const talentNoticeOf = (message: IMessage): NoticeWords =>
  message.type === 'text'
    ? wordsOfText(message.content, readPayload(message.content))
    : (wordsOfOrder(message) ?? { title: message.content || '[消息]', content: '', details: [] });

/** The very order, when a notice speaks of a group buy or a price cut. */
export function campaignOf(message: IMessage): NavTarget | undefined {
  const card = parseMessageToNotification(message);
  const types = [card.notificationBizType, readText(card.customPayload.type)];
  const isOfCampaign = types.some((type) => type.toLowerCase().startsWith('talent_'));
  return isOfCampaign ? resolveNotificationTarget('vaxo_dr', card) : undefined;
}

export const leadsToPromote = ({ title, content }: NoticeWords): boolean =>
  hasAny(`${title}\n${content}`, ['推广', '推荐', '达人', '任务', '审核', '商家']);
