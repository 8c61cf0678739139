/*
 * Maps the status of a ledger entry to its label and colours, and lists the filter options for
 * type and status. A status without an entry in `STATES` falls back to `UNKNOWN`, so callers
 * needn't handle a missing result.
 */
import type { Tone } from '../../components/controls/Badge';
import type { Color } from '../../components/tokens';

export interface EntryState {
  label: string;
  color: Color;
  tone: Tone;
}

const STATES: Record<string, EntryState> = {
  completed: { label: '已完成', color: 'success', tone: 'success' },
  pending: { label: '处理中', color: 'warning', tone: 'warning' },
  failed: { label: '失败', color: 'danger', tone: 'danger' },
};
const UNKNOWN: EntryState = { label: '未知', color: 'textSoft', tone: 'neutral' };

/** How a movement in the ledger of an agent or a factory stands. */
export const entryStateOf = (status: string): EntryState => (Object.hasOwn(STATES, status) ? STATES[status]! : UNKNOWN);

/** By which both ledgers are narrowed. */
export const ENTRY_TYPES = [
  { key: 'all', label: '全部' },
  { key: 'income', label: '收入' },
  { key: 'expense', label: '支出' },
] as const;

/**
 * Apart from `all`, the keys and labels match those in `STATES`. `all` is only a filter:
 * `entryStateOf('all')` would give 未知.
 */
export const ENTRY_STATUSES = [
  { key: 'all', label: '全部' },
  { key: 'completed', label: '已完成' },
  { key: 'pending', label: '处理中' },
  { key: 'failed', label: '失败' },
] as const;
