import { formatDecimals } from '../../services/formats/money';

/** Returns a text such as "较昨日 ↑ 25.0%" (compared with yesterday). */
export function formatChangeFromYesterday(today: number, yesterday: number): string {
  if (yesterday <= 0) return today <= 0 ? '较昨日 无变化' : '较昨日 新增营收';
  const percent = ((today - yesterday) / yesterday) * 100;
  return `较昨日 ${percent < 0 ? '↓' : '↑'} ${formatDecimals(Math.abs(percent), 1)}%`;
}
