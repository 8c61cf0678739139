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
import type { ChartPeriod } from '../../common/PeriodChartCard';
import { getPeriodStarts, hasRowsBefore } from './chartData';

const PAGE_SIZE = 500;
const MAX_ROWS = 20 * PAGE_SIZE;

interface ComparableIncome {
  rows: AgentLedgerEntry[];
  /** Whether the server has older entries than those in `rows`. */
  hasOlderEntries: boolean;
  /** Whether the entries cover the whole previous period, so that both periods can be compared. */
  isComparable: boolean;
}

interface LoadedEntries {
  /** Sorted from newest to oldest, without gaps. */
  rows: AgentLedgerEntry[];
  /** Number of entries on the server. */
  total: number;
}

/**
 * Loads the agent's income entries, from the newest back to the start of the previous period.
 *
 * Loaded entries are shown while more are loading. They are also kept, so that only new ones have to be loaded when the
 * user returns or chooses another period.
 */
export function useAgentIncomeEntries(period: ChartPeriod, today: Day) {
  const { isLoading, isLoggedIn } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const [shownEntries, setShownEntries] = useUserScopedState<LoadedEntries | undefined>(undefined);
  const [failure, setFailure] = useUserScopedState<string | undefined>(undefined);

  const mergeWithShown = (page: LoadedEntries) => mergeNewestPage(shownEntries, page);
  /**
   * Shows the entries that have loaded so far. If everything is loaded again, the old entries stay until there are as
   * many new ones.
   */
  const showEntries = (found: LoadedEntries, isDone: boolean) => {
    if (isDone || found.rows.length >= (shownEntries?.rows.length ?? 0)) setShownEntries(() => found);
  };

  const { run } = useLatestResult(
    isScreenVisible && isLoggedIn && !isLoading ? { period, today } : undefined,
    // oxlint-disable-next-line queries/complete -- reads the entries that are already shown, so that only missing pages are loaded
    async (wanted, isCurrent) => {
      const { previous: previousStart } = getPeriodStarts(wanted.period);
      let loaded: LoadedEntries | undefined;
      let isDone = false;
      do {
        const countBefore = loaded?.rows.length;
        const answers = await Promise.all(getNextPages(loaded).map(loadPage));
        if (!isCurrent() || answers.some(({ requiresLogin }) => requiresLogin)) return;
        for (const response of answers) {
          const isNothingKnown = !loaded && !shownEntries?.rows.length;
          const { success, data, message } = isNothingKnown ? defaultIfNotFound(response, { list: [] }) : response;
          if (!success || !data) return setFailure(() => (!success && message) || REQUEST_FAILED_MESSAGE);
          const page = { rows: readRows(data.list), total: readNumber(data.total) ?? 0 };
          loaded = loaded ? appendOlderPage(loaded, page) : mergeWithShown(page);
        }
        const found = loaded!;
        // Stop if a page has added nothing: the server may send the same page again and again.
        isDone = found.rows.length === countBefore || hasEnoughEntries(found, previousStart);
        showEntries(found, isDone);
      } while (!isDone);
      setFailure(() => undefined);
    },
    { autoReload: true },
  );

  return {
    data: shownEntries && selectComparableEntries(getPeriodStarts(period).previous, shownEntries),
    isLoading: !shownEntries && failure === undefined,
    failure,
    reload: () => run(),
  };
}

const loadPage = (page: number) => apiService.getBuzAgentWalletLedger({ type: 'income', page, pageSize: PAGE_SIZE });

const hasEnoughEntries = ({ rows, total }: LoadedEntries, previousStart: Day) =>
  rows.length >= Math.min(total, MAX_ROWS) || hasRowsBefore(previousStart, rows);

/**
 * Returns the page numbers to load next. The first request is for page 1 only, which usually contains everything new.
 */
function getNextPages(known: LoadedEntries | undefined): number[] {
  if (!known) return [1];
  const first = Math.floor(known.rows.length / PAGE_SIZE) + 1;
  const last = Math.ceil(Math.min(known.total, MAX_ROWS) / PAGE_SIZE);
  return Array.from(
    { length: Math.min(MAX_PARALLEL_PAGES, Math.max(1, last - first + 1)) },
    (_, index) => first + index,
  );
}

/** Adds an older page. An entry may come twice, since new entries shift the pages during loading. */
function appendOlderPage({ rows }: LoadedEntries, page: LoadedEntries): LoadedEntries {
  const all = new Map([...rows, ...page.rows].map((row) => [readText(row.id), row]));
  return { rows: [...all.values()], total: page.total };
}

/**
 * Adds the newest page to the known entries. If the server has also added or removed older entries, the known ones are
 * dropped, since they could have gaps.
 */
function mergeNewestPage(known: LoadedEntries | undefined, page: LoadedEntries): LoadedEntries {
  const ids = new Set(page.rows.map(({ id }) => readText(id)));
  const older = known?.rows.filter(({ id }) => !ids.has(readText(id))) ?? [];
  const added = page.rows.length - ((known?.rows.length ?? 0) - older.length);
  const hasNoGap = known && older.length < known.rows.length && added === page.total - known.total;
  return hasNoGap ? { rows: [...page.rows, ...older], total: page.total } : page;
}

/** Returns only the entries that this period needs, in whole pages, even if another period has loaded more. */
function selectComparableEntries(previousStart: Day, { rows, total }: LoadedEntries): ComparableIncome {
  let count = PAGE_SIZE;
  while (count < rows.length && !hasRowsBefore(previousStart, rows.slice(0, count))) count += PAGE_SIZE;
  const shown = rows.slice(0, count);
  const hasOlderEntries = total > shown.length;
  return { rows: shown, hasOlderEntries, isComparable: !hasOlderEntries || hasRowsBefore(previousStart, shown) };
}
