import { Children, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { PageDots, type PageDotsStyle } from './PageDots';
import { Pager } from './Pager';

interface Props {
  /** Width of the carousel, and of each page in it. */
  width: number;
  /** The page dots. If there is only one page, they are hidden, unless `alwaysVisible` is set. */
  dots?: PageDotsStyle & { place?: 'on' | 'none'; bottom?: number; alwaysVisible?: boolean };
  /** Accessibility label, which also lets keyboard users reach the carousel. Needed if the pages are only images. */
  label?: string;
  children: React.ReactNode;
}

/** Shows images or pages side by side. The user swipes from one to the next. */
export function Carousel({ width, dots, label, children }: Props) {
  const pages = Children.toArray(children);
  const [selectedPage, setSelectedPage] = useState(0);
  const page = Math.min(selectedPage, pages.length - 1);
  const { place = 'on', bottom = 14, alwaysVisible, ...dotStyle } = dots ?? {};
  return (
    <View>
      <Pager width={width} page={page} onPageChange={setSelectedPage} label={label}>
        {pages}
      </Pager>
      {place !== 'none' && (alwaysVisible || pages.length > 1) && (
        <View pointerEvents="none" style={[styles.on, { bottom }]}>
          <PageDots count={pages.length} page={page} onPicture {...dotStyle} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  on: { position: 'absolute', left: 0, right: 0 },
});
