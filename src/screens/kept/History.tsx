/*
 * Shows the visited shops and videos in a `KeptPage`, with a card for each visit. `useKeptList`
 * loads the visits, and the chosen kind only narrows what is shown. Removing one visit and
 * clearing all of them take the same path: through `run`, then a question, then the work on the
 * storage, and only then do the entries leave the list.
 */
import { useState } from 'react';

import { readNumber, readText } from '../../api/core/fields';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { log } from '../../platform/log';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { clearHistory, getHistoryList, removeHistoryItem, type HistoryItem } from '../../services/shops/browseHistory';
import { formatDistanceKm, readKilometres } from '../../services/shops/format';
import { formatViewedAt } from './formatViewedAt';
import { filmFacts, KeptCard } from './KeptCard';
import { KeptPage, type Kind } from './KeptPage';
import { openVideo } from './openKept';
import { useKeptList } from './useKeptList';

/** How long ago each visit was is worked out once: it stands still while people read. */
const loadVisits = async () => {
  const visits = await getHistoryList();
  // The formatted text replaces the stored time under the same name, so the cards print `viewedAt`
  // as it is.
  return { success: true, data: visits.map((visit) => ({ ...visit, viewedAt: formatViewedAt(visit.viewedAt) })) };
};

/** The shops and videos that were opened on this phone, the last one first. */
export function History() {
  const navigation = useAppNavigation();
  const [kind, setKind] = useState<Kind>('all');
  const list = useKeptList<HistoryItem>(loadVisits, { guests: true });
  const { busy, run } = useOneAtATime();
  const items = kind === 'all' ? list.items : list.items.filter(({ type }) => type === kind);

  // Whatever isn't a video is treated as a shop. That holds because `renderItem` passes a press
  // handler only for these two types.
  const handleItemPress = (visit: HistoryItem) => {
    const { itemId: id, name, image } = visit;
    if (visit.type === 'video') return openVideo(navigation, id, visit);
    // The shop page gets what the visit recorded. `??` steps in only for null or undefined, so a
    // rating that is read as 0 stays 0 and doesn't become 4.7.
    const shop = {
      id,
      name,
      rating: readNumber(visit.rating) ?? 4.7,
      distance: readKilometres(visit.distance),
      sales: readNumber(visit.sales) ?? 0,
      image,
      isGold: false,
    };
    navigation.navigate('ShopSimpleDetail', { shop });
  };

  /** Asks before anything is lost. */
  const remove = async (
    origin: DialogOrigin,
    question: string,
    yes: string,
    ids: string[],
    work: () => Promise<void>,
  ) => {
    // `yes` names the action everywhere: '删除' gives the title '确认删除', the button '删除' and the
    // failure text '删除失败，请稍后重试'. If the user declines, nothing has changed yet.
    if (!(await showConfirm(origin, `确认${yes}`, question, { yes, no: '取消', isDestructive: true }))) return;
    try {
      // The order matters: if the work throws, `forget` is skipped, so visits that are still
      // stored don't vanish from the list.
      await list.whileLeaving(ids, work);
      list.forget(ids);
    } catch (error) {
      log.warn(`[History] ${yes}失败:`, error);
      showAlert(origin, '错误', `${yes}失败，请稍后重试`);
    }
  };
  const handleRemoveHistory = ({ id, type, name }: HistoryItem) =>
    run(id, (origin) => {
      const question = `确定要删除这条${type === 'shop' ? '店铺' : '视频'}浏览记录吗？`;
      return remove({ ...origin, actionName: `「${readText(name)}」` }, question, '删除', [id], () =>
        removeHistoryItem(id),
      );
    });
  const handleClearHistory = () =>
    run((origin) => {
      // Takes the ids from `list.items`, not from the filtered `items`: clearing while only shops
      // are shown removes the videos, too, as the question says.
      const all = list.items.map(({ id }) => id);
      return remove({ ...origin, actionName: '清空浏览记录' }, '确定要清空全部浏览记录吗？', '清空', all, clearHistory);
    });

  return (
    <KeptPage
      title="历史记录"
      kind={kind}
      onKind={setKind}
      list={{ ...list, items }}
      busy={busy}
      empty={{ title: '暂无浏览记录', hint: '浏览过的内容会显示在这里', of: '浏览记录' }}
      onClear={list.items.length > 0 ? handleClearHistory : undefined}
      renderItem={(visit) => (
        <KeptCard
          name={readText(visit.name)}
          image={readText(visit.image)}
          isFilm={visit.type === 'video'}
          {...renderMeta(visit)}
          onPress={visit.type === 'shop' || visit.type === 'video' ? () => handleItemPress(visit) : undefined}
          onRemove={() => void handleRemoveHistory(visit)}
        />
      )}
    />
  );
}

/**
 * A shop without sales reads '0月售'. Other values may be missing, because `KeptCard` leaves out
 * facts whose text is empty.
 */
const renderMeta = (visit: HistoryItem) =>
  visit.type === 'video'
    ? { about: readText(visit.author) || '未知用户', facts: [...filmFacts(visit), { value: visit.viewedAt }] }
    : {
        about: `${readText(visit.sales) || 0}月售`,
        facts: [{ value: formatDistanceKm(visit.distance) }, { value: visit.viewedAt }],
      };
