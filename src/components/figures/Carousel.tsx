import { Children, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Dots, type DotsLook } from './Dots';
import { Pager } from './Pager';

interface Props {
  /** The room that it has, from side to side. Each child is as wide as that. */
  width: number;
  /** Where the dots stand; a single picture needs none, unless they are `always` there. */
  dots?: DotsLook & { place?: 'on' | 'none'; bottom?: number; always?: boolean };
  /** Names a row of mere pictures, so that a keyboard reaches it. */
  label?: string;
  children: React.ReactNode;
}

/** Pictures or pages side by side, turned by the finger. */
export function Carousel({ width, dots, label, children }: Props) {
  const pages = Children.toArray(children);
  const [chosen, setChosen] = useState(0);
  const page = Math.min(chosen, pages.length - 1);
  const { place = 'on', bottom = 14, always, ...look } = dots ?? {};
  return (
    <View>
      <Pager width={width} page={page} onPageChange={setChosen} label={label}>
        {pages}
      </Pager>
      {place !== 'none' && (always || pages.length > 1) && (
        <View pointerEvents="none" style={[styles.on, { bottom }]}>
          <Dots count={pages.length} page={page} onPicture {...look} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  on: { position: 'absolute', left: 0, right: 0 },
});
