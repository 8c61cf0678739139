import type { AgentLedgerEntry } from '../../../api/account/agent';
import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import { readNumber, readText } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import type { Day } from '../../../services/formats/calendar';
import { loadAllPages } from '../../../services/loadAllPages';
import type { ChartPeriod } from '../../common/PeriodChart';
import { reachesBefore, startsOf } from './figures';

const PAGE_SIZE = 500;
const MOST_PAGES = 20;

interface Incomes {
  rows: AgentLedgerEntry[];
  /** There are older ones, which were not asked for. */
  isPart: boolean;
  /** They hold the whole period before the present one. */
  isComparable: boolean;
}

/** The newest incomes, as far back as it takes to compare the period with the one before. */
async function loadIncomes(period: ChartPeriod): Promise<ApiResult<Incomes>> {
  const { former } = startsOf(period);
  let total = 0;
  const { rows: loaded, failure } = await loadAllPages<AgentLedgerEntry>(
    async ({ page }) => {
      const answer = await apiService.getBuzAgentWalletLedger({ type: 'income', page, pageSize: PAGE_SIZE });
      total = readNumber(answer.data?.total) ?? 0;
      return answer;
    },
    { mostPages: MOST_PAGES, pageSize: PAGE_SIZE, isEnough: (rows) => reachesBefore(former, rows) },
  );
  if (failure) return { ...failure, data: undefined };
  // Pages shift while new incomes come in.
  const rows = [...new Map(loaded.map((row) => [readText(row.id), row])).values()];
  const isPart = total > rows.length;
  return { success: true, data: { rows, isPart, isComparable: !isPart || reachesBefore(former, rows) } };
}

export const useIncomes = (period: ChartPeriod, today: Day) =>
  useScreenData({ period, today }, (wanted) => loadIncomes(wanted.period));
