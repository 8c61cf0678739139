/*
 * Lists the drafts stored on the phone, and lets the user edit or delete each of them.
 * `usePagedList` gets them from `loadDrafts` as if they were an answer of the server, so the list
 * can handle loading, failure and emptiness as usual. Deleting asks first, then removes the stored
 * draft and finally its row. The event 'videoDraftKept' reloads the list.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';

import { readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { PagedListView } from '../../components/lists/PagedListView';
import { EmptyState } from '../../components/page/PageState';
import { MIN_TOUCH_SIZE, space } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { usePagedList } from '../../hooks/usePagedList';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { log } from '../../platform/log';
import { appEvents } from '../../services/appEvents';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { loadDrafts, removeDraft, type VideoDraft } from '../../services/videos/drafts';

/**
 * Shared by the hook and the view, so that both identify a row in the same way.
 */
const keyOf = ({ id }: VideoDraft) => id;

/** Lists unfinished videos, which are only stored on this phone. */
export function VideoDraftList() {
  const navigation = useAppNavigation();
  const { run } = useOneAtATime();
  // All drafts arrive at once, so the page size is infinite. Being local, they are also loaded for
  // users who are signed out.
  const drafts = usePagedList(
    async () => {
      try {
        return { success: true, data: await loadDrafts() };
      } catch (error) {
        log.warn('读取草稿失败:', error);
        // Returned instead of thrown, in the form of a refused request, so that the list has a
        // message to show.
        return { success: false, message: '草稿读取失败，请稍后重试' };
      }
    },
    { keyOf, pageSize: Infinity, loadWhenSignedOut: true },
  );

  const reload = useEffectEvent(drafts.refresh);
  // The editor offers to keep a draft only after it has closed, when this list may already be
  // visible with its old rows. What `listen` returns is the effect's cleanup.
  useEffect(() => appEvents.listen('videoDraftKept', () => reload()), []);

  const remove = async ({ id, title }: VideoDraft, dialogOrigin: DialogOrigin) => {
    const origin = { ...dialogOrigin, actionName: `草稿「${readText(title) || '无标题'}」` };
    if (!(await showConfirm(origin, '删除草稿', '确定删除该草稿？', { yes: '删除', no: '取消', isDestructive: true })))
      return;
    try {
      await removeDraft(id);
      // Wait for the storage first: if removing fails, the row has to stay, because the draft
      // still exists. Returning undefined drops the row, and the others are returned unchanged.
      drafts.updateRows((each) => (each.id === id ? undefined : each));
    } catch (error) {
      log.warn('删除草稿失败:', error);
      showAlert(origin, '提示', '删除失败，请稍后重试');
    }
  };

  // The time of a draft is shown in the phone's time zone and with 24 hours.
  return (
    <PagedListView
      list={drafts}
      keyOf={keyOf}
      gap="line"
      empty={
        <EmptyState title="暂无草稿" action={{ label: '发视频', onPress: () => navigation.navigate('PostVideo') }} />
      }
      renderItem={({ item }) => (
        <View style={styles.row}>
          <View style={styles.words}>
            <AppText kind="lead" numberOfLines={1}>
              {readText(item.title) || '无标题'}
            </AppText>
            <AppText kind="small" color="textFaint">
              {new Date(item.updatedAt).toLocaleString('zh-CN', { hour12: false })}
            </AppText>
          </View>
          {/* Open a new editor each time: one that is already open may contain another draft. */}
          <Touchable style={styles.action} onPress={() => navigation.push('PostVideo', { draftId: item.id })}>
            <AppText strong color="accentText">
              编辑
            </AppText>
          </Touchable>
          <Touchable style={styles.action} onPress={() => void run(item.id, (origin) => remove(item, origin))}>
            <AppText color="danger">删除</AppText>
          </Touchable>
        </View>
      )}
    />
  );
}

/**
 * The labels are small, so the actions get a minimum size in both directions. Their padding is
 * part of the area that can be tapped.
 */
const styles = StyleSheet.create({
  row: { minHeight: 76, flexDirection: 'row', alignItems: 'center' },
  words: { flex: 1 },
  action: { minWidth: MIN_TOUCH_SIZE, minHeight: MIN_TOUCH_SIZE, justifyContent: 'center', paddingLeft: space.l },
});
