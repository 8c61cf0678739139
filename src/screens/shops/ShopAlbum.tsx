import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { MediaViewer } from '../../components/layers/MediaViewer';
import { Section } from '../../components/lists/ListRow';
import { radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { SAMPLE_PICTURE, type ShopSummary } from '../../services/shops/shop';
import type { ShopPublicDetail } from './useShopDetail';

const ADVANCE_MS = 4000;

interface ShopAlbumPhoto {
  uri: string;
  label: string;
}

const labelled = (label: string, photos: string[]): ShopAlbumPhoto[] => photos.map((uri) => ({ uri, label }));

/** The shop's photos in a strip; each opens on the whole screen. */
export function ShopAlbum({ shop, detail }: { shop: ShopSummary; detail: ShopPublicDetail | undefined }) {
  const [opened, setOpened] = useState<number>();
  const { width } = useScreenSize();
  // The third one is cut in half: it tells that there are more.
  const size = (width - 3 * space.l - 2 * space.m) / 2.5;
  const fronts = detail?.storefront_photos.length ? detail.storefront_photos : [shop.image || SAMPLE_PICTURE];
  const photos = [
    ...labelled('门头照', fronts),
    ...labelled('收银台', detail?.cashier_photos ?? []),
    ...labelled('店内', detail?.interior_photos ?? []),
  ];
  return (
    <Section title="商家相册">
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
        {photos.map(({ uri, label }, index) => (
          <Touchable
            key={label + uri}
            accessibilityLabel={`${label}，第${index + 1}张`}
            style={styles.photo}
            onPress={() => setOpened(index)}
          >
            <Picture uri={uri} style={[styles.thumbnail, { width: size, height: size }]} />
            <AppText kind="small" color="textSoft" center>
              {label}
            </AppText>
          </Touchable>
        ))}
      </ScrollView>
      <MediaViewer
        visible={opened !== undefined}
        title="商家相册"
        media={photos}
        initialIndex={opened}
        autoAdvanceMs={ADVANCE_MS}
        onClose={() => setOpened(undefined)}
      />
    </Section>
  );
}

const styles = StyleSheet.create({
  strip: { gap: space.m, padding: space.l },
  photo: { gap: space.xs },
  thumbnail: { borderRadius: radius.m },
});
