/*
 * Lists the feed's videos page by page, with their state and counts, and opens a sheet for adding
 * one. The paging hook fetches the entries and the list view draws them as rows. A single flag
 * holds whether the sheet is visible. Once a video has been added, the sheet calls the list's
 * refresh, so the list is loaded again without leaving the screen.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import type { FeedEntry } from '../../api/base/videos';
import { readNumber, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Tag } from '../../components/controls/Badge';
import { HeaderLink } from '../../components/controls/TextLink';
import { PagedListView } from '../../components/lists/PagedListView';
import { EmptyState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors, space } from '../../components/tokens';
import { usePagedList } from '../../hooks/usePagedList';
import { AddVideoByUrlSheet } from './AddVideoByUrlSheet';

/**
 * The id is used only if uuid is null or undefined: with no uuid and an id of 7 the key is '7'.
 * The paging hook and the list view share this function, so they agree on which entries are the
 * same.
 */
const keyOf = ({ uuid, id }: FeedEntry) => String(uuid ?? id);

/**
 * The request and the paging hook have to use the same size, so change it here for both.
 */
const PAGE_SIZE = 50;

/** The videos in the feed. New videos can be added here. */
export function VideoManage() {
  const [adding, setAdding] = useState(false);
  const entries = usePagedList<FeedEntry>((page) => apiService.getVideosList({ page, page_size: PAGE_SIZE }), {
    keyOf,
    pageSize: PAGE_SIZE,
  });
  return (
    <Screen
      scroll={false}
      header={
        <ScreenHeader
          title="视频管理"
          right={<HeaderLink accessibilityRole="button" label="添加" icon="plus" onPress={() => setAdding(true)} />}
        />
      }
    >
      <PagedListView
        inCard
        // Makes the list focusable, so that the arrow keys scroll it in a browser. Its rows can't be focused.
        tabIndex={0}
        list={entries}
        keyOf={keyOf}
        empty={<EmptyState title="暂无视频，点击右上角添加" />}
        renderItem={({ item, index }) => <VideoRow entry={item} isLast={index === entries.items.length - 1} />}
      />
      <AddVideoByUrlSheet visible={adding} onClose={() => setAdding(false)} onAdded={entries.refresh} />
    </Screen>
  );
}

/**
 * A count that can't be read as a number shows as 0.
 */
const numberOrZero = (value: unknown) => readNumber(value) ?? 0;

/**
 * The last row has no line below it. If the nickname is empty, the publisher's UUID takes its
 * place.
 */
function VideoRow({ entry, isLast }: { entry: FeedEntry; isLast: boolean }) {
  const { title, status, publisher_nickname, publisher_user_uuid, view_count, like_count, share_count } = entry;
  // Only a status that reads as 1 is listed. A 0, another number or a missing status gives the
  // neutral '下架' tag.
  const isListed = readNumber(status) === 1;
  return (
    <View style={[styles.entry, !isLast && styles.line]}>
      <View style={styles.head}>
        <AppText kind="title" numberOfLines={1} style={styles.title}>
          {readText(title) || '无标题'}
        </AppText>
        <Tag tone={isListed ? 'success' : 'neutral'} label={isListed ? '上架' : '下架'} />
      </View>
      <AppText kind="small" color="textSoft" numberOfLines={1}>
        {`发布人：${readText(publisher_nickname) || readText(publisher_user_uuid)}`}
      </AppText>
      <AppText kind="small" color="textFaint">
        {`播放 ${numberOrZero(view_count)} · 点赞 ${numberOrZero(like_count)} · 分享 ${numberOrZero(share_count)}`}
      </AppText>
    </View>
  );
}

/**
 * The title takes the free width, so a long one is cut off and the tag keeps its place at the end
 * of the row.
 */
const styles = StyleSheet.create({
  entry: { gap: space.xxs, paddingVertical: space.m, marginHorizontal: space.l },
  line: { borderBottomWidth: 1, borderBottomColor: colors.line },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  title: { flex: 1 },
});
