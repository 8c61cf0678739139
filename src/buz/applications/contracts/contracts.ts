/*
 * Defines what a contract looks like to the contract page, together with its possible statuses and
 * the sample data. The page filters the samples by status and looks up label and tone by the same
 * key, so the type, the status list and the samples have to agree.
 */
import type { Tone } from '../../../components/controls/Badge';

export type ContractStatus = 'pending' | 'active' | 'expired' | 'terminated';

export interface ContractItem {
  id: string;
  contractNumber: string;
  contractType: 'merchant';
  contractName: string;
  status: ContractStatus;
  /**
   * The dates are shown exactly as written here, without parsing or formatting.
   */
  signDate: string;
  startDate: string;
  endDate: string;
  /**
   * The card skips this line of text when it is missing.
   */
  description?: string;
}

/**
 * The order here is the order of the tabs, after the one for all contracts.
 */
export const CONTRACT_STATUSES: { key: ContractStatus; label: string; tone: Tone }[] = [
  { key: 'pending', label: '待签署', tone: 'warning' },
  { key: 'active', label: '生效中', tone: 'success' },
  { key: 'expired', label: '已过期', tone: 'neutral' },
  { key: 'terminated', label: '已终止', tone: 'danger' },
];

/** The server has no contracts yet. These samples show what the page will look like. */
export const SAMPLE_CONTRACTS: ContractItem[] = [
  {
    id: '1',
    contractNumber: 'HT202603010001',
    contractType: 'merchant',
    contractName: '商家入驻服务合同',
    status: 'active',
    signDate: '2026-03-01',
    startDate: '2026-03-01',
    endDate: '2027-02-28',
    description: '商家入驻平台的服务内容、双方权利与义务',
  },
  {
    id: '2',
    contractNumber: 'HT202606150002',
    contractType: 'merchant',
    contractName: '佣金结算补充协议',
    status: 'active',
    signDate: '2026-06-15',
    startDate: '2026-06-15',
    endDate: '2027-06-14',
    description: '佣金的计算方式与结算周期',
  },
  {
    id: '3',
    contractNumber: 'HT202503010001',
    contractType: 'merchant',
    contractName: '商家入驻服务合同（上一年度）',
    status: 'expired',
    signDate: '2025-03-01',
    startDate: '2025-03-01',
    endDate: '2026-02-28',
    description: '上一年度的入驻服务合同，已由新合同接续',
  },
];
