/*
 * Lists tutorial videos as square covers in two columns, and plays a single one in full screen.
 * The list doesn't play anything itself: a tap hands the tutorial to `onOpen`, and the player
 * becomes visible when it receives an address that `toWebUrl` turns into a URL. The loading
 * skeleton uses the same styles and the same width share as the real videos, so both take up
 * similar space.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import type { TalentTutorialVideo } from '../../../api/base/talentSquare';
import { readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Picture } from '../../../components/base/Picture';
import { Touchable } from '../../../components/base/Touchable';
import { IconButton } from '../../../components/controls/IconButton';
import { Icon } from '../../../components/icons/Icon';
import { ModalLayer } from '../../../components/layers/ModalLayer';
import { ErrorCard } from '../../../components/page/PageState';
import { Skeleton, SkeletonBlock } from '../../../components/page/Skeleton';
import { colors, radius, space } from '../../../components/tokens';
import { TALENT_PLACEHOLDER_COVER_URL } from '../../../config/settings';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { VideoPlayer } from '../../../platform/media/videoPlayer';
import { toWebUrl } from '../../../platform/otherApps/links';

interface Props {
  screenData: ScreenData<TalentTutorialVideo[]>;
  onOpen: (tutorial: TalentTutorialVideo) => void;
}

/** Shows videos for new 达人 (users who recommend shops). Shows nothing if there are none. */
export function TutorialVideos({ screenData: { data, isLoading, failure, reload }, onOpen }: Props) {
  const tutorials = readRows(data);
  // This only applies to a response without videos. While there is no data yet, the heading stays,
  // so that the skeleton or the error card has its place below it.
  if (data && tutorials.length === 0) return null;
  return (
    <View style={styles.part}>
      <AppText kind="title" accessibilityRole="header">
        新手教程
      </AppText>
      {failure && <ErrorCard message={failure} onRetry={() => void reload()} />}
      {isLoading && <TutorialsSkeleton />}
      <View style={styles.videos}>
        {tutorials.map((tutorial, index) => {
          const title = readText(tutorial.title);
          // An empty text falls back to the placeholder too, which `??` would not do.
          const cover = readText(tutorial.cover_image) || TALENT_PLACEHOLDER_COVER_URL;
          return (
            <Touchable
              key={tutorial.id ?? index}
              accessibilityLabel={title}
              style={styles.video}
              onPress={() => onOpen(tutorial)}
            >
              <Picture uri={cover} placeholder={null} style={styles.cover} />
              <View style={styles.middle}>
                <View style={styles.play}>
                  <Icon filled name="play" size={22} color="onAccent" />
                </View>
              </View>
              <AppText strong numberOfLines={2}>
                {title}
              </AppText>
            </Touchable>
          );
        })}
      </View>
    </View>
  );
}

/**
 * Skeleton with two rows of videos. There are usually at least two rows, so the content below doesn't shift when the
 * videos load.
 */
function TutorialsSkeleton() {
  const { width } = useScreenSize();
  // Side of a square cover in points, assuming that the page has a padding of `space.l` on both
  // sides. With a width of 390 and a padding of 16, for example, it is (390 - 32) * 0.483, about
  // 173.
  const side = (width - 2 * space.l) * VIDEO_WIDTH_SHARE;
  return (
    <Skeleton>
      <View style={styles.videos}>
        {[0, 1, 2, 3].map((video) => (
          <View key={video} style={styles.video}>
            <SkeletonBlock width={side} height={side} borderRadius={radius.m} />
            <SkeletonBlock width="60%" height={24} />
          </View>
        ))}
      </View>
    </Skeleton>
  );
}

/** Plays a tutorial in full screen. Closes by itself if the video can't be played. */
export function TutorialPlayer({ address, onClose }: { address?: string; onClose: () => void }) {
  const { top } = useSafeAreaInsets();
  // Without an address this stays empty and `toWebUrl` isn't called. An empty result keeps the
  // layer hidden and the player unmounted, so the parent closes the video by clearing `address`.
  const videoUrl = address && toWebUrl(address);
  return (
    <ModalLayer kind="cover" label="新手教程" visible={Boolean(videoUrl)} onClose={onClose}>
      <View style={styles.room}>
        {videoUrl && <VideoPlayer playing controls address={videoUrl} style={styles.player} onError={onClose} />}
        <IconButton
          onPicture
          name="xguanbi"
          label="关闭"
          style={[styles.close, { top: top + space.m }]}
          onPress={onClose}
        />
      </View>
    </ModalLayer>
  );
}

/**
 * Two videos take up 96.6% of a row, and `space-between` turns the other 3.4% into the gap between
 * them. At 0.5 there would be no gap, and above it only one video would fit in a row. `styles`
 * reads this while the module loads, so it has to be declared first.
 */
const VIDEO_WIDTH_SHARE = 0.483;

/**
 * `middle` centres the play button on the cover and not on the whole video item with its title.
 * This works because the cover comes first in the item, and both are squares of the item's full
 * width.
 */
const styles = StyleSheet.create({
  part: { gap: space.s },
  videos: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: space.l },
  video: { width: `${100 * VIDEO_WIDTH_SHARE}%`, gap: space.s },
  cover: { width: '100%', aspectRatio: 1, borderRadius: radius.m },
  middle: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    aspectRatio: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  play: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.shadeDeep,
  },
  room: { flex: 1, backgroundColor: colors.darkroom },
  player: { flex: 1 },
  close: { position: 'absolute', right: space.m },
});
