import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { useAutoplayControl } from '../../hooks/useAutoplayControl';
import { NEVER_TRUNCATE } from '../../platform/view/fonts';
import { AppText } from '../base/AppText';
import { IconButton } from '../controls/IconButton';
import { Icon } from '../icons/Icon';
import { colors, MIN_TOUCH_SIZE, radius, space, type Color } from '../tokens';
import { makeSampleTickerLines } from './tickerLines';

interface Props {
  lineCount: readonly [fewest: number, most: number];
  /**
   * Share of the lines about users who have applied to join, from 0 (none) to 1 (all). The other lines are about
   * commissions.
   */
  applicationShare: number;
  nameColor?: Color;
  background?: Color;
}

const LINE_MS = 3000;

/** Shows made-up activities of 达人 (users who recommend shops), one at a time, with the label 示例 (example). */
export function SampleActivityTicker({ nameColor, background = 'sunken', ...lineOptions }: Props) {
  const [lines] = useState(() => makeSampleTickerLines(lineOptions));
  const [width, setWidth] = useState(0);
  const scrollView = useRef<ScrollViewInstance>(null);
  const lineIndex = useRef(0);
  const { isMoving, isPaused, toggle } = useAutoplayControl();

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
