import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { useAutoplayMotion } from '../../hooks/useAutoplayMotion';
import { IN_ONE_PIECE } from '../../platform/view/fonts';
import { AppText } from '../base/AppText';
import { IconButton } from '../controls/IconButton';
import { Icon } from '../icons/Icon';
import { colors, radius, space, TOUCH_SIZE, type Color } from '../tokens';
import { makeTickerLines } from './tickerLines';

interface Props {
  /** How many lines there are at least and at most. */
  lines: readonly [fewest: number, most: number];
  /** How many of them, from 0 to 1, tell of an application; the others tell of a commission. */
  applications: number;
  nameColor?: Color;
  ground?: Color;
}

const LINE_MS = 3000;

/** One line after another of what happens among talents. They are made up, and say so. */
export function ActivityTicker({ nameColor, ground = 'sunken', ...lot }: Props) {
  const [lines] = useState(() => makeTickerLines(lot));
  const [width, setWidth] = useState(0);
  const strip = useRef<ScrollViewInstance>(null);
  const line = useRef(0);
  const { moves, rests, toggle } = useAutoplayMotion();

  useEffect(() => {
    if (!width || !moves) return undefined;
    const timer = setInterval(() => {
      line.current = (line.current + 1) % lines.length;
      strip.current?.scrollTo({ x: line.current * width });
    }, LINE_MS);
    return () => clearInterval(timer);
  }, [width, moves, lines.length]);

  return (
    <View style={[styles.bar, { backgroundColor: colors[ground] }]}>
      <Icon name="news" size={20} />
      <ScrollView
        ref={strip}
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
            <AppText key={id} kind="small" {...IN_ONE_PIECE} style={{ width }}>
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
        name={rests ? 'play' : 'xzanting'}
        size={16}
        color="textFaint"
        label={rests ? '滚动动态' : '停止滚动'}
        style={styles.toggle}
        onPress={toggle}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    minHeight: TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
  },
  strip: { flex: 1 },
  lines: { alignItems: 'center' },
  // As large as a finger; only its drawing takes room.
  toggle: { marginHorizontal: -14 },
});
