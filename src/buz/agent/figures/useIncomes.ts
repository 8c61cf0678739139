import type { AgentLedgerEntry } from '../../../api/account/agent';
import { apiService } from '../../../api/ApiService';
import { defaultIfNotFound, REQUEST_FAILED_MESSAGE } from '../../../api/core/ApiResult';
import { readNumber, readRows, readText } from '../../../api/core/fields';
import { useLatestResult } from '../../../hooks/useLatestResult';
import { useUserScopedState } from '../../../hooks/useUserScopedState';
import type { Day } from '../../../services/formats/calendar';
import { MAX_PARALLEL_PAGES } from '../../../services/loadAllPages';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import type { ChartPeriod } from '../../common/PeriodChart';
import { reachesBefore, startsOf } from './figures';

const PAGE_SIZE = 500;
const MOST_ROWS = 20 * PAGE_SIZE;

interface Incomes {
  rows: AgentLedgerEntry[];
  /** There are older ones, which have not come. */
  isPart: boolean;
  /** They hold the whole period before the present one. */
  isComparable: boolean;
}

interface Known {
  /** The newest first, without a gap. */
  rows: AgentLedgerEntry[];
  /** How many the platform has. */
  total: number;
}

/**
 * The newest incomes, as far back as it takes to compare the period with the one before. They are shown while more come,
 * and what has come is kept: whoever returns, or chooses another period, waits only for what is new.
 */
export function useIncomes(period: ChartPeriod, today: Day) {
  const { isLoading, isLoggedIn } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const [known, setKnown] = useUserScopedState<Known | undefined>(undefined);
  const [failure, setFailure] = useUserScopedState<string | undefined>(undefined);

  const begin = (page: Known) => withNewest(known, page);
  /** When it has to begin anew, the chart stays until as much is there again. */
  const show = (found: Known, isDone: boolean) => {
    if (isDone || found.rows.length >= (known?.rows.length ?? 0)) setKnown(() => found);
  };

  const { run } = useLatestResult(
    isScreenVisible && isLoggedIn && !isLoading ? { period, today } : undefined,
    // oxlint-disable-next-line queries/complete -- it goes on from what it has found itself
    async (wanted, isCurrent) => {
      const { former } = startsOf(wanted.period);
      let present: Known | undefined;
      let isDone = false;
      do {
        const held = present?.rows.length;
        const answers = await Promise.all(pagesAfter(present).map(loadPage));
        if (!isCurrent() || answers.some(({ requiresLogin }) => requiresLogin)) return;
        for (const answer of answers) {
          const isNothingKnown = !present && !known?.rows.length;
          const { success, data, message } = isNothingKnown ? defaultIfNotFound(answer, { list: [] }) : answer;
          if (!success || !data) return setFailure(() => (!success && message) || REQUEST_FAILED_MESSAGE);
          const page = { rows: readRows(data.list), total: readNumber(data.total) ?? 0 };
          present = present ? withOlder(present, page) : begin(page);
        }
        const found = present!;
        // A platform that sends the same page for ever isn't asked for ever.
        isDone = found.rows.length === held || isEnough(found, former);
        show(found, isDone);
      } while (!isDone);
      setFailure(() => undefined);
    },
    { autoReload: true },
  );

  return {
    data: known && incomesSince(startsOf(period).former, known),
    coming: !known && failure === undefined,
    failure,
    reload: () => run(),
  };
}

const loadPage = (page: number) => apiService.getBuzAgentWalletLedger({ type: 'income', page, pageSize: PAGE_SIZE });

const isEnough = ({ rows, total }: Known, former: Day) =>
  rows.length >= Math.min(total, MOST_ROWS) || reachesBefore(former, rows);

/** The first alone: mostly it holds all that is new. */
function pagesAfter(known: Known | undefined): number[] {
  if (!known) return [1];
  const first = Math.floor(known.rows.length / PAGE_SIZE) + 1;
  const last = Math.ceil(Math.min(known.total, MOST_ROWS) / PAGE_SIZE);
  return Array.from(
    { length: Math.min(MAX_PARALLEL_PAGES, Math.max(1, last - first + 1)) },
    (_, index) => first + index,
  );
}

/** Pages shift while new incomes come in. */
function withOlder({ rows }: Known, page: Known): Known {
  const all = new Map([...rows, ...page.rows].map((row) => [readText(row.id), row]));
  return { rows: [...all.values()], total: page.total };
}

/** What is known follows the newest page, unless the platform has added others than the newest, or removed some. */
function withNewest(known: Known | undefined, page: Known): Known {
  const ids = new Set(page.rows.map(({ id }) => readText(id)));
  const older = known?.rows.filter(({ id }) => !ids.has(readText(id))) ?? [];
  const added = page.rows.length - ((known?.rows.length ?? 0) - older.length);
  const meets = known && older.length < known.rows.length && added === page.total - known.total;
  return meets ? { rows: [...page.rows, ...older], total: page.total } : page;
}

/** Only as many pages as this period takes, also where another one took more. */
function incomesSince(former: Day, { rows, total }: Known): Incomes {
  let count = PAGE_SIZE;
  while (count < rows.length && !reachesBefore(former, rows.slice(0, count))) count += PAGE_SIZE;
  const shown = rows.slice(0, count);
  const isPart = total > shown.length;
  return { rows: shown, isPart, isComparable: !isPart || reachesBefore(former, shown) };
}
