/*
 * Draws a paged list of videos in two columns. `VideoGrid` provides the cell, the cover picture
 * and the tap area, while the caller decides what appears on the cover and, optionally, below it.
 * Until there are videos to show, the skeleton stands in with the same cell and cover styles, so
 * that the layout hardly moves when they arrive.
 */
import { StyleSheet, View } from 'react-native';

import type { VideoItem } from '../../api/base/videos';
import { readText } from '../../api/core/fields';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { DotSeparatedList } from '../../components/lists/DotSeparatedList';
import { PagedListView } from '../../components/lists/PagedListView';
import { Skeleton, SkeletonBlock } from '../../components/page/Skeleton';
import { colors, radius, space, type Color } from '../../components/tokens';
import type { PagedListState } from '../../hooks/usePagedList';

/**
 * Always a text, so the ids 7 and '7' give the same key.
 */
export const getVideoKey = ({ id }: VideoItem) => String(id);

export const getVideoTitle = ({ title }: VideoItem) => readText(title) || '无标题';

/**
 * The picked props keep the types of `PagedListView` and are passed on to it unchanged.
 */
interface Props extends Pick<React.ComponentProps<typeof PagedListView<VideoItem>>, 'ListHeaderComponent' | 'empty'> {
  list: PagedListState<VideoItem>;
  onOpen: (video: VideoItem) => void;
  renderOnCover: (video: VideoItem) => React.ReactNode;
  renderBelow?: (video: VideoItem) => React.ReactNode;
}

/**
 * The scroll position is only kept if the caller supplies a header. A caller without `renderBelow`
 * gets cells with just the cover.
 */
export const VideoGrid = ({ list, onOpen, renderOnCover, renderBelow, ...props }: Props) => (
  <PagedListView
    keepsScrollPosition={props.ListHeaderComponent !== undefined}
    numColumns={2}
    gap="none"
    list={list}
    keyOf={getVideoKey}
    skeleton={<VideoGridSkeleton />}
    contentContainerStyle={styles.grid}
    renderItem={({ item }) => (
      <Touchable
        accessibilityLabel={getVideoTitle(item)}
        pressEffect="shrink"
        style={styles.cell}
        onPress={() => onOpen(item)}
      >
        <View style={styles.cover}>
          <Picture uri={readText(item.cover)} placeholder="xbofang" style={styles.picture} />
          {renderOnCover(item)}
        </View>
        {renderBelow?.(item)}
      </Touchable>
    )}
    {...props}
  />
);

interface VideoCountsProps {
  video: VideoItem;
  color: Color;
}

/**
 * The counts are read as text, so they appear as the server sends them, without rounding.
 */
export const VideoCounts = ({ video: { views, likes }, color }: VideoCountsProps) => (
  <DotSeparatedList color={color} items={[`${readText(views)} 播放`, `${readText(likes)} 点赞`]} />
);

/**
 * Four cells make two rows. They wrap in a plain view instead of a list, so `half` has to fix
 * their width: with `flex: 1` alone, they wouldn't form two columns.
 */
const VideoGridSkeleton = () => (
  <Skeleton>
    <View style={styles.skeletonGrid}>
      {[1, 2, 3, 4].map((place) => (
        <View key={place} style={[styles.cell, styles.half]}>
          <View style={styles.cover} />
          <SkeletonBlock width={96} height={16} />
        </View>
      ))}
    </View>
  </Skeleton>
);

/**
 * The cells' padding of 6 on each side leaves 12 between the columns. The cover's height follows
 * from its width: 180 wide gives 320 high.
 */
const styles = StyleSheet.create({
  // The cells have padding, too. The sum of both is the usual padding of a page.
  grid: { paddingHorizontal: space.l - space.s + 2 },
  cell: { flex: 1, gap: space.s, paddingHorizontal: 6, paddingBottom: space.m },
  cover: { aspectRatio: 9 / 16, overflow: 'hidden', borderRadius: radius.m, backgroundColor: colors.skeleton },
  picture: { ...StyleSheet.absoluteFill },
  skeletonGrid: { flexDirection: 'row', flexWrap: 'wrap' },
  half: { flexBasis: '50%', flexGrow: 0 },
});
