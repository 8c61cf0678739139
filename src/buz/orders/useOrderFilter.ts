import { useState } from 'react';

import { usePeriodFilter } from '../../hooks/usePeriodFilter';
import type { DayRange } from '../../services/formats/calendar';

export const PAYMENT_METHODS = [
  { key: 'combined', label: '组合支付' },
  { key: 'wechat', label: '微信' },
  { key: 'alipay', label: '支付宝' },
  { key: 'coupon', label: '消费券' },
] as const;

export const ORDER_STATUSES = [
  { key: 'all', label: '全部状态', codes: undefined },
  { key: 'paid', label: '已支付', codes: [1] },
  { key: 'refunded', label: '已退款', codes: [2] },
  { key: 'closed', label: '已关闭', codes: [3] },
  { key: 'unpaid', label: '未支付', codes: [0] },
] as const;

type Method = (typeof PAYMENT_METHODS)[number]['key'];

const PERIODS = ['all', 'today', 'week', 'month', '1month', '3months', '6months'] as const;

/** Names of the periods in the card with the totals. */
const PERIOD_NAMES: Record<string, string> = {
  all: '全部时间',
  today: '今日',
  week: '本周（周一至今日）',
  month: '本月',
  '1month': '近一个月',
  '3months': '近三个月',
  '6months': '近六个月',
};

export const formatDayRange = ({ first, last }: DayRange): string =>
  first === last ? (first ?? '') : `${first} ~ ${last}`;

/** Holds the filters of the order list, and the texts that describe them. */
export function useOrderFilter() {
  const period = usePeriodFilter(PERIODS);
  const [searchText, setSearchText] = useState('');
  /** The text of the last search. Unlike `searchText`, it doesn't change while the user types. */
  const [keyword, setKeyword] = useState('');
  /** Payment methods, in the order in which the user has chosen them. */
  const [methods, setMethods] = useState<readonly Method[]>([]);
  const [status, setStatus] = useState<(typeof ORDER_STATUSES)[number]>(ORDER_STATUSES[0]);

  const chosen = methods.map((method) => PAYMENT_METHODS.find(({ key }) => key === method)!.label);
  return {
    period,
    searchText,
    setSearchText,
    keyword,
    search: () => setKeyword(searchText.trim()),
    clearSearch: () => setKeyword(''),
    methods,
    toggleMethod: (method: Method) =>
      setMethods(methods.includes(method) ? methods.filter((each) => each !== method) : [...methods, method]),
    status,
    setStatus,
    key: JSON.stringify([period.key, keyword, methods, status.key]),
    periodName: period.customDays ? formatDayRange(period.customDays) : PERIOD_NAMES[period.period ?? 'all']!,
    methodNames: chosen.join(' / ') || '全部支付方式',
  };
}

export type OrderFilter = ReturnType<typeof useOrderFilter>;
