import { Children, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { space } from '../tokens';
import { Dots, type DotsLook } from './Dots';
import { Pager } from './Pager';

interface Props {
  /** The room that it has, from side to side. Each child is as wide as that. */
  width: number;
  /** The next picture looks in at the screen's edge, and the dots stand below. */
  peek?: boolean;
  /** Where the dots stand; a single picture needs none, unless they are `always` there. */
  dots?: DotsLook & { place?: 'on' | 'below' | 'none'; bottom?: number; always?: boolean };
  onPageChange?: (page: number) => void;
  /** Where the row stands, in pages: for what moves along with it. */
  onMove?: (pages: number) => void;
  /** Names a row of mere pictures, so that a keyboard reaches it. */
  label?: string;
  children: React.ReactNode;
}

/** The share of the room that a picture takes when the next one looks in. */
const PEEK = 0.76;

/** Pictures or pages side by side, turned by the finger. */
export function Carousel({ width, peek, dots, onPageChange, onMove, label, children }: Props) {
  const pages = Children.toArray(children);
  const [chosen, setChosen] = useState(0);
  const page = Math.min(chosen, pages.length - 1);
  const { place = peek ? 'below' : 'on', bottom = 14, always, ...look } = dots ?? {};
  const show = (next: number) => {
    setChosen(next);
    onPageChange?.(next);
  };
  return (
    <View style={place === 'below' && styles.apart}>
      {peek ? (
        // Up to the screen's edge, over the page's own margin.
        <Pager
          width={Math.round(width * PEEK)}
          gap={space.m}
          room={width + space.l}
          page={page}
          onPageChange={show}
          onMove={onMove}
          label={label}
        >
          {pages}
        </Pager>
      ) : (
        <Pager width={width} page={page} onPageChange={show} onMove={onMove} label={label}>
          {pages}
        </Pager>
      )}
      {place !== 'none' && (always || pages.length > 1) && (
        <View pointerEvents="none" style={place === 'on' && [styles.on, { bottom }]}>
          <Dots count={pages.length} page={page} onPicture={place === 'on'} {...look} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  apart: { gap: space.xs },
  on: { position: 'absolute', left: 0, right: 0 },
});
