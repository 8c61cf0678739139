/*
 * Shows past visits on the shared list page and lets the user open, remove or clear them. The
 * visits are loaded together, and the filter merely selects among them while rendering, so
 * changing it needs no new load. Removing one and clearing the list both go through
 * confirmAndRemove, which treats the work as a whole: it either finishes or throws.
 */
import { useState } from 'react';

import { readNumber, readText } from '../../api/core/fields';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { log } from '../../platform/log';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { clearHistory, getHistoryList, removeHistoryItem, type HistoryItem } from '../../services/shops/browseHistory';
import { formatDistanceKm, parseKilometres } from '../../services/shops/shopFormats';
import { formatViewedAt } from './formatViewedAt';
import { getVideoCardDetails, ItemCard } from './ItemCard';
import { ItemsPage, type ItemKind } from './ItemsPage';
import { openVideo } from './openVideo';
import { useItemList } from './useItemList';

/**
 * Loads the visits. Texts such as "5分钟前" (5 minutes ago) are created only once, so that they don't change while the
 * user reads.
 */
const loadVisits = async () => {
  const visits = await getHistoryList();
  // The visits are wrapped like a successful response, the form in which useItemList takes its
  // data.
  return { success: true, data: visits.map((visit) => ({ ...visit, viewedAt: formatViewedAt(visit.viewedAt) })) };
};

/** Lists the shops and videos that the user has opened on this phone, newest first. */
export function History() {
  const navigation = useAppNavigation();
  const [kind, setKind] = useState<ItemKind>('all');
  // The visits are stored on the phone and not in an account, so they are loaded without a sign-in
  // too.
  const list = useItemList<HistoryItem>(loadVisits, { loadWhenSignedOut: true });
  const { busy, run } = useOneAtATime();
  const items = kind === 'all' ? list.items : list.items.filter(({ type }) => type === kind);

  const handleItemPress = (visit: HistoryItem) => {
    const { itemId: id, name, image } = visit;
    if (visit.type === 'video') return openVideo(navigation, id, visit);
    const shop = {
      id,
      name,
      rating: readNumber(visit.rating) ?? 4.7,
      distance: parseKilometres(visit.distance),
      sales: readNumber(visit.sales) ?? 0,
      image,
      isGold: false,
    };
    navigation.navigate('ShopSimpleDetail', { shop });
  };

  // Asks, does the work and then takes the rows out. The rows go only after the work has finished.
  // If it throws, they stay, and the error is logged and shown. `yes` labels the button and also
  // forms the other texts: 删除 gives the title 确认删除 and the message 删除失败，请稍后重试.
  const confirmAndRemove = async (
    origin: DialogOrigin,
    question: string,
    yes: string,
    ids: string[],
    work: () => Promise<void>,
  ) => {
    if (!(await showConfirm(origin, `确认${yes}`, question, { yes, no: '取消', isDestructive: true }))) return;
    try {
      await list.runWhileRemoving(ids, work);
      list.removeItems(ids);
    } catch (error) {
      log.warn(`[History] ${yes}失败:`, error);
      showAlert(origin, '错误', `${yes}失败，请稍后重试`);
    }
  };
  const handleRemoveHistory = ({ id, type, name }: HistoryItem) =>
    run(id, (origin) => {
      const question = `确定要删除这条${type === 'shop' ? '店铺' : '视频'}浏览记录吗？`;
      return confirmAndRemove({ ...origin, actionName: `「${readText(name)}」` }, question, '删除', [id], () =>
        removeHistoryItem(id),
      );
    });
  const handleClearHistory = () =>
    run((origin) => {
      // Taken from the full list and not from the filtered one, because clearHistory removes
      // everything. With three shops and two videos, the filter 视频 shows two rows, but all five
      // ids are marked and taken out.
      const all = list.items.map(({ id }) => id);
      return confirmAndRemove(
        { ...origin, actionName: '清空浏览记录' },
        '确定要清空全部浏览记录吗？',
        '清空',
        all,
        clearHistory,
      );
    });

  // The page gets the filtered items but otherwise the state of the full list, such as its loading
  // flag and the ids being removed. Whether 清空 is offered depends on the full list, so it remains
  // available when the filter matches nothing.
  return (
    <ItemsPage
      title="历史记录"
      kind={kind}
      onKindChange={setKind}
      list={{ ...list, items }}
      busy={busy}
      empty={{ title: '暂无浏览记录', hint: '浏览过的内容会显示在这里', itemName: '浏览记录' }}
      onClear={list.items.length > 0 ? handleClearHistory : undefined}
      renderItem={(visit) => (
        <ItemCard
          name={readText(visit.name)}
          image={readText(visit.image)}
          isVideo={visit.type === 'video'}
          {...renderMeta(visit)}
          onPress={visit.type === 'shop' || visit.type === 'video' ? () => handleItemPress(visit) : undefined}
          onRemove={() => void handleRemoveHistory(visit)}
        />
      )}
    />
  );
}

/**
 * By now viewedAt is a finished text and no longer a time. Visits other than videos are described
 * as shops, and missing sales are shown as 0.
 */
const renderMeta = (visit: HistoryItem) =>
  visit.type === 'video'
    ? {
        subtitle: readText(visit.author) || '未知用户',
        details: [...getVideoCardDetails(visit), { value: visit.viewedAt }],
      }
    : {
        subtitle: `${readText(visit.sales) || 0}月售`,
        details: [{ value: formatDistanceKm(visit.distance) }, { value: visit.viewedAt }],
      };
