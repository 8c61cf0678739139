import type { Tone } from '../../components/controls/Badge';
import type { Color } from '../../components/tokens';

export interface TransactionStatus {
  label: string;
  color: Color;
  tone: Tone;
}

const STATUSES: Record<string, TransactionStatus> = {
  completed: { label: '已完成', color: 'success', tone: 'success' },
  pending: { label: '处理中', color: 'warning', tone: 'warning' },
  failed: { label: '失败', color: 'danger', tone: 'danger' },
};
const UNKNOWN: TransactionStatus = { label: '未知', color: 'textSoft', tone: 'neutral' };

/** Returns the label and colours for a status, or a grey 未知 (unknown) if the app doesn't know the status. */
export const getTransactionStatusDisplay = (status: string): TransactionStatus =>
  Object.hasOwn(STATUSES, status) ? STATUSES[status]! : UNKNOWN;

/** Filter options for the transactions of agents and factories. */
export const TRANSACTION_TYPE_OPTIONS = [
  { key: 'all', label: '全部' },
  { key: 'income', label: '收入' },
  { key: 'expense', label: '支出' },
] as const;

export const TRANSACTION_STATUS_OPTIONS = [
  { key: 'all', label: '全部' },
  { key: 'completed', label: '已完成' },
  { key: 'pending', label: '处理中' },
  { key: 'failed', label: '失败' },
] as const;
