/*
 * Rotates through a sampled list of short news lines, marked as examples by the tag at the end. A
 * timer and the user's swipes both write `shown`, which tells the pager what to display. The timer
 * runs while `useInFront` reports true, and its cleanup stops it otherwise.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Tag } from '../../../components/controls/Badge';
import { Pager } from '../../../components/figures/Pager';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space, TOUCH_SIZE } from '../../../components/tokens';
import { sampleTalentNews } from '../../../services/campaigns/talentNews';
import { useInFront } from '../../../services/navigation/useInFront';

const SHOWN_MS = 3000;

/** What talents could be up to, one line at a time. */
export function News() {
  const inFront = useInFront();
  // Sampled in the state initialiser, so that rendering again doesn't swap the lines under the
  // reader.
  const [news] = useState(() => sampleTalentNews());
  const [shown, setShown] = useState(0);
  // Stays 0 until the first layout; the pager needs a real width and is held back until then.
  const [width, setWidth] = useState(0);

  useEffect(() => {
    if (!inFront) return undefined;
    // After the last line the remainder leads back to the first: with five lines, 4 becomes 0.
    // `shown` isn't a dependency, so a swipe doesn't restart the interval, and the next change may
    // follow it sooner than `SHOWN_MS`.
    const timer = setInterval(() => setShown((before) => (before + 1) % news.length), SHOWN_MS);
    return () => clearInterval(timer);
  }, [inFront, news.length]);

  return (
    <View style={styles.bar}>
      <Icon name="news" size={20} />
      <View aria-hidden style={styles.line} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
        {width > 0 && (
          <Pager width={width} page={shown} onPageChange={setShown}>
            {news.map(({ id, userName, text }) => (
              <AppText key={id} kind="small" numberOfLines={1}>
                <AppText kind="small" strong color="accentText">
                  {userName}
                </AppText>
                {text}
              </AppText>
            ))}
          </Pager>
        )}
      </View>
      <View>
        <Tag label="示例" />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    height: TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.background,
  },
  line: { flex: 1 },
});
