/*
 * Makes up a random list of sample news about talents, with an amount in about half of them.
 * `random` can be replaced to get a repeatable list.
 */
import { withDecimals } from '../formats/money';

export interface TalentNews {
  id: string;
  userName: string;
  text: string;
}

const SURNAMES = '张李王刘陈赵周吴黄孙马朱胡林何高郑罗梁宋唐许韩冯邓曹彭曾肖田';
const EXTRA = [0, 0.2, 0.5, 0.8];
/**
 * The sum below can reach almost 10.8, so it is capped here.
 */
const MOST = 10;

/** What talents could be up to: samples that the phone makes up, and that are marked as such. */
export function sampleTalentNews(random = Math.random): TalentNews[] {
  const upTo = (count: number) => Math.floor(random() * count);
  const news = Array.from({ length: 6 + upTo(4) }, (_, index) => ({
    id: `n-${index}`,
    userName: `${SURNAMES.charAt(upTo(SURNAMES.length))}**`,
    text:
      random() < 0.5
        ? '刚提交了加入申请'
        : `刚得到了一个${amountText(Math.min(MOST, 0.1 + random() * 9.9 + EXTRA[upTo(EXTRA.length)]!))}元的分佣`,
  }));
  // Shuffles from the end, after the ids were given, so ids don't follow the list order.
  for (let last = news.length - 1; last > 0; last -= 1) {
    const other = upTo(last + 1);
    [news[last], news[other]] = [news[other]!, news[last]!];
  }
  return news;
}

const amountText = (amount: number) => withDecimals(amount, Number.isInteger(amount) ? 0 : 2);
