import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Gradient } from '../../../components/base/Gradient';
import { BlocksSkeleton } from '../../../components/page/Skeleton';
import { RichText } from '../../../components/richText/RichText';
import { colors, radius, space, typography } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';

/** Maximum height of the box, as a share of the screen's height. */
interface HeightLimit {
  maxScreenShare: number;
}

interface Props extends HeightLimit {
  html: string;
  version: string;
}

/** The text counts as completely visible if only its bottom padding is hidden. */
const END_TOLERANCE = space.l;

/** Shows the agreement in a box that scrolls separately from the page. */
export function AgreementBox({ html, version, maxScreenShare }: Props) {
  const { width, height } = useScreenSize();
  const maxHeight = Math.floor(height * maxScreenShare);
  const [isAtEnd, setIsAtEnd] = useState(true);
  return (
    <View style={styles.agreement}>
      <AppText kind="small" color="textSoft">
        协议版本：{version}
      </AppText>
      <View style={styles.box}>
        <ScrollView
          nestedScrollEnabled
          persistentScrollbar
          scrollEventThrottle={16}
          onContentSizeChange={(_width, content) => setIsAtEnd(maxHeight > content - END_TOLERANCE)}
          onScroll={({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) =>
            setIsAtEnd(contentOffset.y + layoutMeasurement.height > contentSize.height - END_TOLERANCE)
          }
          style={{ maxHeight }}
          contentContainerStyle={styles.text}
        >
          <RichText html={html} textSize={15} linkColor="success" width={Math.max(200, width - 72)} />
        </ScrollView>
        {!isAtEnd && <Gradient name="moreOnGround" pointerEvents="none" style={styles.more} />}
      </View>
    </View>
  );
}

/** The skeleton has the maximum height of the box, because agreements are long. */
export const AgreementSkeleton = ({ maxScreenShare }: HeightLimit) => (
  <BlocksSkeleton
    label="协议内容加载中…"
    gap={space.s}
    heights={[typography.small.lineHeight, Math.floor(useScreenSize().height * maxScreenShare)]}
  />
);

const styles = StyleSheet.create({
  agreement: { gap: space.s },
  more: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 56 },
  box: { overflow: 'hidden', borderRadius: radius.m, backgroundColor: colors.background },
  text: { padding: space.l },
});
