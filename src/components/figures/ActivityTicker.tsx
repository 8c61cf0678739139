import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';
import { useInFront } from '../../services/navigation/useInFront';
import { AppText } from '../base/AppText';
import { Icon } from '../icons/Icon';
import { colors, radius, space, type Color } from '../tokens';
import { makeTickerLines } from './tickerLines';

interface Props {
  /** How many lines there are at least and at most. */
  lines: readonly [fewest: number, most: number];
  /** How many of them, from 0 to 1, tell of an application; the others tell of a commission. */
  applications: number;
  nameColor?: Color;
}

const LINE_MS = 3000;

/** One line after another of what happens among talents. They are made up, and say so. */
export function ActivityTicker({ nameColor, ...lot }: Props) {
  const [lines] = useState(() => makeTickerLines(lot));
  const [width, setWidth] = useState(0);
  const strip = useRef<ScrollView>(null);
  const reduced = useReducedMotion();
  const inFront = useInFront();

  useEffect(() => {
    if (!width || !inFront) return undefined;
    let line = 0;
    const timer = setInterval(() => {
      line = (line + 1) % lines.length;
      strip.current?.scrollTo({ x: line * width, animated: !reduced });
    }, LINE_MS);
    return () => clearInterval(timer);
  }, [width, inFront, reduced, lines.length]);

  return (
    <View style={styles.bar}>
      <Icon name="news" size={20} />
      <ScrollView
        ref={strip}
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      >
        {lines.map(({ id, userName, text }) => (
          <AppText key={id} kind="small" numberOfLines={1} style={{ width }}>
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
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.sunken,
  },
  strip: { flex: 1 },
});
