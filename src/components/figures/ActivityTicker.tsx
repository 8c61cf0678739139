import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { useAutoplayMotion } from '../../hooks/useAutoplayMotion';
import { NEVER_TRUNCATE } from '../../platform/view/fonts';
import { AppText } from '../base/AppText';
import { IconButton } from '../controls/IconButton';
import { Icon } from '../icons/Icon';
import { colors, MIN_TOUCH_SIZE, radius, space, type Color } from '../tokens';
import { makeTickerLines } from './tickerLines';

interface Props {
  lineCount: readonly [fewest: number, most: number];
  /** Share of the lines, from 0 to 1, about users who have applied to join. The other lines are about commissions. */
  applicationShare: number;
  nameColor?: Color;
  background?: Color;
}

const LINE_MS = 3000;

/**
 * Shows activities of 达人 (users who recommend shops), one line at a time. They are made up, and labelled 示例 (example).
 */
export function ActivityTicker({ nameColor, background = 'sunken', ...lineOptions }: Props) {
  const [lines] = useState(() => makeTickerLines(lineOptions));
  const [width, setWidth] = useState(0);
  const scrollView = useRef<ScrollViewInstance>(null);
  const lineIndex = useRef(0);
  const { isMoving, isPaused, toggle } = useAutoplayMotion();

  useEffect(() => {
    if (!width || !isMoving) return undefined;
    const timer = setInterval(() => {
      lineIndex.current = (lineIndex.current + 1) % lines.length;
      scrollView.current?.scrollTo({ x: lineIndex.current * width });
    }, LINE_MS);
    return () => clearInterval(timer);
  }, [width, isMoving, lines.length]);

  return (
    <View style={[styles.bar, { backgroundColor: colors[background] }]}>
      <Icon name="news" size={20} />
      <ScrollView
        ref={scrollView}
        aria-hidden
        tabIndex={-1}
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
        contentContainerStyle={styles.lines}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      >
        {width > 0 &&
          lines.map(({ id, userName, text }) => (
            <AppText key={id} kind="small" {...NEVER_TRUNCATE} style={{ width }}>
              <AppText kind="small" strong color={nameColor}>
                {userName}
              </AppText>
              {text}
            </AppText>
          ))}
      </ScrollView>
      <AppText kind="caption" color="textSoft">
        示例
      </AppText>
      <IconButton
        name={isPaused ? 'play' : 'xzanting'}
        size={16}
        color="textFaint"
        label={isPaused ? '滚动动态' : '停止滚动'}
        style={styles.toggle}
        onPress={toggle}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    minHeight: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
  },
  strip: { flex: 1 },
  lines: { alignItems: 'center' },
  // The touch area stays as wide as a finger, but only the icon takes space in the row.
  toggle: { marginHorizontal: -14 },
});
