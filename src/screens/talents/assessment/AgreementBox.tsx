import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Gradient } from '../../../components/base/Gradient';
import { BlocksSkeleton } from '../../../components/page/Skeleton';
import { RichText } from '../../../components/richText/RichText';
import { colors, radius, space, typography } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';

/** Of the screen's height, which the box takes at most. */
interface Share {
  share: number;
}

interface Props extends Share {
  html: string;
  version: string;
}

/** Only the margin below the last line is out of sight. */
const END = space.l;

/** What is signed, scrolling by itself within the page. */
export function AgreementBox({ html, version, share }: Props) {
  const { width, height } = useScreenSize();
  const tallest = Math.floor(height * share);
  const [atEnd, setAtEnd] = useState(true);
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
          onContentSizeChange={(_width, content) => setAtEnd(tallest > content - END)}
          onScroll={({ nativeEvent: { contentOffset, contentSize, layoutMeasurement } }) =>
            setAtEnd(contentOffset.y + layoutMeasurement.height > contentSize.height - END)
          }
          style={{ maxHeight: tallest }}
          contentContainerStyle={styles.text}
        >
          <RichText html={html} textSize={15} linkColor="success" width={Math.max(200, width - 72)} />
        </ScrollView>
        {!atEnd && <Gradient name="moreOnGround" pointerEvents="none" style={styles.more} />}
      </View>
    </View>
  );
}

/** Agreements are long: it will take all that it may. */
export const PaleAgreement = ({ share }: Share) => (
  <BlocksSkeleton
    label="协议内容加载中…"
    gap={space.s}
    heights={[typography.small.lineHeight, Math.floor(useScreenSize().height * share)]}
  />
);

const styles = StyleSheet.create({
  agreement: { gap: space.s },
  more: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 56 },
  box: { overflow: 'hidden', borderRadius: radius.m, backgroundColor: colors.background },
  text: { padding: space.l },
});
