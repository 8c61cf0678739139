import { ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { RichText } from '../../../components/richText/RichText';
import { colors, radius, space } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';

interface Props {
  html: string;
  version: string;
  /** Of the screen's height, which it takes at most. */
  share: number;
}

/** What is signed, scrolling by itself within the page. */
export function AgreementBox({ html, version, share }: Props) {
  const { width, height } = useScreenSize();
  return (
    <View style={styles.agreement}>
      <AppText kind="small" color="textSoft">
        协议版本：{version}
      </AppText>
      <ScrollView
        nestedScrollEnabled
        persistentScrollbar
        style={[styles.box, { maxHeight: Math.floor(height * share) }]}
        contentContainerStyle={styles.text}
      >
        <RichText html={html} textSize={13} linkColor="success" width={Math.max(200, width - 72)} />
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  agreement: { gap: space.s },
  box: { flexGrow: 0, borderRadius: radius.m, backgroundColor: colors.background },
  text: { padding: space.l },
});
