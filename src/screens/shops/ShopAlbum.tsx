import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { FullScreenPager } from '../../components/layers/FullScreenPager';
import { Section } from '../../components/lists/Row';
import { colors, radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { placeholderPicture, type ShopSummary } from '../../services/shops/shop';
import type { ShopPublicDetail } from './useShopDetail';

const ADVANCE_MS = 4000;

interface ShopAlbumPhoto {
  uri: string;
  label: string;
}

const labelled = (label: string, photos: string[]): ShopAlbumPhoto[] => photos.map((uri) => ({ uri, label }));

/** The shop's photos in a strip; each opens on the whole screen. */
export function ShopAlbum({ shop, detail }: { shop: ShopSummary; detail: ShopPublicDetail | undefined }) {
  const [visible, setVisible] = useState(false);
  const [page, setPage] = useState(0);
  const fronts = detail?.storefront_photos.length ? detail.storefront_photos : [shop.image || placeholderPicture(1)];
  const photos = [
    ...labelled('门头照', fronts),
    ...labelled('收银台', detail?.cashier_photos ?? []),
    ...labelled('店内', detail?.interior_photos ?? []),
  ];
  const open = (index: number) => {
    setPage(index);
    setVisible(true);
  };
  return (
    <Section title="商家相册">
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
        {photos.map(({ uri, label }, index) => (
          <Touchable key={label + uri} accessibilityLabel={label} style={styles.photo} onPress={() => open(index)}>
            <Picture uri={uri} style={styles.thumbnail} />
            <AppText kind="small" color="textSoft" center>
              {label}
            </AppText>
          </Touchable>
        ))}
      </ScrollView>
      <FullScreenPager
        counted
        visible={visible}
        title="商家相册"
        advanceMs={ADVANCE_MS}
        page={page}
        onPageChange={setPage}
        onClose={() => setVisible(false)}
      >
        {photos.map((photo) => (
          <WholePhoto key={photo.label + photo.uri} {...photo} />
        ))}
      </FullScreenPager>
    </Section>
  );
}

function WholePhoto({ uri, label }: ShopAlbumPhoto) {
  const { height } = useScreenSize();
  return (
    <View style={styles.whole}>
      <ScrollView maximumZoomScale={4} style={styles.zoomed}>
        <Picture uri={uri} fit="contain" label={label} style={[styles.fitted, { height: height * 0.7 }]} />
      </ScrollView>
      <AppText color="onDark" center>
        {label}
      </AppText>
    </View>
  );
}

const THUMBNAIL = 104;

const styles = StyleSheet.create({
  strip: { gap: space.m, padding: space.l },
  photo: { gap: space.xs },
  thumbnail: { width: THUMBNAIL, height: THUMBNAIL, borderRadius: radius.m },
  whole: { gap: space.l },
  zoomed: { flexGrow: 0, flexShrink: 0 },
  fitted: { backgroundColor: colors.transparent },
});
