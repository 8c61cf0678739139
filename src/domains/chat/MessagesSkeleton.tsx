/*
 * Shows placeholder blocks on alternating sides, like a conversation, while messages load.
 */
import { StyleSheet, View } from 'react-native';

import { Skeleton, SkeletonBlock } from '../../components/page/Skeleton';
import { MIN_TOUCH_SIZE, radius, space } from '../../components/tokens';

/**
 * The widths are also the React keys, so they must differ. Those at odd indexes, 208 and 184,
 * stand on the right like the user's own messages.
 */
export const MessagesSkeleton = () => (
  <View style={styles.room}>
    <Skeleton label="加载消息中...">
      <View style={styles.talk}>
        {[168, 208, 136, 184].map((width, index) => (
          <View key={width} style={index % 2 === 1 && styles.own}>
            <SkeletonBlock onPage width={width} height={MIN_TOUCH_SIZE} borderRadius={radius.m} />
          </View>
        ))}
      </View>
    </Skeleton>
  </View>
);

const styles = StyleSheet.create({
  room: { flex: 1 },
  talk: { gap: space.xl, padding: space.l },
  own: { alignItems: 'flex-end' },
});
