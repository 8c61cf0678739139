import type { IMessage } from '../chat/IMessage';
import { hasAny } from './noticeWords';
import { readPayload, wordsOfOrder, wordsOfText, type NoticeWords } from './readNotice';

/** What the talents' account says. Its notices lead to one place at most, so their words are enough. */
export const talentNoticeOf = (message: IMessage): NoticeWords =>
  message.type === 'text'
    ? wordsOfText(message.content, readPayload(message.content))
    : (wordsOfOrder(message) ?? { title: message.content || '[消息]', content: '', details: [] });

export const leadsToPromote = ({ title, content }: NoticeWords): boolean =>
  hasAny(`${title}\n${content}`, ['推广', '推荐', '达人', '任务', '审核', '商家']);
