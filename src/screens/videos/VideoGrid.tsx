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

export const keyOf = ({ id }: VideoItem) => String(id);

export const titleOf = ({ title }: VideoItem) => readText(title) || '无标题';

interface Props extends Pick<React.ComponentProps<typeof PagedListView<VideoItem>>, 'ListHeaderComponent' | 'empty'> {
  list: PagedListState<VideoItem>;
  onOpen: (video: VideoItem) => void;
  /** What lies on the cover. */
  onCover: (video: VideoItem) => React.ReactNode;
  below?: (video: VideoItem) => React.ReactNode;
}

/** Covers of videos, two in a row. */
export const VideoGrid = ({ list, onOpen, onCover, below, ...props }: Props) => (
  <PagedListView
    keepsScrollPosition={props.ListHeaderComponent !== undefined}
    numColumns={2}
    gap="none"
    list={list}
    keyOf={keyOf}
    skeleton={<PaleGrid />}
    contentContainerStyle={styles.grid}
    renderItem={({ item }) => (
      <Touchable
        accessibilityLabel={titleOf(item)}
        pressEffect="shrink"
        style={styles.cell}
        onPress={() => onOpen(item)}
      >
        <View style={styles.cover}>
          <Picture uri={readText(item.cover)} placeholder="xbofang" style={styles.picture} />
          {onCover(item)}
        </View>
        {below?.(item)}
      </Touchable>
    )}
    {...props}
  />
);

interface CountsProps {
  video: VideoItem;
  color: Color;
}

export const Counts = ({ video: { views, likes }, color }: CountsProps) => (
  <DotSeparatedList color={color} items={[`${readText(views)} 播放`, `${readText(likes)} 点赞`]} />
);

const PaleGrid = () => (
  <Skeleton>
    <View style={styles.pale}>
      {[1, 2, 3, 4].map((place) => (
        <View key={place} style={[styles.cell, styles.half]}>
          <View style={styles.cover} />
          <SkeletonBlock width={96} height={16} />
        </View>
      ))}
    </View>
  </Skeleton>
);

const styles = StyleSheet.create({
  // Each cell brings half of the room between two.
  grid: { paddingHorizontal: space.l - space.s + 2 },
  cell: { flex: 1, gap: space.s, paddingHorizontal: 6, paddingBottom: space.m },
  cover: { aspectRatio: 9 / 16, overflow: 'hidden', borderRadius: radius.m, backgroundColor: colors.skeleton },
  picture: { ...StyleSheet.absoluteFill },
  pale: { flexDirection: 'row', flexWrap: 'wrap' },
  half: { flexBasis: '50%', flexGrow: 0 },
});
